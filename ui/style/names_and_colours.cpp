// The names and colours of qualities, currencies and elements; numbers that windows show.
#include "base/number.h"
#include "config/rows/goods.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
// Texts of the qualities 1 to 7 follow each other.
std::string OfQuality(int32_t quality, int32_t textBefore) {
  // Quality 3 with 20000000 before it reads text 20000003. Outside the range the result is empty,
  // which GetColorDesc takes as no colour.
  return quality > COLOR_NONE && quality < COLOR_MAX ? G::R(textBefore + quality) : "";
}
}  // namespace

int32_t UICommonCfg::HexToDecimal(char ch) {
  if (ch >= '0' && ch <= '9') return ch - '0';
  if (ch >= 'A' && ch <= 'F') return ch - 'A' + 10;
  if (ch >= 'a' && ch <= 'f') return ch - 'a' + 10;
  // Anything else counts as F, so the result stays within 0 to 15 and two digits fit a byte: 15 *
  // 16 + 15 = 255.
  return 15;
}

Color UICommonCfg::ParseColor(std::string_view text, size_t offset) {
  // substr throws if it starts behind the end. With the limit, an offset that is too large gives
  // an empty text and so ReadColor's default, opaque black.
  return ReadColor(text.substr(std::min(offset, text.size())));
}

std::string UICommonCfg::GetColorDesc(std::string_view colorText, std::string_view desc) {
  // Without this case an empty colour would turn the text black instead of leaving it untagged.
  return colorText.empty() ? std::string(desc) : Colored(ReadColor(colorText), desc);
}
std::string UICommonCfg::GetQualityColorDesc(std::string_view desc, int32_t quality) {
  return GetColorDesc(GetQualityColorText(quality), desc);
}

// Works in two passes, first the closing tags and then the opening ones, and keeps the words
// between them: "<color=#c22a3c>12</color>" becomes "12".
std::string UICommonCfg::RemoveColorFormat(std::string text) {
  constexpr std::string_view kStart = "<color=#";
  constexpr std::string_view kEnd = "</color>";
  // The start has 8 characters, six digits and '>' add 7: an opening tag is 15 long.
  constexpr size_t kLength = kStart.size() + 7;
  for (size_t at; (at = text.find(kEnd)) != std::string::npos;) text.erase(at, kEnd.size());
  for (size_t at = 0; (at = text.find(kStart, at)) != std::string::npos;) {
    std::string_view color = std::string_view(text).substr(at + kStart.size(), 7);
    // Near the end of the text substr gives fewer than 7 characters, so the size is checked before
    // color[6] is read. The 6 means that six hex digits come first and something else follows.
    bool isTag = color.size() == 7 && color.find_first_not_of("0123456789abcdefABCDEF") == 6 && color[6] == '>';
    // After an erase `at` stays, since the next tag may have moved there. Without the step in the
    // other case, find would stop at the same place forever.
    isTag ? static_cast<void>(text.erase(at, kLength)) : static_cast<void>(++at);
  }
  return text;
}

std::string UICommonCfg::GetQualityColorText(int32_t quality) { return OfQuality(quality, 20000000); }
std::string UICommonCfg::GetQualityOutlineColorText(int32_t quality) { return OfQuality(quality, 20000020); }
std::string UICommonCfg::GetQualityColorName(int32_t quality) { return OfQuality(quality, 20000040); }
std::string UICommonCfg::GetQualityName(int32_t quality) { return OfQuality(quality, 20000060); }
std::string UICommonCfg::GetQualityLightColorText(int32_t quality) { return OfQuality(quality, 20000100); }
// The number passed is one below the first text. These use 20290020 to 20290026 and the outlines
// start at 20290027, so the two ranges touch without overlapping.
std::string UICommonCfg::GetStyleQualityColorText(int32_t quality) { return OfQuality(quality, 20290019); }
std::string UICommonCfg::GetStyleQualityOutlineText(int32_t quality) { return OfQuality(quality, 20290026); }

std::string UICommonCfg::GetHeroBoxHeroNameColorByQuality(int32_t quality) {
  // The text of COLOR_CAI doesn't follow the others, so the number can't be a sum. Qualities not
  // listed get the default text, not an empty one.
  switch (quality) {
    case COLOR_LAN: return G::R(20150011);
    case COLOR_ZI: return G::R(20150012);
    case COLOR_CHEN: return G::R(20150013);
    case COLOR_CAI: return G::R(20140015);
    default: return G::R(20150010);
  }
}

std::string UICommonCfg::GetBuffDescTextColorName(float num) { return G::R(num >= 0 ? 20000081 : 20000082); }
std::string UICommonCfg::GetComItemEnoughTxtColor(bool isEnough) { return G::R(isEnough ? 21001025 : 21001026); }
Color UICommonCfg::GetDarkGreenBgTextColor(bool isEnough) {
  return ParseColor(G::R(isEnough ? 20170017 : 20170018));
}

std::string UICommonCfg::GetRichIconName(std::string_view spriteName) { return Format("[icon_{0}]", spriteName); }

std::string UICommonCfg::GetCurrencyIconName(CurrencyType currencyType, bool isRichText) {
  Ptr<const ResDef::CurrencyTypeConfig> row = ItemTables().GetCurrencyTypeCfg(ToInt(currencyType));
  // Checked before the rich form is built, so an unknown currency gives an empty text and not an
  // icon tag without a name.
  if (!row) return "";
  return isRichText ? GetRichIconName(row->Icon) : row->Icon;
}

std::string UICommonCfg::GetCurrencyName(CurrencyType currencyType) {
  Ptr<const ResDef::CurrencyTypeConfig> row = ItemTables().GetCurrencyTypeCfg(ToInt(currencyType));
  // The table comes first. Three currencies have a text to fall back on if their row is missing.
  if (row) return row->CurrencyName;
  switch (currencyType) {
    case CurrencyType::CURRENCY_STMA: return G::R(20010089);
    case CurrencyType::CURRENCY_GOLD: return G::R(20010087);
    case CurrencyType::CURRENCY_DIAMOND: return G::R(20010086);
    default: return "";
  }
}

std::string UICommonCfg::GetMagicName(int32_t magicType, bool isAttr) {
  constexpr int32_t kTexts[] = {21007009, 21007010, 21007012, 21007014, 21007016, 21007018};
  if (magicType < 1 || magicType > 6) return G::R(21007020);
  // Types 2 to 6 have two texts in a row, the first for `isAttr`: type 3 reads 21007012, or
  // 21007013 without it. Type 1 has just one, as the number after it already belongs to type 2.
  return G::R(kTexts[magicType - 1] + (magicType > 1 && !isAttr ? 1 : 0));
}

std::string UICommonCfg::GetMagicDescName(int32_t magicType) {
  // These numbers don't rise with the type, so they are looked up: type 2 reads 21007032, type 3
  // 21007030.
  constexpr int32_t kTexts[] = {21007029, 21007032, 21007030, 21007031, 21007037, 21007033};
  return G::R(magicType >= 1 && magicType <= 6 ? kTexts[magicType - 1] : 21007038);
}

// The text table has words for the numbers up to ten.
std::string UICommonCfg::GetInt2Chinese(int32_t num) {
  // 0 reads 20010104 and 10 reads 20010114. Negative numbers read as 0.
  return num > 10 ? TextConfigMgr::NumberToChinese(num) : G::R(20010104 + std::max(num, 0));
}

std::string UICommonCfg::GetChapterTypeDesStr(int32_t chapterType) {
  constexpr int32_t kTeamWork = 2;
  return G::R(chapterType == kTeamWork ? 20010176 : 20010175);
}

UICommonCfg::AttrName UICommonCfg::GetAttrDataNameSelfAndOutlineColor(int32_t attrType) {
  struct Look {
    int32_t Attr;
    const char* Self;
    const char* Outline;
    int32_t Name;
  };
  // The row with Attr 0 ends the search and serves types that aren't listed, such as 65. It has to
  // stay last.
  constexpr Look kLooks[] = {{61, "ECEEC3", "222C2C", 21007029}, {62, "F2D5FF", "2D0C37", 21007010},
                             {63, "ABECFF", "2A2670", 21007012}, {64, "FFD9BF", "722D22", 21007014},
                             {66, "FFDFA2", "79561E", 21007018}, {0, "EFEFEF", "342A27", 21110003}};
  const Look* look = kLooks;
  while (look->Attr != 0 && look->Attr != attrType) ++look;
  return {ParseColor(look->Self), ParseColor(look->Outline), G::R(look->Name)};
}

// Gives each threshold the same share of the bar, however far apart they are; they are expected to
// rise. With {10, 30} and a value of 20, half of the second share is filled: (1 + 0.5) / 2 = 0.75.
float UICommonCfg::GetSliderProgressValue(int32_t curOwnVal, std::span<const int32_t> actValList) {
  float previous = 0;
  auto count = static_cast<float>(actValList.size());
  for (size_t i = 0; i < actValList.size(); ++i) {
    auto threshold = static_cast<float>(actValList[i]);
    // A value that just reaches its threshold fills the whole share: 10 of {10, 30} gives (0 + 1)
    // / 2 = 0.5.
    if (actValList[i] >= curOwnVal) {
      // Thresholds that don't rise have no segment between them.
      float part = threshold > previous ? (static_cast<float>(curOwnVal) - previous) / (threshold - previous) : 0;
      return (static_cast<float>(i) + part) / count;
    }
    previous = threshold;
  }
  // Beyond the last threshold the bar is full. Without thresholds it is empty, and the loop with
  // its division by `count` doesn't run.
  return actValList.empty() ? 0 : 1;
}

float UICommonCfg::GetPlantViewSafeScale(int32_t plantID, float curSize) {
  constexpr float kDesignSize = 160;
  Ptr<const ResDef::PlantViewConfig> view = PlantTables().GetPlantViewConfig(plantID);
  // A size of 80 with a SafeScale of 1.2 gives 80 / 160 * 1.2 = 0.6. A plant without a row gets 1,
  // whatever the size.
  return view ? curSize / kDesignSize * view->SafeScale : 1;
}
