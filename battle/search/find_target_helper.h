// Stand-in: whom a skill aims at.
#pragma once

namespace BattleCore {

class ActorEntityMgr;

class FindTargetHelper {
 public:
  explicit FindTargetHelper(ActorEntityMgr&) {}
};

}  // namespace BattleCore
