/*
 * Lays out a line as level, seconds if counted, local time and text, with bars between them, and
 * passes it to the handler. Log tests no level, which is left to the caller; without a handler the
 * line is dropped.
 */
#include "core/log/log_channel.h"

#include "base/date.h"
#include "engine/frame/clock.h"

std::string_view EnumName(BLogLevel level) {
  switch (level) {
    case BLogLevel::NONE: return "NONE";
    case BLogLevel::DEBUG: return "DEBUG";
    case BLogLevel::INFO: return "INFO";
    case BLogLevel::WARNING: return "WARNING";
    case BLogLevel::ERROR: return "ERROR";
    case BLogLevel::FATAL: return "FATAL";
    case BLogLevel::ALL: return "ALL";
  }
  return {};
}

void LogChannel::SetLevel(uint32_t level) {
  m_level = level;
  // Written before the switches change, which is possible because Log doesn't look at them.
  Log(BLogLevel::NONE, "set log level to {0}", level);
  m_switches = static_cast<uint8_t>(level);
}

void LogChannel::SetLogHandler(Ptr<BIDLogHandler> handler) {
  // Tested before the assignment, so a null handler leaves the old one in place.
  if (!handler) throw GameError("log handler is null");
  m_handler = handler;
}

void LogChannel::Log(BLogLevel level, std::string_view format, std::span<const FormatArg> arguments) {
  if (!m_handler) return;
  BLogEvent event{level, std::string(EnumName(level)) + "|", 0};
  if (m_countsSeconds) {
    event.Time = static_cast<float>(Clock::SinceStart());
    event.Message += NumberText(event.Time) + "|";
  }
  // The game's lines have a 12-hour clock, because tools that read the logs rely on it.
  event.Message += Date::LocalNow().Text(m_countsSeconds ? "yy-MM-dd hh:mm:ss" : "yy-MM-dd HH:mm:ss") + "|";
  event.Message += FormatList(format, arguments);
  m_handler->Log(event);
}
