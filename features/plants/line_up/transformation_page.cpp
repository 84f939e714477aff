#include <algorithm>

#include "config/rows/transformation.h"
#include "features/plants/line_up/line_up_pages.h"
#include "game/event/IBianShenUI.h"
#include "game/event/IPlantUI.h"
#include "game/player/current_player.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/show_grid.h"

void EmbattleHuaShenPage::BindMemberProperty() {
  constexpr int32_t kPlaces = 3;
  AdjustIconNum(m_places, kPlaces, m_tfModelNode, m_itemModel);
  m_list = CreateWidget<UILoopListViewWidget<BianShenItemGroup>>(m_scrollHuaShen->GetNode());
  for (const auto& place : BianShenTables().GetBianShenFightConfigList()) {
    m_canWearCnt += CurPlayer() && CurPlayer()->Level() >= place->PlayerLevel;
  }
  CreateWidgetByType<PlantAttrTypeTabWidget>(m_tfAttrNode)
      ->Init(PlantAttrTypeTabWidget::Chosen::Of<&EmbattleHuaShenPage::OnClickAttrTab>(this));
}
void EmbattleHuaShenPage::RegisterEvent() {
  AddUIEvent<&EmbattleHuaShenPage::Reload>(IPlantUI_Event::RefreshFightPlantData);
  AddUIEvent<&EmbattleHuaShenPage::Reload>(IBianShenUI_Event::UpdateBianShenFightData);
}

void EmbattleHuaShenPage::RefreshUI(uint32_t fightPlan) {
  m_plan = fightPlan;
  if (!CurPlayer()) return;
  m_curFightIDList = CurPlayer()->BianShenData->GetFightPlanData(m_plan);
  auto fill = [this](BianShenItem& card, const Ref<BianShenInfo>& info) {
    card.RefreshData(info);
    card.SetSelect(m_curFightIDList.Contains(info->BianShenType));
    card.BindClickEvent<&EmbattleHuaShenPage::OnClickBianShenItem>(this);
  };
  ShowGrid(*m_list, CurPlayer()->BianShenData->GetBianShenActiveInfos(m_magicType), 4, fill);
  ShowPlaces();
}
void EmbattleHuaShenPage::ShowPlaces() {
  for (size_t i = 0; i < m_places.size(); ++i) {
    uint32_t type = i < m_curFightIDList.size() ? m_curFightIDList[i] : 0;
    m_places[i]->Show(i, CurPlayer()->BianShenData->GetBianShenInfo(type));
    m_places[i]->BindClickEvent<&EmbattleHuaShenPage::OnClickModelItem>(this);
  }
}

void EmbattleHuaShenPage::OnClickAttrTab(ResDef::ActorAttrDataType type) {
  m_magicType = static_cast<uint32_t>(UICommonCfg::GetSkillMagicTypeByAttrType(static_cast<int32_t>(type)));
  Reload();
}
void EmbattleHuaShenPage::OnClickBianShenItem(Handle<BianShenItem> card) {
  uint32_t type = card->BianShenType;
  if (m_curFightIDList.Contains(type)) return Take(type);
  auto free = std::find(m_curFightIDList.begin(), m_curFightIDList.end(), 0u);
  if (free != m_curFightIDList.end()) {
    *free = type;
  } else if (m_curFightIDList.size() < m_canWearCnt) {
    m_curFightIDList.push_back(type);
  }
  m_list->LoopRectView->RefreshAllShownItem();
  ShowPlaces();
}
void EmbattleHuaShenPage::OnClickModelItem(Handle<BianShenModelItem> place) {
  if (place->BianShenType() != 0) Take(place->BianShenType());
}
void EmbattleHuaShenPage::Take(uint32_t type) {
  std::replace(m_curFightIDList.begin(), m_curFightIDList.end(), type, 0u);
  m_list->LoopRectView->RefreshAllShownItem();
  ShowPlaces();
}
