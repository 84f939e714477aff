/*
 * Turns a beast's quality into names, colours and pictures. The colours and the row's picture come
 * from a table through Of, which also covers unknown qualities. Names are found by counting on
 * from a first text id, and the icon's pictures by putting the number into their names.
 */
#include "ui/beast_item/beast_quality.h"

#include "base/format.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"

namespace {
constexpr int32_t kLowest = 3, kHighest = 7;

struct Quality {
  Color RowOutline;
  const char* RowPicture;
  Color Name;
  Color NameOutline;
};
// For qualities outside kLowest to kHighest.
constexpr Quality kOther = {"8523b3"_rgb, "zy_ditiao_3", "e6ffd4"_rgb, "498d33"_rgb};
// Starts at kLowest and needs an entry for each quality up to kHighest: 3 is index 0, 7 is index
// 4.
constexpr Quality kQualities[] = {{"8523b3"_rgb, "zy_ditiao_3", "c6f1ff"_rgb, "2f7bc5"_rgb},
                                  {"8523b3"_rgb, "zy_ditiao_3", "f1e4ff"_rgb, "633caf"_rgb},
                                  {"8f460b"_rgb, "zy_ditiao_2", "ffeab7"_rgb, "d97500"_rgb},
                                  {"ac402b"_rgb, "zy_ditiao_1", "ffddc4"_rgb, "aa3323"_rgb},
                                  {"ac402b"_rgb, "zy_ditiao_1", "fff9df"_rgb, "9470fb"_rgb}};

bool IsKnown(int32_t quality) { return quality >= kLowest && quality <= kHighest; }
const Quality& Of(int32_t quality) { return IsKnown(quality) ? kQualities[quality - kLowest] : kOther; }
}  // namespace

std::string ShengWuHelper::GetShengWuQualityName(int32_t quality) {
  constexpr int32_t kFirstName = 21001224;
  // Unknown qualities share the name of the lowest: 3 and 8 both give 21001224, while 7 gives
  // 21001228.
  return G::R(kFirstName + (IsKnown(quality) ? quality - kLowest : 0));
}
Color ShengWuHelper::GetShengWuQualityOutlineColor(int32_t quality) { return Of(quality).RowOutline; }
std::string ShengWuHelper::GetShengWuQualityBgName(int32_t quality) { return Of(quality).RowPicture; }
Color ShengWuHelper::GetShengWuQualityColor(int32_t quality) { return Of(quality).Name; }
Color ShengWuHelper::GetShengWuQualityOutLineColor(int32_t quality) { return Of(quality).NameOutline; }
// The number is used as it is, without a fallback: 8 gives "pz_O8".
std::string ShengWuHelper::GetShengWuIconBg(int32_t quality) { return Format("pz_O{0}", quality); }
std::string ShengWuHelper::GetShengWuIconFrame(int32_t quality) { return Format("pz_N{0}", quality); }

std::string ShengWuHelper::GetEnoughStr(int32_t current, int32_t needed) {
  auto shortened = [](int32_t count) {
    // Negative counts read as 0; cast directly, they would become huge numbers.
    return TextConfigMgr::Numdispose(static_cast<uint64_t>(std::max(count, 0)));
  };
  return Colored(current < needed ? House::Missing : House::Enough, shortened(current)) + "/" + shortened(needed);
}
