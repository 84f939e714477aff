// Where an actor is told to walk.
#pragma once

#include "base/delegate.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

enum class ActorMoveType : int32_t {
  MoveDirect = 0,  // through the points, and no further
  MovePath = 1,    // along a monster path and those that follow it
};

// Belongs to who gives it, and stays alive as long as the actor may walk by it.
struct MoveCmptParam {
  // The path that ended, the one that begins, the last place of the old one, the first of the new, and whether the
  // actor walks towards the end.
  using OnJumpPoint = Delegate<void(uint32_t, uint32_t, TSVector, TSVector, bool)>;

  OrderedList<TSVector> movePath;
  ActorMoveType moveType = ActorMoveType::MovePath;
  bool m_isForward = false;
  OnJumpPoint m_onJumpPoint;
  uint32_t m_teamBackUpPathId = 0;  // for when the player is out; 0 for none

  void AddPath(TSVector pos) { movePath.Add(pos); }
};

struct MoveUtil {
  static constexpr FP GroundHeight = 0;
  static constexpr FP BulletDefultHeight = 0;
  static constexpr FP Reached = FP::EN4;  // a point this near is reached
  // In one frame. Paths without length that follow each other in a ring would hold the battle for ever.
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
