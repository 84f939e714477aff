// The size of what the player sees, in pixels. Positions on it count from the bottom left corner.
#pragma once

#include "engine/pixels/area.h"

class Screen {
 public:
  // 750 x 1334, the design's own size, until the window says otherwise.
  static void SetSize(Vec2 pixels);
  static Vec2 Size();
  // Pixels for each unit of the design, all of which is seen.
  static float Scale();
  // Without what the device's frame, corners and cut-outs take.
  static Area SafeArea();
};
