// The stage in which players merge, place plants and fight. The preparation time runs down, then the monsters
// come.
#pragma once

#include "battle/level/battle_stage_logic.h"

namespace BattleCore {

class BattleRealTimeMergeStageLogic : public BattleStageLogicBase {
 public:
  using BattleStageLogicBase::BattleStageLogicBase;

  void OnEnter() override;
  void OnUpdate() override;
  void OnEnd() override;
  void OnContinueSpawnByGuide() override { m_pauseByGuide = false; }

 private:
  bool m_hasStartSpawn = false;
  bool m_pauseByGuide = false;
};

}  // namespace BattleCore
