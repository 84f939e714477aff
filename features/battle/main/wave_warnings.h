// How far a level has come, and the banner of a boss.
#pragma once

#include "features/battle/main/battle_main_ui.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
class BattleLevelLogic;
}

// From the first monster of a level to its last one. It stays the same for a stage.
struct WaveCourse {
  float seconds = 0;
  bool hasBoss = false;  // who comes on the way, not with the first monsters
};
WaveCourse CourseOf(const BattleCore::BattleLevelLogic& level);
// How much of the course has passed, 0 to 1.
float WayOn(const WaveCourse& course, const BattleCore::BattleLevelLogic& level);
// How many of the monsters that may live at once are there, 0 to 1.
float PartOfMonsterLimit(const BattleCore::BattleLevelLogic& level);
// The model of the boss of the present wave, else of the next boss, else of the last one; 0 without any.
uint32_t ModelOfBoss(const BattleCore::BattleLevelLogic& level);

struct BossComingWidget : Bound<BossComingWidget, BossComingWidgetView, UIWindowWidget> {
  float Announce(uint32_t model);  // returns how long the banner is there
  void Leave() { Show(false); }
};
