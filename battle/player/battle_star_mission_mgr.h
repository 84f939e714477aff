// Up to three missions of a three-star level: full hit points, merges, the right plants. In other modes there are
// none.
#pragma once

#include "battle/config/level.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleStarMissionMgr {
 public:
  // Begins with what was reached in earlier stages.
  explicit BattleStarMissionMgr(BattlePlayer& ownPlayer);

  // Something happened that missions of this type count. `value` is the level that a merge has reached.
  void UpdateMission(StarMissionType missionType, int32_t value);
  const List<StarMissionData>& StarMissionList() const { return m_starMissionList; }

 private:
  bool Count(StarMissionData& mission, int32_t value) const;
  void CalculMission();
  bool IsFin(const StarMissionData& mission) const;

  BattlePlayer& m_ownPlayer;
  List<StarMissionData> m_starMissionList;
};

}  // namespace BattleCore
