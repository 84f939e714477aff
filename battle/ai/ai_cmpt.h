// Stand-in: what an actor does on its own.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"

namespace BattleCore {

class AICmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;
};

}  // namespace BattleCore
