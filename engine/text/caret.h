// Marks for the caret and for underlined letters in the texts of input fields. They take no room in their line.
#pragma once

#include "engine/text/shape.h"

// Both stand where the player writes. Only the first one is drawn.
constexpr char32_t kCaret = 0xFDD0;
constexpr char32_t kHiddenCaret = 0xFDD1;
// Stands behind a letter that is underlined.
constexpr char32_t kLineBelow = 0x0332;

inline bool IsCaret(char32_t code) { return code == kCaret || code == kHiddenCaret; }
inline bool IsFieldMark(char32_t code) { return IsCaret(code) || code == kLineBelow; }

// Where the caret is: as high as its line and without a width. Empty when the text has none.
Area CaretBox(const TextShape& shape);
