// What belongs to no single window of a battle: the way to the pause or to the end, and what is closed when the
// player leaves.
#pragma once

#include <span>

#include "ui/window/ui_sys.h"

class BattleUIController : public IUiController {
 public:
  void RegUIMessage() override;
  // All windows that a battle may leave open.
  static std::span<const std::string_view> Windows();

 private:
  void ShowBattlePauseUI();
  void ShowBattleAutoCombatUI();
  void ShowBattleFirstPassBoxInfoUI(Vec3 btnPos);
  void ShowEndBattleConfirmUI();
  void EndBattle();
  void CloseAllBattleUI(bool isLeaving);
};
