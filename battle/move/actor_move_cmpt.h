// Stand-in: walks an actor along its path.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"

namespace BattleCore {

class ActorMoveCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  int32_t GetRealMovecPathCount() const { return 0; }
  FP GetMoveDistance() const { return FP::Zero; }
};

}  // namespace BattleCore
