// Breaks long descriptions into lines, by the estimated width of their characters. Numbers stay whole, and a comma
// stays with the character before it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct UITextHelper {
  // Lines are about `preferredWidth` wide; numbers and commas may reach as far as `limitWidth`. The text stays as
  // it is in areas whose language has blanks between words.
  static std::string GetFormatText(std::string_view text, int32_t fontSize, int32_t preferredWidth,
                                   int32_t limitWidth);
  static int32_t GetCharTextWidth(int32_t fontSize, char32_t c);
};
