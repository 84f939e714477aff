// Finds what stands in the way of rays, moving balls and lines: the colliders of the scene. This is for what
// players see; the battle has a search of its own.
//
//   RaycastHit hit;
//   if (VqPhysics::Linecast(eye, hero, hit, 1 << kWalls)) ...
#pragma once

#include "core/physics/collider.h"

struct RaycastHit {
  Vec3 point;
  Vec3 normal;  // points away from the collider
  float distance = 0;
  Handle<Collider> collider;
};

enum class QueryTriggerInteraction : uint8_t { UseGlobal, Ignore, Collide };  // UseGlobal: triggers are met, too

// `layerMask` has a bit for each layer. A collider in which the ray or the ball begins isn't hit.
struct VqPhysics {
  using Triggers = QueryTriggerInteraction;
  static constexpr float MAX_SCENE_SIZE = 10000;

  static bool Raycast(Vec3 origin, Vec3 direction, RaycastHit& hit, float maxDistance, int32_t layerMask,
                      Triggers triggers = Triggers::UseGlobal) {
    return SphereCast(origin, 0, direction, hit, maxDistance, layerMask, triggers);
  }
  static bool SphereCast(Vec3 origin, float radius, Vec3 direction, RaycastHit& hit, float maxDistance,
                         int32_t layerMask, Triggers triggers = Triggers::UseGlobal);
  // Like a ball that is cast, but also finds a collider that the ball touches already.
  static bool SphereOrLineCast(Vec3 origin, float radius, Vec3 direction, RaycastHit& hit, float maxDistance,
                               int32_t layerMask, Triggers triggers = Triggers::UseGlobal);
  // Sets `dist` to how far an actor of this radius can walk. Heights don't matter.
  static bool SphereOrLineCastForActor(Vec3 origin, float radius, Vec3 direction, float& dist, float maxDistance,
                                       int32_t layerMask);
  static bool Linecast(Vec3 start, Vec3 end, RaycastHit& hit, int32_t layerMask);
  static bool LinecastCheck(Vec3 start, Vec3 end, int32_t layerMask);
  // Finds the highest ground at the x and z of `position` that lies below `maxHeight`.
  static bool CastPositionOntoGround(Vec3 position, Vec3& hitPos, int32_t layerMask,
                                     float maxHeight = MAX_SCENE_SIZE + 1);
};
