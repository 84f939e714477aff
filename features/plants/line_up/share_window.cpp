#include "features/plants/line_up/share_window.h"

#include "config/rows/plant_display.h"
#include "features/plants/line_up/line_up_pages.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/style/house.h"

void SaveAllEmBattleItem::Init(const ResDef::PlantFightPlanConfig& plan, bool isShared, bool isEdited) {
  FightPlanID = static_cast<int32_t>(plan.FightPlanID);
  m_textName->SetText(plan.Desc);
  m_btnShowTip->SetActive(isEdited);
  m_toggleShared->SetIsOnSilently(isShared || isEdited);
  OnToggleSharedChange(IsOn());
}
// A tick changes the colours of the row, which stand in its texts.
void SaveAllEmBattleItem::OnToggleSharedChange(bool isOn) {
  m_imgBg->Tint = ReadColor(G::R(isOn ? 20410001 : 20410002));
}
void SaveAllEmBattleItem::OnClickShowTipBtn() { ShowNote(20410003); }

void SaveAllEmBattleUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) Init(static_cast<uint32_t>(numbers[0]));
}
void SaveAllEmBattleUI::Init(uint32_t plan) {
  if (!CurPlayer()) return;
  RowList<ResDef::PlantFightPlanConfig> plans = ShownPlans();
  std::erase_if(plans, [](auto row) { return row->SyncUpdate == 0; });
  ShowAll(m_items, plans, m_tfPlans, m_itemPlan, [&](auto& item, auto& each) {
    auto id = static_cast<int32_t>(each->FightPlanID);
    item.Init(*each, CurPlayer()->PlantDataMgr->CheckSyncFightPlan(id), each->FightPlanID == plan);
  });
}

void SaveAllEmBattleUI::OnClickConfirmBtn() {
  std::vector<int32_t> shared;
  for (Handle<SaveAllEmBattleItem> item : m_items) {
    if (item->IsOn()) shared.push_back(item->FightPlanID);
  }
  if (shared.empty()) return;
  PlantNetMgr::Instance().SyncFightPlanReq(shared);
  Close();
}
