#include "ui/beast_item/beast_quality.h"

#include "base/format.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"

namespace {
constexpr int32_t kLowest = 3, kHighest = 7;

struct Quality {
  const char* RowOutline;
  const char* RowPicture;
  const char* Name;
  const char* NameOutline;
};
constexpr Quality kOther = {"8523B3", "zy_ditiao_3", "E6FFD4", "498D33"};
constexpr Quality kQualities[] = {{"8523B3", "zy_ditiao_3", "C6F1FF", "2F7BC5"},
                                  {"8523B3", "zy_ditiao_3", "F1E4FF", "633CAF"},
                                  {"8F460B", "zy_ditiao_2", "FFEAB7", "D97500"},
                                  {"AC402B", "zy_ditiao_1", "FFDDC4", "AA3323"},
                                  {"AC402B", "zy_ditiao_1", "FFF9DF", "9470FB"}};

bool IsKnown(int32_t quality) { return quality >= kLowest && quality <= kHighest; }
const Quality& Of(int32_t quality) { return IsKnown(quality) ? kQualities[quality - kLowest] : kOther; }
}  // namespace

std::string ShengWuHelper::GetShengWuQualityName(int32_t quality) {
  constexpr int32_t kFirstName = 21001224;
  return G::R(kFirstName + (IsKnown(quality) ? quality - kLowest : 0));
}
std::string ShengWuHelper::GetShengWuQualityOutlineColor(int32_t quality) { return Of(quality).RowOutline; }
std::string ShengWuHelper::GetShengWuQualityBgName(int32_t quality) { return Of(quality).RowPicture; }
std::string ShengWuHelper::GetShengWuQualityColor(int32_t quality) { return Of(quality).Name; }
std::string ShengWuHelper::GetShengWuQualityOutLineColor(int32_t quality) { return Of(quality).NameOutline; }
std::string ShengWuHelper::GetShengWuIconBg(int32_t quality) { return Format("pz_O{0}", quality); }
std::string ShengWuHelper::GetShengWuIconFrame(int32_t quality) { return Format("pz_N{0}", quality); }

std::string ShengWuHelper::GetEnoughStr(int32_t current, int32_t needed) {
  auto shortened = [](int32_t count) {
    return TextConfigMgr::Numdispose(static_cast<uint64_t>(std::max(count, 0)));
  };
  return Colored(current < needed ? House::Missing : House::Enough, shortened(current)) + "/" + shortened(needed);
}
