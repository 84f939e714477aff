// Keys that edit a text, such as Backspace, are control characters in InputState::Typed: so they keep their place
// among the letters.
#pragma once

#include "engine/window/input_state.h"

namespace typed {
constexpr char kHome = 1, kLeft = 2, kCopy = 3, kDelete = 4, kEnd = 5, kRight = 6, kBackspace = 8, kTab = 9,
               kEnter = 13, kDown = 14, kUp = 16, kEscape = 27;

// The character for the key; 0 for keys that don't edit.
char Of(Key key);
// Whether the character stands for a key. A line break is a letter.
constexpr bool IsKey(char32_t code) { return code < 32 && code != '\n'; }
}  // namespace typed
