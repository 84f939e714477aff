// The one exception type of the house. Whoever calls back into game code guards each call (base/console.h).
#pragma once

#include <stdexcept>
#include <string>

#include "base/stack_trace.h"

struct GameError : std::runtime_error {
  using std::runtime_error::runtime_error;
  StackTrace Where;
};

// Out of line, so that a checked access costs one call in the cold path only.
[[noreturn]] void RaiseNone(std::string_view typeName);
[[noreturn]] void RaiseOutOfRange(size_t index, size_t size);
