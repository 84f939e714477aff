// Stand-in: missions that earn stars.
#pragma once

#include "battle/config/level.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleStarMissionMgr {
 public:
  explicit BattleStarMissionMgr(BattlePlayer&) {}
  List<StarMissionData> SnapMissions() const { return {}; }
  void UpdateMission(StarMissionType, int32_t /*value*/) {}
};

}  // namespace BattleCore
