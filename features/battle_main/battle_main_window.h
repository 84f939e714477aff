// The window of a running battle: gold, waves and the merge board.
#pragma once

#include "ui/window/ui_sys.h"

class BattleMainUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowBattleMainUI();
  void CloseAllBattleUI(bool isLeaving);
};

void InGame_battle_main();
