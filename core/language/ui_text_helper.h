// Breaks long descriptions into lines by the estimated width of their characters, so that numbers stay whole and a
// comma stays with the character before it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct UITextHelper {
  // Lines are about `preferredWidth` wide; numbers and commas may reach to `limitWidth`. Areas whose language has
  // blanks between words get the text as it is.
  static std::string GetFormatText(std::string_view text, int32_t fontSize, int32_t preferredWidth,
                                   int32_t limitWidth);
  static int32_t GetCharTextWidth(int32_t fontSize, char32_t c);
};
