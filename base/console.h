// The log console: the last stop of every diagnostic line, and of every exception that nobody handled.
#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "base/delegate.h"

enum class ConsoleKind { Log, Warning, Error, Exception };

namespace console {
// Kind, message, stack trace (of exceptions only). Listeners may write to the console: that is not sent on again.
extern Event<ConsoleKind, const std::string&, const std::string&> OnMessage;

// Lines go to the standard error stream unless switched off.
void SetPrinting(bool on);
void Write(ConsoleKind kind, std::string_view message, std::string_view stackTrace = {});
void WriteException(std::string_view where, const std::exception& error);
}  // namespace console

// Calls back into game code. What the call throws is reported with `where`, and the caller goes on. False when it
// threw.
template <class F>
bool Guarded(std::string_view where, F&& call) {
  try {
    call();
    return true;
  } catch (const std::exception& error) {
    console::WriteException(where, error);
    return false;
  }
}
