/*
 * Casts a short ray from the hero in the wanted direction and derives from the wall's normal how
 * much speed is left.
 */
#include "client/actor/input_move_ctrl_agent.h"

#include "core/physics/vq_physics.h"

bool InputMoveCtrlAgent::CheckColliderWall(Vec3 heroPos, Vec2 prefDir, int32_t wallLayers,
                                           float& colliderSpeedScale) {
  constexpr float kLookAhead = 0.2f, kStandsStill = 0.03f;
  const Vec3 direction = Normalized({prefDir.x, 0, prefDir.y});
  colliderSpeedScale = 1;
  RaycastHit wall;
  if (!VqPhysics::Raycast(heroPos, direction, wall, kLookAhead, wallLayers)) return true;
  // The normal turned by 90 degrees runs along the wall; its sign doesn't matter, as abs follows.
  // Walking at 45 degrees to the wall leaves 0.707.
  const Vec3 along = Normalized({wall.normal.z, 0, -wall.normal.x});
  const float slides = std::abs(Dot(direction, along));
  if (slides <= kStandsStill) return false;
  colliderSpeedScale = slides;
  return true;
}
