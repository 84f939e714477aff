// Turns places of the battle into places of the world that players see. The board lies in the plane of x and z; y
// leads to the camera. For a player on the other side it is mirrored, so that his own plants are always below.
#pragma once

#include "battle/num/ts_vector.h"
#include "engine/scene/vectors.h"

struct BoardView {
  bool FlipX = false;
  bool FlipY = false;     // whether depth is mirrored
  float MiddleDepth = 0;  // the middle of the board in depth: places are mirrored around it
  bool operator==(const BoardView&) const = default;
};

class BattleCoreUtil {
 public:
  static void Init(const BoardView& view) { m_view = view; }
  static bool IsNeedRotatePos() { return m_view.FlipX || m_view.FlipY; }

  static Vec3 ToPlace(BattleCore::TSVector place);
  static Vec3 ToDirection(BattleCore::TSVector direction);
  static Vec3 ToVec(BattleCore::TSVector vector);  // for sizes and offsets, which aren't mirrored

  // The turn of a flat picture on the board whose top points in `direction`.
  static Quat LookAlong(Vec3 direction);

 private:
  static inline BoardView m_view;
};
