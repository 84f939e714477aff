/*
 * Chooses colours by their contrast with the ground and reads them from text, with a fallback for
 * both.
 */
#include "ui/style/house.h"

#include "core/log/vq_logger.h"
#include "engine/ui/contrast.h"
#include "engine/ui/text.h"
#include "ui/style/ui_common_cfg.h"

Color HouseColor::On(Color ground) const {
  return Contrast(Paper, ground) >= Contrast(Dark, ground) ? Paper : Dark;
}
Color HouseColor::On(const Text& text) const { return On(text.Ground()); }

Color Readable(const Text& text, Color wanted, const HouseColor& meaning) {
  constexpr float kNeeded = 4.5f;
  const Color ground = text.Ground();
  // Alpha 0, as in kNoColor, is turned down whatever its contrast. The house's colour isn't held
  // to 4.5: On takes the better of its two shades.
  return wanted.a != 0 && Contrast(wanted, ground) >= kNeeded ? wanted : meaning.On(ground);
}

Color ReadColor(std::string_view text, Color otherwise) {
  // ParseColor writes what it reads into `otherwise`, so one return serves both cases.
  if (text.empty() || ParseColor(text, otherwise)) return otherwise;
  VqLogger::Warning("\"{0}\" is no colour", text);
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() < 6) return otherwise;
  const auto part = [&](size_t at) {
    return static_cast<uint8_t>(UICommonCfg::HexToDecimal(text[at]) * 16 +
                                UICommonCfg::HexToDecimal(text[at + 1]));
  };
  // Two digits make a byte: "1g" gives 1 * 16 + 15 = 31. Anything after the sixth digit is
  // ignored.
  return {part(0), part(2), part(4)};
}
