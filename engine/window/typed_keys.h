// Keys that edit a text stand in InputState::Typed among its letters, as control characters: so they keep their
// order.
#pragma once

#include "engine/window/input_state.h"

namespace typed {
constexpr char kHome = 1, kLeft = 2, kCopy = 3, kDelete = 4, kEnd = 5, kRight = 6, kBackspace = 8, kTab = 9,
               kEnter = 13, kDown = 14, kUp = 16, kEscape = 27;

// 0 for keys that only steer.
char Of(Key key);
// A line break is a letter.
constexpr bool IsKey(char32_t code) { return code < 32 && code != '\n'; }
}  // namespace typed
