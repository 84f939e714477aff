#include "engine/ui/contrast.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {
// How much light a part of a colour gives, from 0 to 1. Texts ask in every frame.
std::array<float, 256> MakeLights() {
  std::array<float, 256> lights;
  for (int i = 0; i < 256; ++i) {
    const float value = static_cast<float>(i) / 255;
    lights[i] = value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
  }
  return lights;
}

// How bright a colour is for the eye, from 0 to 1.
float Brightness(Color color) {
  static const std::array<float, 256> lights = MakeLights();
  return 0.2126f * lights[color.r] + 0.7152f * lights[color.g] + 0.0722f * lights[color.b];
}
}  // namespace

float Contrast(Color a, Color b) {
  const auto [darker, lighter] = std::minmax({Brightness(a), Brightness(b)});
  return (lighter + 0.05f) / (darker + 0.05f);
}
