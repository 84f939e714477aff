// The state of an actor: idle, moving, casting, dead, stunned or appearing. Others only ask for a change
// (SendStateEvent); the present state decides whether it leads anywhere.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_types.h"

namespace BattleCore {

class ActorSM : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

 protected:
  void Awake() override;
  void FixedUpdate(FP deltaTime) override;
  void OnDestroy() override;

 private:
  void OnStateEvent(ActorStateEvent event);
  void Enter();
  void Leave();
  void Die();

  // The actor's own state follows once the new one has been entered.
  ActorStateID m_state = ActorStateID::Idle;
  bool m_isDestroy = false;
  FP m_castTime;
  FP m_appearTime;
};

}  // namespace BattleCore
