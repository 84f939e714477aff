// Stand-in: takes the hits of skills, bullets and buffs.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"

namespace BattleCore {

class SkillEntityImpactCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;
};

}  // namespace BattleCore
