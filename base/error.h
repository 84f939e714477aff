// The only exception type of this code. Whoever calls back into game code guards each call (base/console.h).
#pragma once

#include <stdexcept>
#include <string>

#include "base/stack_trace.h"

struct GameError : std::runtime_error {
  using std::runtime_error::runtime_error;
  StackTrace Where;
};

// Not inline, so that a checked access adds no more than a call that hardly ever happens.
[[noreturn]] void RaiseNone(std::string_view typeName);
[[noreturn]] void RaiseOutOfRange(size_t index, size_t size);
