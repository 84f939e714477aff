// Stand-in: what builds do to the skills of an actor.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"

namespace BattleCore {

class AffixSkillEffectCtrl : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;
};

}  // namespace BattleCore
