// Where the battle's places lie in the world that is seen. The board lies in the plane of x and z; y leads to the
// camera. A player on the other side of the board sees it mirrored, so that his own plants are always below.
#pragma once

#include "battle/num/ts_vector.h"
#include "engine/scene/vectors.h"

struct BoardView {
  bool FlipX = false;
  bool FlipY = false;     // in depth
  float MiddleDepth = 0;  // of the board: mirrored places change sides around it
  bool operator==(const BoardView&) const = default;
};

class BattleCoreUtil {
 public:
  static void Init(const BoardView& view) { m_view = view; }
  static bool IsNeedRotatePos() { return m_view.FlipX || m_view.FlipY; }

  static Vec3 ToPlace(BattleCore::TSVector place);
  static Vec3 ToDirection(BattleCore::TSVector direction);
  static Vec3 ToVec(BattleCore::TSVector vector);  // sizes and offsets, which nothing mirrors

  // Flat things on the board: a picture's top leads to `direction`.
  static Quat LookAlong(Vec3 direction);

 private:
  static inline BoardView m_view;
};
