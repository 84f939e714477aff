/*
 * Builds the actor's task tree in Awake and drives its root from FixedUpdate during the fight
 * stage, or at once in the skill editor. An actor with task id 0 or without a row keeps a null
 * task and is skipped.
 */
#include "battle/ai/ai_cmpt.h"

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"

namespace BattleCore {

void AICmpt::Awake() {
  const int32_t aiID = m_actor.GetAITaskID();
  if (aiID == 0) return;
  const AITaskConfig* cfg = Context().cfg->Monster.GetAITaskConfig(aiID);
  if (!cfg) return Context().Report(ReportLevel::Warning, Format("AI:{0} 配置不存在", aiID));
  m_task = AIBaseTask::CreateAIProcesser(*cfg, m_actor);
  if (m_task) m_task->Enter();
  m_actor.Event.ActorStateChanged.Add<&AICmpt::OnActorStateChange>(this);
}

void AICmpt::FixedUpdate(FP) {
  if (!m_task || m_isAppear) return;
  if (!Context().IsSkillEditor && !Context().logic->IsFightStage()) return;
  if (m_task->IsRunning() && !m_actor.IsDied() && !m_actor.IsLeaveMap) m_task->Update();
}

void AICmpt::OnActorStateChange(ActorStateID oldVal, ActorStateID newVal) {
  // The old state is handled first, so a change from Appear to Appear leaves the flag set.
  if (oldVal == ActorStateID::Appear) m_isAppear = false;
  if (newVal == ActorStateID::Appear) m_isAppear = true;
}

}  // namespace BattleCore
