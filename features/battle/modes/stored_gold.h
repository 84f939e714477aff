// Some modes hand out only so much gold: a bar shows what is left of it.
#pragma once

#include "features/battle/modes/battle_modes_ui.h"
#include "ui/window/ui_window_widget.h"

struct BattleStorageGoldWidget : Bound<BattleStorageGoldWidget, BattleStorageGoldWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnClickClickGoldTipBtn();

 private:
  void RefreshGold();
  int32_t m_max = 1, m_given = 0;  // the gold in all; what was given at the beginning, which doesn't count
  float m_tipLeft = 0;             // seconds
};
