// Marks in the texts of fields. They take no room in their line.
#pragma once

#include "engine/text/shape.h"

// Where the player writes. Only the first is seen.
constexpr char32_t kCaret = 0xFDD0;
constexpr char32_t kHiddenCaret = 0xFDD1;
// Behind a letter: there is a line below it.
constexpr char32_t kLineBelow = 0x0332;

inline bool IsCaret(char32_t code) { return code == kCaret || code == kHiddenCaret; }
inline bool IsFieldMark(char32_t code) { return IsCaret(code) || code == kLineBelow; }

// As high as its line and without a width, seen as the letters are; empty when there is no caret.
Area CaretBox(const TextShape& shape);
