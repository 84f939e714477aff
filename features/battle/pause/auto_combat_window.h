// What the player lets happen by itself in this battle.
#pragma once

#include "client/battle/control/auto_combat_data_mgr.h"
#include "client/battle/control/game_speed.h"
#include "features/battle/pause/battle_pause_ui.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_window.h"

namespace ResDef {
struct AutoCombatConfig;
}

struct BattleAutoCbFuncItem
    : Bound<BattleAutoCbFuncItem, BattleAutoCbFuncItemView, UIEventItem<BattleAutoCbFuncItem>> {
  void InitItem(const ResDef::AutoCombatConfig& row);
  void SetToggleEnable(bool enabled);
  void OnToggleFuncChange(bool isOn);

 private:
  AutoCombatFuncType m_curFuncType{};
};

struct BattleAutoCombatUI : Bound<BattleAutoCombatUI, BattleAutoCombatUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  void OnCreate() override;
  void OnClickCombatBtn();

 private:
  void ShowState();
  BattlePause m_pause;
  std::vector<Handle<BattleAutoCbFuncItem>> m_funcItemList;
};
