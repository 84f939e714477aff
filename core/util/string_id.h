// Gives texts small numbers: 1, 2, 3 ... in the order in which they are first seen. The numbers change from run to
// run, so they must never be stored or sent.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct StringId {
  static int32_t StringToHash(std::string_view text);
  // Empty for a number that belongs to no text.
  static std::string HashToString(int32_t id);
};
