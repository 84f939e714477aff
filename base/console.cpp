#include "base/console.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <iterator>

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

std::FILE* output = nullptr;  // null: the standard error stream

// Whether the file has enough of such lines. Those that differ only in numbers, such as their time, are alike. The
// few counters end also those whose words differ each time.
bool IsTooOften(std::string_view message) {
  constexpr uint32_t kAll = 1000;
  static uint32_t written[256];
  size_t words = 0;
  for (const char each : message) {
    if (each < '0' || each > '9') words = words * 31 + static_cast<unsigned char>(each);
  }
  const uint32_t count = ++written[words % std::size(written)];
  return count > kAll && count % kAll != 0;
}

// Opens an empty file, and puts aside what it held: who tells that the game has ended has begun it again by then.
// Null while another program writes to that file, or when it can't be opened.
std::FILE* OpenAlone(const std::string& path) {
  const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
  if (file < 0) return nullptr;
  const bool isTaken = flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
  std::error_code ignored;
  const bool isUsed = !isTaken && !std::filesystem::is_empty(path, ignored);
  if (isUsed && std::rename(path.c_str(), (path + ".before").c_str()) == 0) {
    close(file);
    return OpenAlone(path);
  }
  std::FILE* opened = !isTaken && ftruncate(file, 0) == 0 ? fdopen(file, "w") : nullptr;
  if (!opened) close(file);
  return opened;
}
}  // namespace

void SetPrinting(bool on) { printing = on; }

std::string PrintTo(const std::string& path) {
  constexpr int kMostPrograms = 9;
  const size_t ending = path.rfind('.');
  for (int number = 1; number <= kMostPrograms; ++number) {
    const std::string name =
        number == 1 ? path : path.substr(0, ending) + "-" + std::to_string(number) + path.substr(ending);
    std::FILE* file = OpenAlone(name);
    if (!file) continue;
    std::setvbuf(file, nullptr, _IOLBF, BUFSIZ);
    if (output) std::fclose(output);
    output = file;
    return name;
  }
  return "";
}

void Write(ConsoleKind kind, std::string_view message, std::string_view stackTrace) {
  const bool isLeftOut = output && kind != ConsoleKind::Log && IsTooOften(message);
  if (printing && !isLeftOut) {
    constexpr const char* kNames[] = {"", "warning: ", "error: ", "exception: "};
    std::FILE* to = output ? output : stderr;
    const char* name = TellsItsLevel(message) ? "" : kNames[static_cast<int>(kind)];
    std::fprintf(to, "%s%.*s\n", name, static_cast<int>(message.size()), message.data());
    if (!stackTrace.empty()) std::fprintf(to, "%.*s", static_cast<int>(stackTrace.size()), stackTrace.data());
  }
  if (sending) return;
  sending = true;
  // A listener that throws must not end the report of an error that came from somewhere else.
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
