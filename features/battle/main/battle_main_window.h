// The window of a running battle: gold, waves and tools, with the widgets of each mode.
#pragma once

#include "ui/window/ui_sys.h"

class BattleMainUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowBattleMainUI();
};

void InGame_battle_main();
