// The state of an actor: idle, moving, casting, dead, stunned or appearing. Others only ask for a change
// (SendStateEvent); it depends on the present state whether that happens.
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

  // The state here. That of the actor (CurrState) follows once the new state was entered.
  ActorStateID m_state = ActorStateID::Idle;
  bool m_isDestroy = false;
  FP m_castTime;
  FP m_appearTime;
};

}  // namespace BattleCore
