// The first stage of a level: the board is put back as the players left it, and the level's start event happens.
#pragma once

#include "battle/level/battle_stage_logic.h"

namespace BattleCore {

struct LevelEventConfig;
class BattlePlayer;

class BattleStageInitLogic : public BattleStageLogicBase {
 public:
  using BattleStageLogicBase::BattleStageLogicBase;

  void OnEnter() override;
  void OnStart() override;
  void OnUpdate() override;

 private:
  bool IsFreshStart(const BattlePlayer& player) const;
  void PlayStartEffect();
  void RunStartEvents();
  void RunStartEvent(BattlePlayer& player, const LevelEventConfig& event);

  uint32_t m_startLevelEventID = 0;  // 0 once the event has happened
  bool m_bStartLevelEff = false;     // the event's effect is still to be shown
  FP m_enterStageTime;               // what is left of that effect's time
};

}  // namespace BattleCore
