// Stand-in: whom an actor attacks on its own.
#pragma once

namespace BattleCore {

class ActorEntityMgr;

class AISearchTargetHelper {
 public:
  explicit AISearchTargetHelper(ActorEntityMgr&) {}
};

}  // namespace BattleCore
