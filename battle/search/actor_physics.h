// Stand-in: which actors a circle, a box or a ray touches.
#pragma once

namespace BattleCore {

class ActorEntityMgr;

class ActorPhysics {
 public:
  explicit ActorPhysics(ActorEntityMgr&) {}
};

}  // namespace BattleCore
