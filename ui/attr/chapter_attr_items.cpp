/*
 * Draws how a chapter raises or lowers the damage of elements. ChapterLimitAttrRateWidget first
 * collects a value per element in m_curChpDerateValList, then gives each entry to a row. A chapter
 * with a key element gets two entries, that element and one under None for all others; other
 * chapters get five. The two item types draw single values and share the helpers for signs and
 * colours.
 */
#include "ui/attr/chapter_attr_items.h"

#include "base/format.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/team_hell.h"
#include "core/math/qex_math.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using enum ResDef::ActorAttrDataType;

namespace {
// "+15" or "-15", without what rounding leaves.
std::string SignedPercent(float value) {
  // A negative number brings its own minus, so just the plus is added. The format keeps at most
  // one decimal: 0.155 gives "+15.5", and 0 gives "0".
  return (value > 0 ? "+" : "") + Format("{0:0.#}", QexMath::NormalizeFloat(value) * 100);
}
void ShowPercent(Text& text, float value) {
  // Zero takes the same colour as a loss, since the test is for more than 0.
  text.SetText(Colored((value > 0 ? House::Enough : House::Missing).On(text), SignedPercent(value) + "%"));
}

// The element that the boss of a chapter answers to; None for other chapters. There is no earth among them.
ResDef::ActorAttrDataType KeyElementOf(int32_t chapterId) {
  constexpr int32_t kCrossWorldBoss = 8;
  constexpr int32_t kTeamHell = 10;
  // Indexed by MagicType. Indexes 1 and 5 both mean physical; index 0 means no key element.
  constexpr ResDef::ActorAttrDataType kElements[] = {None,
                                                     PhysicalAtkAddition,
                                                     PoisonAtkAddition,
                                                     WaterAtkAddition,
                                                     FireAtkAddition,
                                                     PhysicalAtkAddition,
                                                     ThunderAtkAddition};
  auto chapter = LevelTables().GetChapterCfg(chapterId);
  if (!chapter) return None;
  auto id = static_cast<uint32_t>(chapterId);
  // Stays 0 for other chapter types and when the row isn't found, which leads to None.
  size_t magic = 0;
  if (chapter->ChapterType == kTeamHell) {
    auto cycle = TeamHellConfigMgr::Instance().GetCycleConfig(id);
    magic = cycle ? cycle->MagicType : 0;
  } else if (chapter->ChapterType == kCrossWorldBoss) {
    auto boss = CrossWorldBossConfigMgr::Instance().GetCrossWorldBossCfg(id);
    magic = boss ? static_cast<size_t>(boss->MagicType) : 0;
  }
  // A negative MagicType becomes a huge size_t, so this one comparison turns away values on both
  // sides of the range.
  return magic < std::size(kElements) ? kElements[magic] : None;
}
}  // namespace

void ChapterAttributeItem::ShowIcon(std::string_view name) {
  m_imgAttrIcon->SetActive(!name.empty());
  UICommonCfg::SetSprite(m_imgAttrIcon, name);
}

std::string ChapterAttributeItem::GetAttrDescName(AttrType attrType) {
  constexpr int32_t kFirst = 60;
  constexpr int32_t kLast = 66;
  int32_t type = ToInt(attrType);
  // The text ids run in the order of the types: 60 gives 21006079 and 66 gives 21006085. Types
  // outside that range have no name.
  return type >= kFirst && type <= kLast ? G::R(21006019 + type) : "";
}

void ChapterAttributeItem::InitData(float attrValue, AttrType attrType, std::string_view iconNames) {
  ShowIcon(iconNames);
  if (attrValue == 0) return;
  m_textAttrDesc->SetText(G::R(20000083, GetAttrDescName(attrType),
                               UICommonCfg::GetBuffDescTextColorName(attrValue), SignedPercent(attrValue)));
}

// The short form: icon and background follow from the type, and the text is the bare percentage
// without a name.
void ChapterAttributeItem::InitSimpleData(AttrType attrType, float attrValue) {
  auto attr = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attrType);
  ShowIcon(attr ? attr->Icon : "");
  UICommonCfg::SetSprite(m_imgAttrBG, UICommonCfg::GetPlantAttrTabBgImgName(ToInt(attrType)));
  ShowPercent(*m_textAttrDesc, attrValue);
}

void CommonAttrRateItem::RefreshItem(Ptr<const ResDef::AttrDataConfig> attrCfg, float attrVal, bool showBg) {
  UICommonCfg::AttrName name =
      UICommonCfg::GetAttrDataNameSelfAndOutlineColor(attrCfg ? static_cast<int32_t>(attrCfg->AttrID) : 0);
  // A row for all other elements has no config, so it takes a fixed picture here and the name and
  // colours of id 0 above.
  UICommonCfg::SetSprite(m_imgIcon01, attrCfg ? attrCfg->Icon : "plant_sx_qita");
  m_textAttrName->SetText(name.Name);
  m_textAttrName->Tint = name.Self;
  VqUIUitl::SetQexOutlineColor(m_textAttrName->GetNode(), name.Outline);
  ShowPercent(*m_textAttrRate, attrVal);
  m_imgAttrBg->SetEnabled(showBg);
}

// Types other than these five, None among them, give 0, which hides their row.
float ChapterLimitAttrRateWidget::GetPreviewAttrVal(AttrType type, const ResDef::ChapterPreviewConfig& cfg) {
  switch (type) {
    case PhysicalAtkAddition: return cfg.PhysicalInjuries;
    case PoisonAtkAddition: return cfg.PoisonInjuries;
    case WaterAtkAddition: return cfg.WaterInjuries;
    case FireAtkAddition: return cfg.FireInjuries;
    case ThunderAtkAddition: return cfg.ElectricityInjuries;
    default: return 0;
  }
}

// One element's value is read for the whole group of others. Physical is set against poison, water
// and fire against each other, and poison and thunder against physical.
float ChapterLimitAttrRateWidget::GetOtherOneAttrVal(AttrType type, const ResDef::ChapterPreviewConfig& cfg) {
  switch (type) {
    case PhysicalAtkAddition: return cfg.PoisonInjuries;
    case PoisonAtkAddition:
    case ThunderAtkAddition: return cfg.PhysicalInjuries;
    case WaterAtkAddition: return cfg.FireInjuries;
    case FireAtkAddition: return cfg.WaterInjuries;
    default: return 0;
  }
}

void ChapterLimitAttrRateWidget::InitChapterAttrImpactData(int32_t chapterId) {
  // Cleared before the lookup, so a chapter without a preview ends with an empty list and IsValid
  // turns false.
  m_curChpDerateValList.Clear();
  auto preview = LevelTables().GetChapterPreviewConfig(chapterId);
  if (!preview) return;
  AttrType key = KeyElementOf(chapterId);
  if (key != None) {
    // The key element goes in first because the rows follow the order of insertion.
    m_curChpDerateValList[key] = GetPreviewAttrVal(key, *preview);
    m_curChpDerateValList[None] = GetOtherOneAttrVal(key, *preview);
    return;
  }
  for (AttrType type :
       {PhysicalAtkAddition, WaterAtkAddition, FireAtkAddition, ThunderAtkAddition, PoisonAtkAddition}) {
    // Zeros are stored as well, so the list has five entries even if nothing changes, and IsValid
    // is true.
    m_curChpDerateValList[type] = GetPreviewAttrVal(type, *preview);
  }
}

void ChapterLimitAttrRateWidget::RefreshCurChapterAttrImpact(int32_t chapterId, bool showBg) {
  InitChapterAttrImpactData(chapterId);
  m_goAttrRateTips->SetActive(!IsValid());
  // Gives one item per entry; the loop below relies on it, as it uses `i` for both lists.
  AdjustIconNum(m_cpAttrItemList, m_curChpDerateValList.Count(), m_go, m_itemTwCpAttr);
  for (size_t i = 0; i < m_cpAttrItemList.size(); ++i) {
    auto& [type, value] = m_curChpDerateValList.At(i);
    // None is the entry for all others; a null config tells RefreshItem to draw it that way.
    auto attr = type != None ? AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(type) : nullptr;
    m_cpAttrItemList[i]->RefreshItem(attr, value, showBg);
    m_cpAttrItemList[i]->Show(value != 0);
  }
}
