/*
 * Works out the two axes from the held keys, and clears the lists and bits of the last frame.
 */
#include "engine/window/input_state.h"

float InputState::Horizontal() const {
  int right = IsHeld(Key::Right) || IsHeld(Key::D);
  int left = IsHeld(Key::Left) || IsHeld(Key::A);
  return static_cast<float>(right - left);
}

float InputState::Vertical() const {
  // Up with W still gives 1, since || joins them; Up with S gives 0.
  int up = IsHeld(Key::Up) || IsHeld(Key::W);
  int down = IsHeld(Key::Down) || IsHeld(Key::S);
  return static_cast<float>(up - down);
}

void InputState::NextFrame() {
  Touches.clear();
  Wheel = {};
  Pressed.reset();
  Released.reset();
  Typed.clear();
}
