// How much of the hero's movement walls allow.
#pragma once

#include "engine/scene/vectors.h"

struct InputMoveCtrlAgent {
  // False when the hero runs straight into a wall. Else the part of his speed that is left as he slides along it.
  static bool CheckColliderWall(Vec3 heroPos, Vec2 prefDir, int32_t wallLayers, float& colliderSpeedScale);
};
