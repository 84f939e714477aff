// Runs what an actor does on its own: a tree of tasks, from the row its kind names.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_types.h"
#include "battle/ai/ai_base_task.h"

namespace BattleCore {

class AICmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

 protected:
  void Awake() override;
  void FixedUpdate(FP deltaTime) override;

 private:
  void OnActorStateChange(ActorStateID oldVal, ActorStateID newVal);

  // Lives as long as the actor's memory: a task may be under way when its actor is destroyed.
  std::unique_ptr<AIBaseTask> m_task;
  bool m_isAppear = false;
};

}  // namespace BattleCore
