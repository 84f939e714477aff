// What the two loggers share: a switch for each level, the handler that writes the lines, and their layout.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "base/format.h"
#include "base/ref.h"

enum class BLogLevel : uint8_t { NONE = 0, DEBUG = 1, INFO = 2, WARNING = 4, ERROR = 8, FATAL = 16, ALL = 31 };
std::string_view EnumName(BLogLevel level);

struct BLogEvent {
  BLogLevel Level;
  std::string Message;  // the whole line
  float Time;           // seconds since the program's start, if the logger counts them
};

class BIDLogHandler {
 public:
  virtual ~BIDLogHandler() = default;
  virtual void Log(const BLogEvent& event) = 0;
};

// The names that the game's code uses for these types.
using VqLogLevel = BLogLevel;
using VqLogEvent = BLogEvent;
using IVqLogHandler = BIDLogHandler;

class LogChannel {
 public:
  constexpr explicit LogChannel(bool countsSeconds) : m_countsSeconds(countsSeconds) {}

  // Also writes a line about the change, even if both levels would hide it.
  void SetLevel(uint32_t level);
  bool IsSetLevel(uint32_t level) const { return (level & m_level) != 0; }
  // Raises when the handler is null, and keeps the old one.
  void SetLogHandler(Ptr<BIDLogHandler> handler);

  // Before the first SetLevel every level is off, though IsSetLevel answers true for all.
  bool IsOn(BLogLevel level) const { return m_switches & static_cast<uint8_t>(level); }

  // Writes the line whatever the levels are. If the format doesn't fit its arguments, it is written as it is.
  void Log(BLogLevel level, std::string_view format, std::span<const FormatArg> arguments);
  template <class... A>
  void Log(BLogLevel level, std::string_view format, const A&... arguments) {
    const FormatArg list[] = {FormatArg(arguments)..., FormatArg()};
    Log(level, format, std::span<const FormatArg>(list, sizeof...(A)));
  }

 private:
  uint32_t m_level = 31;
  uint8_t m_switches = 0;
  bool m_countsSeconds;
  Ptr<BIDLogHandler> m_handler;
};
