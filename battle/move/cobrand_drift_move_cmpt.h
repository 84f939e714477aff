// Stand-in: movement in the drift mode.
#pragma once

#include "battle/move/actor_move_cmpt.h"

namespace BattleCore {

class CobrandDriftMoveCmpt : public ActorMoveCmpt {
 public:
  using ActorMoveCmpt::ActorMoveCmpt;
};

}  // namespace BattleCore
