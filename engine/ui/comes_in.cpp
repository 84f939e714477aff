/*
 * Gives children staggered start times, then fades and lifts each one into place through its spot.
 */
#include "engine/ui/comes_in.h"

#include "engine/frame/clock.h"
#include "engine/ui/spot.h"

namespace {
constexpr double kNext = 0.03;  // seconds from one row to the next
constexpr double kTakes = 0.18;
constexpr float kFromBelow = 24;
constexpr int32_t kMostInSight = 16;  // rows after these come together
}  // namespace

void ComesIn::LetChildren(const Node& parent) {
  int32_t place = 0;
  for (Node* child : parent.Children()) {
    if (!child->ActiveSelf() || !child->GetRect()) continue;
    child->GetOrAdd<ComesIn>().m_start = Clock::UnscaledTime() + kNext * place;
    if (place < kMostInSight) ++place;
  }
}

void ComesIn::Change(Spot& spot) {
  double passed = (Clock::UnscaledTime() - m_start) / kTakes;
  if (passed >= 1) return;
  // Before its start a child has a negative time; the clamp keeps it fully transparent until then.
  float rest = static_cast<float>(1 - std::max(passed, 0.0));
  // Cubed, so the movement slows towards the end: halfway, 0.5 becomes 0.125, which leaves 3 of
  // the 24 units to go.
  rest *= rest * rest;
  spot.Alpha *= 1 - rest;
  spot.World.origin = spot.World.origin - spot.World.y * (kFromBelow * rest);
}
