#include "base/error.h"

void RaiseNone(std::string_view typeName) { throw GameError(std::string(typeName) + " is none"); }

void RaiseOutOfRange(size_t index, size_t size) {
  throw GameError("index " + std::to_string(index) + " is outside a list of " + std::to_string(size));
}
