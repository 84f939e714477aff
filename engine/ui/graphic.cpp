#include "engine/ui/graphic.h"

#include <cmath>

#include "engine/ui/spot.h"

Color Graphic::Shown(const Spot& spot) const {
  Color shown = Tint;
  shown.a = static_cast<uint8_t>(std::lround(static_cast<float>(Tint.a) * spot.Alpha));
  return shown;
}
