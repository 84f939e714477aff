// Bars with hit points over monsters, heroes and pets, in a window of their own that opens with each battle.
#pragma once

#include "ui/window/ui_sys.h"

class BattleBarsUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void ShowBattleHpBarRootUI();
};

void InGame_battle_bars();
