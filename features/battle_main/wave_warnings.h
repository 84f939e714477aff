// How far a level has come, and the banner of a boss.
#pragma once

#include "features/battle_main/battle_main_ui.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
class BattleLevelLogic;
}

// The waves of a level as players count them: several rows of the table may be one of them.
struct WaveProgress {
  int32_t begun = 0, all = 0;
  float way = 0;  // from the first monster to the last one, 0 to 1
  bool hasBoss = false;
};
WaveProgress ProgressOf(const BattleCore::BattleLevelLogic& level);
// Of the boss who comes next, or has come last; 0 without one.
uint32_t ModelOfBoss(const BattleCore::BattleLevelLogic& level);

struct BossComingWidget : Bound<BossComingWidget, BossComingWidgetView, UIWindowWidget> {
  void OnDestroy() override;
  void Announce(uint32_t model);
};
