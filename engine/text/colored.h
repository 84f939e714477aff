// Colours in code and in texts. One in code is checked when it is compiled; marks are written by nobody else:
//
//   m_imgBg->Tint = "6d3c15"_rgb;
//   m_textCount->SetText(Colored(House::Missing, owned));       // ui/style/house.h has the usual ones
//   G::R(21001120, ColorCode(House::Missing), owned, needed);   // for texts of the table that hold the mark
#pragma once

#include "base/format.h"
#include "engine/scene/vectors.h"

// "6d3c15"_rgb: six digits, or eight with the alpha.
consteval Color operator""_rgb(const char* text, size_t length) {
  uint8_t parts[4] = {0, 0, 0, 255};
  if (length != 6 && length != 8) throw "a colour has six digits, or eight";
  for (size_t i = 0; i < length; ++i) {
    const char c = text[i];
    const int digit = c >= '0' && c <= '9'   ? c - '0'
                      : c >= 'a' && c <= 'f' ? c - 'a' + 10
                      : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                             : -1;
    if (digit < 0) throw "that is no hexadecimal digit";
    parts[i / 2] = static_cast<uint8_t>(i % 2 == 0 ? digit * 16 : parts[i / 2] + digit);
  }
  return {parts[0], parts[1], parts[2], parts[3]};
}

// The colour as the digits "c22a3c": texts may use it with or without a # before it.
inline std::string ColorCode(Color color) {
  constexpr char kDigits[] = "0123456789abcdef";
  std::string code;
  for (uint8_t part : {color.r, color.g, color.b, color.a}) code += {kDigits[part / 16], kDigits[part % 16]};
  if (color.a == 255) code.resize(6);
  return code;
}

template <class T>
std::string Colored(Color color, const T& value) {
  return Format("<color=#{0}>{1}</color>", ColorCode(color), value);
}
