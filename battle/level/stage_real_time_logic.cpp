/*
 * Announces the stage to the level and then to its players, and starts the monsters once the
 * level's preparation time has run down.
 */
#include "battle/level/stage_real_time_logic.h"

#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

void BattleRealTimeMergeStageLogic::OnEnter() {
  Context().Report(ReportLevel::Warning, "[BattleProcessLog]RealTimeMergeBagStageLogic OnEnter!");
  Logic().OnMergeStageEnter();
  for (BattlePlayer* player : Context().playerMgr->Players()) player->OnMergeStageEnter();
  m_pauseByGuide = Logic().IsGuide();
}

void BattleRealTimeMergeStageLogic::OnUpdate() {
  // While the guide pauses the stage, the preparation time stands still. It goes on from the same
  // value after OnContinueSpawnByGuide.
  if (m_pauseByGuide || m_hasStartSpawn) return;
  // The time is kept in the level, so a change made there also moves the start.
  Logic().LeftPrepareTime -= Context().deltaTime;
  if (Logic().LeftPrepareTime > FP::Zero) return;
  Logic().SendVisualEvent(EntityVisualEvent::LEVEL_START_SPAWN_MONSTER, Queueing::Merge);
  Logic().StartSpawn();
  m_hasStartSpawn = true;
}

void BattleRealTimeMergeStageLogic::OnEnd() {
  Context().Report(ReportLevel::Warning, "[BattleProcessLog]RealTimeMergeBagStageLogic OnEnd!");
}

}  // namespace BattleCore
