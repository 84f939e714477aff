// The one exception type of the house. Whoever calls back into game code guards each call and reports what comes out.
#pragma once

#include <stdexcept>
#include <string>

struct GameError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Out of line, so that a checked access costs one call in the cold path only.
[[noreturn]] void RaiseNone(const char* typeName);
[[noreturn]] void RaiseOutOfRange(size_t index, size_t size);
