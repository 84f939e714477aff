// What an actor is doing: it stands, goes, casts and dies as its entity does.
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
  bool m_wasThere = false;  // in the stage before: he needn't appear
  bool m_isPlayingSkill = false;
};
