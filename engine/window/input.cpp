/*
 * Turns held keys into two axes, and empties what belongs to a single frame.
 */
#include "engine/window/input.h"

float Input::Horizontal() const {
  // Either key counts once, and opposite keys cancel out: Right with A gives 1 - 1 = 0.
  int right = IsHeld(Key::Right) || IsHeld(Key::D);
  int left = IsHeld(Key::Left) || IsHeld(Key::A);
  return static_cast<float>(right - left);
}

float Input::Vertical() const {
  int up = IsHeld(Key::Up) || IsHeld(Key::W);
  int down = IsHeld(Key::Down) || IsHeld(Key::S);
  return static_cast<float>(up - down);
}

void Input::NextFrame() {
  Touches.clear();
  Wheel = {};
  Pressed.reset();
  Released.reset();
  Typed.clear();
}
