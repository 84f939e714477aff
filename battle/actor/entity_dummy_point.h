// Stand-in: places on the body, where shots leave and effects sit.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"

namespace BattleCore {

class EntityDummyPoint : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;
};

}  // namespace BattleCore
