// Stand-in: tasks that pay a reward.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleRewardTaskMgr {
 public:
  explicit BattleRewardTaskMgr(BattlePlayer&) {}
  List<BattleRewardTaskData> SnapTasks() const { return {}; }
  void OnGamePlayStart() {}
};

}  // namespace BattleCore
