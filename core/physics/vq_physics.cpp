/*
 * Casts a ball by letting it jump towards a collider's nearest place until the gap closes; a ray
 * is a ball of radius 0. SphereCast tries this on the active colliders that pass the filter and
 * keeps the nearest hit, and the other queries lead to it with their own start, direction or
 * length. A ball that overlaps a collider at the start doesn't hit it, so two of the queries add a
 * ray from the centre.
 */
#include "core/physics/vq_physics.h"

#include <algorithm>

namespace {
constexpr float kContact = 1e-4f;

// The collider lies wholly behind the plane through its nearest place. So the ball can move as far as that plane,
// and look again. False when it begins in the collider, passes it, or doesn't reach it.
bool Meet(const Collider& collider, Vec3 at, float radius, Vec3 direction, float most, RaycastHit& hit) {
  constexpr int32_t kSteps = 64;
  for (int32_t i = 0; i < kSteps && hit.distance <= most; ++i) {
    hit.point = collider.Nearest(at);
    const Vec3 away = at - hit.point;
    const float gap = away.Length() - radius;
    // Comes before the test for overlap, since rounding may carry the ball slightly past the
    // surface. The normal stays that of the round before: a ray has no distance left here to take
    // one from.
    if (i > 0 && gap < kContact) return true;
    const Vec3 normal = away * (1 / std::max(away.Length(), 1e-9f));
    const float approach = -Dot(normal, direction);
    // A ball that moves along the plane or away from it can't meet what lies behind; this also
    // keeps 0 out of the division.
    if (gap <= 0 || approach <= 0) return false;
    hit.normal = normal;
    // A ball of radius 0.5 that flies along x from {-5, 1.3, 0} to a box ending at x -1 and height
    // 1 gets to 3.521, then 3.598, and so on towards 3.6.
    hit.distance += gap / approach;
    at = at + direction * (gap / approach);
  }
  return false;
}
}  // namespace

bool VqPhysics::SphereCast(Vec3 origin, float radius, Vec3 direction, RaycastHit& hit, float maxDistance,
                           int32_t layerMask, Triggers triggers) {
  hit = {};
  // With unit length, distances come out in scene units whatever length the caller gave.
  direction = Normalized(direction);
  for (Collider* collider : Collider::All()) {
    const bool counts =
        layerMask >> collider->GetNode()->Layer & 1 && !(collider->IsTrigger && triggers == Triggers::Ignore);
    // Fresh for each collider, because Meet adds to its distance.
    RaycastHit found;
    if (!counts || !Meet(*collider, origin, radius, direction, maxDistance, found)) continue;
    if (hit.collider && hit.distance <= found.distance) continue;
    hit = found;
    hit.collider = collider;
  }
  return static_cast<bool>(hit.collider);
}

bool VqPhysics::SphereOrLineCast(Vec3 origin, float radius, Vec3 direction, RaycastHit& hit, float maxDistance,
                                 int32_t layerMask, Triggers triggers) {
  // The ray is longer by the radius, so it ends where the ball's front would. Its distance counts
  // from the centre.
  return SphereCast(origin, radius, direction, hit, maxDistance, layerMask, triggers) ||
         Raycast(origin, direction, hit, radius + maxDistance, layerMask, triggers);
}

bool VqPhysics::SphereOrLineCastForActor(Vec3 origin, float radius, Vec3 direction, float& dist, float maxDistance,
                                         int32_t layerMask) {
  constexpr float kMoveCheckHeight = 0.5f;
  origin.y = kMoveCheckHeight;
  direction.y = 0;
  // Stays 0 when nothing is found, too, so look at the return value first.
  dist = 0;
  RaycastHit hit;
  if (SphereCast(origin, radius, direction, hit, maxDistance, layerMask)) {
    dist = hit.distance;
    return true;
  }
  if (!Raycast(origin, direction, hit, radius + maxDistance, layerMask)) return false;
  dist = std::max(0.0f, hit.distance - radius);
  return true;
}

bool VqPhysics::Linecast(Vec3 start, Vec3 end, RaycastHit& hit, int32_t layerMask) {
  return Raycast(start, end - start, hit, (end - start).Length(), layerMask);
}
bool VqPhysics::LinecastCheck(Vec3 start, Vec3 end, int32_t layerMask) {
  RaycastHit ignored;
  return Linecast(start, end, ignored, layerMask);
}

bool VqPhysics::CastPositionOntoGround(Vec3 position, Vec3& hitPos, int32_t layerMask, float maxHeight) {
  RaycastHit hit;
  // By default the ray goes from 10001 down to -9999.
  const bool isThere = Raycast({position.x, maxHeight, position.z}, {0, -1, 0}, hit,
                               2 * std::min(maxHeight, MAX_SCENE_SIZE), layerMask);
  hitPos = hit.point;
  return isThere;
}
