// Shows what the actor's entity does: it stands, walks, casts or dies.
#pragma once

#include "client/actor/game_actor.h"

class ActorSMVisual : public ActorCmpt {
 public:
  void Awake() override;

 private:
  void OnStateChanged(const BattleCore::VisualParam&);
  void OnSkillAnimChanged(const BattleCore::VisualParam&);
  void OnPlaySkillAnim(const BattleCore::VisualParam&);
  void Enter(BattleCore::ActorStateID state);
  void Leave();
  void Die();
  void StopSkillAnim();

  BattleCore::ActorStateID m_currState = BattleCore::ActorStateID::NullStateID;
  bool m_wasThere = false;  // it was there in the stage before, so it needn't appear
  bool m_isPlayingSkill = false;
};
