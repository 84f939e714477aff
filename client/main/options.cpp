/*
 * Turns the words of the command line into Options, from left to right, and raises a GameError at
 * the first that it can't use.
 */
#include "client/main/options.h"

#include "base/error.h"
#include "base/text.h"

const char* const kOptionsHelp =
    "--headless        draws without a window; alone, it tries the connection to a game server\n"
    "--frames N        ends after N frames\n"
    "--shot FILE.png   keeps the last picture\n"
    "--settings FILE   keys and addresses of the deployment, else made-up ones\n";

// The program's own name mustn't be among the arguments, since every word here is taken for an
// option.
Options ReadOptions(std::span<const char* const> arguments) {
  Options options;
  size_t next = 0;
  // Shares the cursor with the loop: in "--frames 30" it takes the 30, so the loop goes on behind
  // it.
  auto value = [&](std::string_view name) -> std::string {
    if (next == arguments.size()) throw GameError(std::string(name) + " needs a value");
    return arguments[next++];
  };
  while (next < arguments.size()) {
    std::string_view name = arguments[next++];
    if (name == "--headless") {
      options.Headless = true;
    } else if (name == "--help") {
      options.Help = true;
    } else if (name == "--shot") {
      options.Shot = value(name);
    } else if (name == "--settings") {
      options.Settings = value(name);
    } else if (name == "--frames") {
      // An explicit 0 is refused, though it is the default.
      if (!ParseNumber(value(name), options.Frames) || options.Frames < 1) {
        throw GameError("--frames needs a number from 1 on");
      }
    } else {
      throw GameError("unknown: " + std::string(name));
    }
  }
  return options;
}
