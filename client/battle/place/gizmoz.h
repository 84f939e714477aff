// Draws shapes of a battle as lines in the world that players see, for developers. The camera looks straight down,
// so heights don't matter.
#pragma once

#include "base/delegate.h"
#include "battle/num/ts_vector.h"
#include "engine/scene/vectors.h"

class Gizmoz {
 public:
  using Draw = Delegate<void(Vec3 from, Vec3 to, Color color)>;
  explicit Gizmoz(Draw draw) : m_draw(std::move(draw)) {}

  Color Tint;
  void DrawLine(BattleCore::TSVector start, BattleCore::TSVector end) const;
  void DrawGizmozSphere(BattleCore::TSVector center, BattleCore::FP radius) const;      // with a cross in it
  void DrawGizmozDrawSphere(BattleCore::TSVector center, BattleCore::FP radius) const;  // a circle
  // `size`: the lengths across `forward`, upwards, and along `forward`.
  void DrawGizmozCube(BattleCore::TSVector center, BattleCore::TSVector size,
                      BattleCore::TSVector forward = BattleCore::TSVector::forward) const;

 private:
  Draw m_draw;
};
