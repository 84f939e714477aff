// What players do with their fingers, mouse and keys, as plain data. A window fills it once a frame; tests fill it
// by hand.
#pragma once

#include <bitset>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/vectors.h"

enum class Key : uint8_t {
  Escape,
  Enter,
  Space,
  Tab,
  Backspace,
  Delete,
  Home,
  End,
  Left,
  Right,
  Up,
  Down,
  F1,
  F2,
  F5,
  A,
  D,
  S,
  W,
  C,
  V,
  X,
  K,
  Count
};

// While its first button is down, the mouse is a finger with this id.
constexpr int64_t kMouseFinger = -1;

struct Touch {
  enum class Phase : uint8_t { Began, Moved, Ended, Cancelled };
  int64_t Finger = kMouseFinger;
  Phase What = Phase::Began;
  Vec2 At;  // in pixels from the bottom left corner
};

struct InputState {
  std::vector<Touch> Touches;  // in order; a quick tap begins and ends in the same frame
  Vec2 Pointer;                // where the mouse or the last finger is
  Vec2 Wheel;

  std::bitset<size_t(Key::Count)> Held;
  std::bitset<size_t(Key::Count)> Pressed;   // since the last frame; a key that is held counts once
  std::bitset<size_t(Key::Count)> Released;  // since the last frame
  bool Control = false;
  std::string Typed;  // valid UTF-8, mixed with keys that edit (typed_keys.h)

  Vec2 ScreenSize;  // in pixels
  bool Focused = true;
  bool Paused = false;  // the program is in the background, or minimised
  bool Quit = false;

  bool IsHeld(Key key) const { return Held[size_t(key)]; }
  bool WasPressed(Key key) const { return Pressed[size_t(key)]; }
  // -1, 0 or 1, by the arrow keys, or A D and S W.
  float Horizontal() const;
  float Vertical() const;

  // Forgets what has happened in the last frame, and keeps what is held.
  void NextFrame();
};
