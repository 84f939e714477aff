// Stand-in: casts the skills of an actor.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"

namespace BattleCore {

class SkillCaster : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  void StopSkill() {}
  void CreateSubSkillMgr() {}
};

}  // namespace BattleCore
