#include "features/battle/pause/auto_combat_window.h"

#include "config/rows/attribute.h"
#include "game/tables/battle_config_managers.h"
#include "ui/style/house.h"

static AutoCombatDataMgr& Choices() { return AutoCombatDataMgr::Instance(); }

void BattleAutoCbFuncItem::InitItem(const ResDef::AutoCombatConfig& row) {
  m_curFuncType = static_cast<AutoCombatFuncType>(row.FuncID);
  m_textFuncName->SetText(row.FuncDesc);
  const bool isOn = Choices().IsFuncActive(m_curFuncType);
  m_toggleFunc->SetIsOnSilently(isOn);
  Choices().SetFuncActive(m_curFuncType, isOn);  // a choice that the player never taps is stored, too
}
void BattleAutoCbFuncItem::SetToggleEnable(bool enabled) {
  m_toggleFunc->Interactable = enabled;
  m_textFuncName->Tint = enabled ? "4d4c47"_rgb : "b2b1ae"_rgb;
}
void BattleAutoCbFuncItem::OnToggleFuncChange(bool isOn) { Choices().SetFuncActive(m_curFuncType, isOn); }

void BattleAutoCombatUI::OnCreate() {
  m_pause.Hold();
  std::vector<Ptr<const ResDef::AutoCombatConfig>> open;
  for (const auto& row : BattleConfigMgr::Instance().GetAutoCombatCfgs()) {
    if (row->IsFuncOpen != 0) open.push_back(row);
  }
  ShowAll(m_funcItemList, open, m_tfFuncNode, m_itemAutoCbFunc,
          [&](auto& item, auto& each) { item.InitItem(*each); });
  ShowState();
}

// The choices can be changed only while nothing runs by itself.
void BattleAutoCombatUI::ShowState() {
  const bool isRunning = Choices().IsAutoCombatRun();
  m_btnCombat->GetNode()->Get<Image>()->SetSprite(isRunning ? "btn_blue" : "btn_gold");
  m_goTextStart->SetActive(!isRunning);
  m_goTextStop->SetActive(isRunning);
  for (Handle<BattleAutoCbFuncItem> item : m_funcItemList) item->SetToggleEnable(!isRunning);
}

void BattleAutoCombatUI::OnClickCombatBtn() {
  const bool isRunning = Choices().IsAutoCombatRun();
  if (!isRunning && !Choices().IsCanStartRunAutoCombat()) return;
  Choices().SetAutoCombatRun(!isRunning);
  ShowState();
  if (!isRunning && Choices().CheckNeedCloseAutoCombatUI()) Close();
}
