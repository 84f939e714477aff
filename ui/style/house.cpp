#include "ui/style/house.h"

#include "core/log/vq_logger.h"
#include "engine/ui/text.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// How bright a colour is for the eye, from 0 to 1.
float Brightness(Color color) {
  const auto linear = [](uint8_t part) {
    const float value = static_cast<float>(part) / 255;
    return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
  };
  return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}
}  // namespace

float Contrast(Color a, Color b) {
  const auto [darker, lighter] = std::minmax({Brightness(a), Brightness(b)});
  return (lighter + 0.05f) / (darker + 0.05f);
}

Color HouseColor::On(Color ground) const {
  return Contrast(Paper, ground) >= Contrast(Dark, ground) ? Paper : Dark;
}
Color HouseColor::On(const Text& text) const { return On(text.Ground()); }

Color Readable(const Text& text, Color wanted, const HouseColor& meaning) {
  constexpr float kNeeded = 4.5f;
  const Color ground = text.Ground();
  return wanted.a != 0 && Contrast(wanted, ground) >= kNeeded ? wanted : meaning.On(ground);
}

Color ReadColor(std::string_view text, Color otherwise) {
  if (text.empty() || ParseColor(text, otherwise)) return otherwise;
  VqLogger::Warning("\"{0}\" is no colour", text);
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() < 6) return otherwise;
  const auto part = [&](size_t at) {
    return static_cast<uint8_t>(UICommonCfg::HexToDecimal(text[at]) * 16 +
                                UICommonCfg::HexToDecimal(text[at + 1]));
  };
  return {part(0), part(2), part(4)};
}
