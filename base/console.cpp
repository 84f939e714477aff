#include "base/console.h"

#include <cstdio>

#include "base/console_file.h"

namespace console {
Event<ConsoleKind, const std::string&, const std::string&> OnMessage;

namespace {
bool printing = true;
bool sending = false;

// Lines of the game's loggers begin with their own level: "INFO|26-12-23 ...".
bool TellsItsLevel(std::string_view message) {
  size_t end = message.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ");
  return end != 0 && end != message.npos && message[end] == '|';
}

std::FILE* output = nullptr;  // none: the standard error stream
}  // namespace

void SetPrinting(bool on) { printing = on; }

bool PrintTo(const std::string& path) {
  // Another program may still write to the old one.
  std::remove(path.c_str());
  std::FILE* file = std::fopen(path.c_str(), "w");
  if (!file) return false;
  std::setvbuf(file, nullptr, _IOLBF, BUFSIZ);
  if (output) std::fclose(output);
  output = file;
  return true;
}

void Write(ConsoleKind kind, std::string_view message, std::string_view stackTrace) {
  if (printing) {
    constexpr const char* kNames[] = {"", "warning: ", "error: ", "exception: "};
    std::FILE* to = output ? output : stderr;
    const char* name = TellsItsLevel(message) ? "" : kNames[static_cast<int>(kind)];
    std::fprintf(to, "%s%.*s\n", name, static_cast<int>(message.size()), message.data());
    if (!stackTrace.empty()) std::fprintf(to, "%.*s", static_cast<int>(stackTrace.size()), stackTrace.data());
  }
  if (sending) return;
  sending = true;
  // A listener that throws must not end the report of somebody else's error.
  try {
    OnMessage(kind, std::string(message), std::string(stackTrace));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "console listener: %s\n", error.what());
  }
  sending = false;
}

void WriteException(std::string_view where, const std::exception& error) {
  std::string message(where);
  message.append(": ").append(error.what());
  auto* known = dynamic_cast<const GameError*>(&error);
  Write(ConsoleKind::Exception, message, known ? known->Where.Text() : std::string());
}
}  // namespace console
