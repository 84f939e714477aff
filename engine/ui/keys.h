// The keyboard for everything but text fields: steering, shortcuts. Typed text goes to Input.
#pragma once

#include "engine/window/input_state.h"

struct Keys {
  static bool WasPressed(Key key);  // since the last frame
  // -1, 0 or 1, by the arrow keys, or A D and S W. 0 while the player writes into a field.
  static float Horizontal();
  static float Vertical();

  // The program calls it once a frame, tests whenever they like.
  static void Read(const InputState& input);
};
