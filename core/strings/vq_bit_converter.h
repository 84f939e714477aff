#pragma once

#include <bit>
#include <cstdint>

struct VqBitConverter {
  static float IntBitsToFloat(int32_t i) { return std::bit_cast<float>(i); }
  static int32_t FloatToIntBits(float x) { return std::bit_cast<int32_t>(x); }
};
