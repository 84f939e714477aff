#include "base/number.h"
#include "config/rows/home_farm.h"
#include "engine/ui/arrange.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_net_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/farm_notify.h"
#include "ui/attr/attr_helper.h"

namespace {
constexpr float kGap = 10;  // between levels

AttrRowData RowOf(const ResDef::ResAttrImpactData& impact, int32_t nameTextId) {
  const auto info = AttrHelper::GetAttrDisplayInfo(impact);
  if (!info) return {};
  return {.Icon = info->iconName, .Name = G::R(nameTextId) + info->attrName, .Value = "+" + info->strVal};
}
std::vector<AttrRowData> AttributesOf(const ResDef::ProsperousLevelConfig& level) {
  std::vector<AttrRowData> rows;
  for (const auto& impact : level.ImpactData) {
    if (impact.DataType != 0) rows.push_back(RowOf(impact, texts::kHero));
  }
  if (level.ExtraAttrTarget != 0 && level.ExtraAttr[0].DataType != 0) {
    rows.push_back(RowOf(level.ExtraAttr[0], texts::kAllPlants));
  }
  return rows;
}
}  // namespace

// --- a level

void HomeBommDegreeLevelItem::InitItem(const ResDef::ProsperousLevelConfig& level) {
  const int32_t reached = HomeTables().GetLevelByProsperousVal(HomeData().ProsperousVal);
  const bool isActive = HomeData().ProsperousLevel >= level.ProsperousLevel;
  const bool isReached = reached >= level.ProsperousLevel;
  m_textNum->SetText(std::to_string(level.ProsperousLevel));
  m_textItemName->SetText(level.LevelName);
  m_textNeedNum->SetText(std::to_string(level.ProsperousVal));
  m_textPrivilege->SetText(level.Desc);
  m_imgFlower->SetGray(!isActive);
  m_btnActive->SetActive(isReached && !isActive);
  m_goHasRecieved->SetActive(isActive);
  m_goNotReach->SetActive(!isReached && !isActive);

  const auto attributes = AttributesOf(level);
  ShowAll(m_attrs, attributes, m_tfAttrs, m_itemAttr);
}
void HomeBommDegreeLevelItem::OnClickActiveBtn() { HomeNetMgr::Instance().HomeBoomDegreeUpLvReq(); }

// --- all levels

float ProsperityBar(int32_t value) {
  const int32_t last = HomeTables().GetHomeFarmBoomDegreeMaxLevel();
  if (last < 1) return 0;
  const int32_t reached = HomeTables().GetLevelByProsperousVal(value);
  const auto needed = [](int32_t level) {
    const auto row = HomeTables().GetProsperousLevelCfg(level);
    return row ? static_cast<float>(row->ProsperousVal) : 0;
  };
  const float share = 2 / static_cast<float>(2 * last - 1), from = needed(reached), to = needed(reached + 1);
  const float ahead = to > from ? (static_cast<float>(value) - from) / (to - from) : 0;
  if (reached < 1) return std::clamp(share / 2 * ahead, 0.0f, 1.0f);
  return std::min(share * (static_cast<float>(reached) - 0.5f + ahead), 1.0f);
}

void HomeBoomDegreeUI::RegisterEvent() {
  AddUIEvent<&HomeBoomDegreeUI::Refresh>(IHomeUI_Event::OnBoomDegreeDataChange);
}
void HomeBoomDegreeUI::OnCreate() {
  Refresh();
  // The list begins at the level that is active.
  const auto& levels = HomeTables().GetProsperousLevelConfigList();
  const auto now =
      std::ranges::find(levels, HomeData().ProsperousLevel, [](const auto& row) { return row->ProsperousLevel; });
  if (now == levels.end()) return;
  const float height = m_itemLevel->GetRect()->SizeDelta.y + kGap;
  PlaceNow(*m_go);  // the levels have no height yet, and a strip without any doesn't scroll
  m_tfContent->GetRect()->Anchored.y = height * static_cast<float>(now - levels.begin());
}
void HomeBoomDegreeUI::Refresh() {
  constexpr int32_t kProsperity = 21007067;
  m_textNumInfo->SetText(G::R(kProsperity, HomeData().ProsperousVal));
  const auto& levels = HomeTables().GetProsperousLevelConfigList();
  ShowAll(m_levels, levels, m_tfContent, m_itemLevel, [&](auto& item, auto& level) { item.InitItem(*level); });

  const float row = m_itemLevel->GetRect()->SizeDelta.y + kGap;
  m_tfBar->GetRect()->SizeDelta.y = std::max((static_cast<float>(levels.Count()) - 0.5f) * row, 0.0f);
  m_imgBar->FillAmount = ProsperityBar(HomeData().ProsperousVal);
}
void HomeBoomDegreeUI::OnClickPrivilegeBtn() { GameEvent::Get<IHomeUI>().ShowHomePrivilegeUI(); }
