// The size of the screen or window that the player sees, in pixels. Positions count from its bottom left corner.
#pragma once

#include "engine/pixels/area.h"

class Screen {
 public:
  // 750 x 1334, the size of the design, until the window says otherwise.
  static void SetSize(Vec2 pixels);
  static Vec2 Size();
  // How many pixels a unit of the design has. The screen shows the whole design, and maybe more.
  static float Scale();
  // The part of the screen that the device's frame, corners and cut-outs leave free.
  static Area SafeArea();
};
