/*
 * Joins eight random 16-bit parts into 32 hex digits, grouped 8-4-4-4-12.
 */
#include "base/guid.h"

#include <cstdint>
#include <random>

std::string MakeGuid() {
  std::random_device random;
  std::string guid;
  for (int32_t i = 0; i < 8; ++i) {
    if (i >= 2 && i <= 5) guid += '-';
    // Marks the identifier as version 4: a random one.
    uint32_t part = random() & 0xFFFF;
    if (i == 3) part = (part & 0x0FFF) | 0x4000;
    // Sets the top two bits to 10, so this group begins with 8, 9, a or b.
    if (i == 4) part = (part & 0x3FFF) | 0x8000;
    for (int32_t shift = 12; shift >= 0; shift -= 4) guid += "0123456789abcdef"[part >> shift & 15];
  }
  return guid;
}
