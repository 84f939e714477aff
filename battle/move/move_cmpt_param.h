// The walk that an actor is told to make.
#pragma once

#include "base/delegate.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

enum class ActorMoveType : int32_t {
  MoveDirect = 0,  // through the points, and no further
  MovePath = 1,    // along a monster path and those that follow it
};

// Owned by the caller that starts the walk, who keeps it alive as long as the actor may walk by it.
struct MoveCmptParam {
  // Called when an actor changes paths: the path that ended, the one that begins, the last place of the old one,
  // the first place of the new one, and whether the actor walks towards the end of the paths.
  using OnJumpPoint = Delegate<void(uint32_t, uint32_t, TSVector, TSVector, bool)>;

  OrderedList<TSVector> movePath;
  ActorMoveType moveType = ActorMoveType::MovePath;
  bool m_isForward = false;
  OnJumpPoint m_onJumpPoint;
  uint32_t m_teamBackUpPathId = 0;  // the path to take when the own player is out; 0: none

  void AddPath(TSVector pos) { movePath.Add(pos); }
};

struct MoveUtil {
  static constexpr FP GroundHeight = 0;
  static constexpr FP BulletDefultHeight = 0;
  static constexpr FP Reached = FP::EN4;  // a point this near is reached
  // Points passed in one frame. Paths without length that follow each other in a ring would never end.
  static constexpr int32_t MostPoints = 1000;

  static constexpr TSVector GetXZForward(TSVector pos1, TSVector pos2) {
    return {pos1.x - pos2.x, 0, pos1.z - pos2.z};
  }
  static constexpr bool IsAlongX(TSVector from, TSVector to) {
    return FP::Abs(to.x - from.x) > FP::Abs(to.z - from.z);
  }
  static constexpr TSVector SetXZ(TSVector dest, TSVector src) { return {src.x, dest.y, src.z}; }
};

}  // namespace BattleCore
