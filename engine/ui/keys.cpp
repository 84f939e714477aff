/*
 * Keeps the latest frame's keys for all who ask; while a field is edited, steering gives 0 but
 * WasPressed still answers.
 */
#include "engine/ui/keys.h"

#include "engine/ui/input.h"

namespace {
InputState keys;  // only Held and Pressed are used
}

void Keys::Read(const InputState& input) {
  keys.Held = input.Held;
  keys.Pressed = input.Pressed;
}

bool Keys::WasPressed(Key key) { return keys.WasPressed(key); }
float Keys::Horizontal() { return Input::Edited() ? 0 : keys.Horizontal(); }
float Keys::Vertical() { return Input::Edited() ? 0 : keys.Vertical(); }
