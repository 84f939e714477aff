#include "core/log/zunda_log_handler.h"

#include "base/console.h"

void ZundaLogHandler::Log(const BLogEvent& event) {
  switch (event.Level) {
    // Information stands out among the engine's own plain lines; a fatal line is raised as an exception anyway.
    case BLogLevel::INFO:
    case BLogLevel::ERROR: return console::Write(ConsoleKind::Error, event.Message);
    case BLogLevel::WARNING:
    case BLogLevel::FATAL: return console::Write(ConsoleKind::Warning, event.Message);
    default: return console::Write(ConsoleKind::Log, event.Message);
  }
}
