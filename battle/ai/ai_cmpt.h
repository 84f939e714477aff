// Lets an actor act on its own, by a tree of tasks. The row of its kind names the tree.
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

  // Stays until the actor's memory is freed, because a task may be running when its actor is destroyed.
  std::unique_ptr<AIBaseTask> m_task;
  bool m_isAppear = false;
};

}  // namespace BattleCore
