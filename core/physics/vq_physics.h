// Where something stands in the way: rays, moving balls and lines against the colliders of the scene. Only what is
// seen asks this; the battle has its own search.
//
//   RaycastHit hit;
//   if (VqPhysics::Linecast(eye, hero, hit, 1 << kWalls)) ...
#pragma once

#include "core/physics/collider.h"

struct RaycastHit {
  Vec3 point;
  Vec3 normal;  // away from the collider
  float distance = 0;
  Handle<Collider> collider;
};

enum class QueryTriggerInteraction : uint8_t { UseGlobal, Ignore, Collide };  // by itself a query meets triggers

// `layerMask` has one bit for each layer. A collider in which the ray or ball begins is not hit.
struct VqPhysics {
  using Triggers = QueryTriggerInteraction;
  static constexpr float MAX_SCENE_SIZE = 10000;

  static bool Raycast(Vec3 origin, Vec3 direction, RaycastHit& hit, float maxDistance, int32_t layerMask,
                      Triggers triggers = Triggers::UseGlobal) {
    return SphereCast(origin, 0, direction, hit, maxDistance, layerMask, triggers);
  }
  static bool SphereCast(Vec3 origin, float radius, Vec3 direction, RaycastHit& hit, float maxDistance,
                         int32_t layerMask, Triggers triggers = Triggers::UseGlobal);
  // Finds also what the ball touches already.
  static bool SphereOrLineCast(Vec3 origin, float radius, Vec3 direction, RaycastHit& hit, float maxDistance,
                               int32_t layerMask, Triggers triggers = Triggers::UseGlobal);
  // How far somebody of that radius can walk; heights play no part.
  static bool SphereOrLineCastForActor(Vec3 origin, float radius, Vec3 direction, float& dist, float maxDistance,
                                       int32_t layerMask);
  static bool Linecast(Vec3 start, Vec3 end, RaycastHit& hit, int32_t layerMask);
  static bool LinecastCheck(Vec3 start, Vec3 end, int32_t layerMask);
  // The highest place at that x and z, if it lies below `maxHeight`.
  static bool CastPositionOntoGround(Vec3 position, Vec3& hitPos, int32_t layerMask,
                                     float maxHeight = MAX_SCENE_SIZE + 1);
};
