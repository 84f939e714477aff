#include "core/log/zunda_log_handler.h"

#include "base/console.h"

void ZundaLogHandler::Log(const BLogEvent& event) {
  switch (event.Level) {
    // Information is written as an error, to stand out among the engine's own lines. Fatal lines are raised as
    // well.
    case BLogLevel::INFO:
    case BLogLevel::ERROR: return console::Write(ConsoleKind::Error, event.Message);
    case BLogLevel::WARNING:
    case BLogLevel::FATAL: return console::Write(ConsoleKind::Warning, event.Message);
    default: return console::Write(ConsoleKind::Log, event.Message);
  }
}
