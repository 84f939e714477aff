// The keyboard for whoever isn't a text field: steering, shortcuts. Typed text goes to Input.
#pragma once

#include "engine/window/input_state.h"

struct Keys {
  static bool WasPressed(Key key);  // since the last frame
  // -1, 0 or 1: arrow keys, or A D and S W. 0 while the player writes.
  static float Horizontal();
  static float Vertical();

  // Once a frame. Tests do it by hand.
  static void Read(const InputState& input);
};
