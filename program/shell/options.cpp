/*
 * Reads the command line into Options, from left to right. ReadOptions takes a name, Read stores
 * what it means and fetches a value only if the option has one, and names unknown to Read go to
 * the caller's `more`. Wrong input ends in a GameError.
 */
#include "program/shell/options.h"

#include "base/error.h"
#include "base/text.h"

const char* const kOptionsHelp =
    "--headless        draws without a window\n"
    "--frames N        ends after N frames\n"
    "--size WxH        of the window; else it is as large as the screen allows\n"
    "--tap PATH        taps a node, such as MailUI/m_btnBack, as soon as it can; once more for each further tap\n"
    "--shot FILE.png   keeps the last picture; with {0} in the name all of them, numbered\n"
    "--bundles FOLDER  runs from the packed assets in it, and begins with the start-up\n"
    "--settings FILE   keys and addresses of the deployment\n"
    "--log             shows the log, which else goes to a file\n";

static void ReadSize(const std::string& text, Options& options) {
  // "750x1334" gives two parts, 750 and 1334. "750" gives one and "1x2x3" three, and both are
  // refused.
  std::vector<std::string_view> parts = Split(text, 'x');
  bool good = parts.size() == 2 && ParseNumber(parts[0], options.Width) && ParseNumber(parts[1], options.Height);
  if (!good || options.Width < 1 || options.Height < 1) throw GameError("--size needs a size such as 750x1334");
  // A given size must win over fitting the screen, which PlaceOf in client.cpp would choose
  // otherwise.
  options.FitsScreen = false;
}

static bool Read(std::string_view name, const OptionValue& value, Options& options) {
  if (name == "--headless") {
    options.Headless = true;
  } else if (name == "--log") {
    options.ShowsLog = true;
  } else if (name == "--help") {
    options.Help = true;
  } else if (name == "--shot") {
    options.Shot = value();
  } else if (name == "--tap") {
    // Taps add up in the order given, while for other options with a value the last one counts.
    options.Taps.push_back(value());
  } else if (name == "--size") {
    ReadSize(value(), options);
  } else if (name == "--bundles") {
    options.Bundles = value();
  } else if (name == "--settings") {
    options.Settings = value();
  } else if (name == "--frames") {
    // Zero is refused because Client takes it as no number given, and would draw 300 frames
    // without a window.
    if (!ParseNumber(value(), options.Frames) || options.Frames < 1) {
      throw GameError("--frames needs a number from 1 on");
    }
  } else {
    return false;
  }
  return true;
}

void ReadOptions(std::span<const char* const> arguments, Options& options, const MoreOptions& more) {
  size_t next = 0;
  while (next < arguments.size()) {
    std::string_view name = arguments[next++];
    // Moves `next` on only when called. With "--size 750x1334 --log" it takes the size, and the
    // loop goes on at "--log"; an option that never calls it leaves the next argument alone.
    auto value = [&]() -> std::string {
      if (next == arguments.size()) throw GameError(std::string(name) + " needs a value");
      return arguments[next++];
    };
    // `more` may be empty, and is asked only about names that Read doesn't know, so it can't
    // replace a built-in option.
    if (Read(name, value, options) || (more && more(name, value))) continue;
    throw GameError("unknown: " + std::string(name) + "; --help names all options");
  }
}
