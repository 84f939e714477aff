// Rounding as the game's texts and windows expect it.
#pragma once

#include <cmath>

#include "base/number.h"

struct QexMath {
  static float Clamp(float value, float min, float max) { return value < min ? min : value > max ? max : value; }
  static int32_t CeilToInt(float f) { return ToInt32(std::ceil(f)); }
  static int32_t FloorToInt(float f) { return ToInt32(std::floor(f)); }
  // Halves are rounded to the even neighbour: 2.5 gives 2.
  static int32_t RoundToInt(float f) { return ::RoundToInt(f); }
  // Rounds to three decimals.
  static float NormalizeFloat(float f) {
    return static_cast<float>(std::nearbyint(static_cast<double>(f * 1000))) / 1000;
  }
};
