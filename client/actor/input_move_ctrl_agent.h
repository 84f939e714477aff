// What a wall leaves of a step that the player wants.
#pragma once

#include "engine/scene/vectors.h"

struct InputMoveCtrlAgent {
  // False: straight into it. Else the part of the speed that is left while the hero slides along it.
  static bool CheckColliderWall(Vec3 heroPos, Vec2 prefDir, int32_t wallLayers, float& colliderSpeedScale);
};
