// The ground that each actor of a side covers, side by side in memory: a search looks at all of them and tests
// exactly only what is near. Worked out anew when an actor of the side has moved, grown, come or gone.
#pragma once

#include <vector>

#include "battle/actor/actor_types.h"
#include "battle/search/ground_shapes.h"

namespace BattleCore {

class ActorEntityMgr;

struct GroundBounds {
  TSVector2 min, max;

  bool IsApart(const GroundBounds& other) const {
    // All four at once: a search asks this of everybody, and any order of branches would be guessed wrongly.
    return (min.x > other.max.x) | (min.y > other.max.y) | (max.x < other.min.x) | (max.y < other.min.y);
  }
};

class BodyBounds {
 public:
  explicit BodyBounds(const ActorEntityMgr& ownMgr) : m_ownMgr(ownMgr) {}

  void OnBodyChanged(ActorEntitySide side) { m_sides[static_cast<size_t>(side)].isCurrent = false; }
  // In the order of the side's list.
  const std::vector<GroundBounds>& Of(ActorEntitySide side);

 private:
  struct Side {
    std::vector<GroundBounds> bounds;
    bool isCurrent = false;
  };

  const ActorEntityMgr& m_ownMgr;
  Side m_sides[static_cast<size_t>(ActorEntitySide::SideCnt)];
};

// What lies apart from these is never touched, however the exact test rounds.
GroundBounds BoundsOf(const ActorRaycastInput& ray);
GroundBounds BoundsOf(const ActorSphereOverlapInput& circle);
GroundBounds BoundsOf(const ActorRangeOverlapInput& sector);
GroundBounds BoundsOf(const BoxVer& box);
GroundBounds BoundsOf(const ActorSpherecastInput& cast);

}  // namespace BattleCore
