// How the qualities of divine beasts, 3 to 7, are named and drawn.
#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/vectors.h"

struct ShengWuHelper {
  static std::string GetShengWuQualityName(int32_t quality);
  // Of a row in their list: the outline of its text, and what lies behind it.
  static Color GetShengWuQualityOutlineColor(int32_t quality);
  static std::string GetShengWuQualityBgName(int32_t quality);
  // Of the name in windows about one of them.
  static Color GetShengWuQualityColor(int32_t quality);
  static Color GetShengWuQualityOutLineColor(int32_t quality);
  static std::string GetShengWuIconBg(int32_t quality);
  static std::string GetShengWuIconFrame(int32_t quality);
  // "3/5", the first one red while it isn't enough.
  static std::string GetEnoughStr(int32_t current, int32_t needed);
};
