// The house's colours by what they say, each for paper and for outlined letters on dark ground; and the one place
// that reads the colours of tables and servers.
//
//   Colored(isEnough ? House::Enough : House::Missing, owned)        a mark in a text on paper
//   Colored(House::Missing.On(*m_textCost), price)                   on whatever ground the text has
//   m_textName->Tint = Readable(*m_textName, wanted, House::Quiet);  a caller's colour, if it can be read there
//   m_imgBg->Tint = ReadColor(row->Color);                           "c22a3c" or "#c22a3c"
#pragma once

#include "engine/text/colored.h"

class Text;

struct HouseColor {
  Color Paper;
  Color Dark;
  constexpr operator Color() const { return Paper; }
  Color On(Color ground) const;
  Color On(const Text& text) const;
};

namespace House {
inline constexpr HouseColor Enough{"24661f"_rgb, "9ed35f"_rgb};   // there is enough, a value grows
inline constexpr HouseColor Missing{"c22a3c"_rgb, "ff8a80"_rgb};  // something is missing, a value shrinks
inline constexpr HouseColor Done{"6f5f7c"_rgb, "c1b8cc"_rgb};     // it is over, or doesn't count yet
inline constexpr HouseColor Quiet{"6b5578"_rgb, "d9cbf5"_rgb};    // second lines
inline constexpr HouseColor Ink{"3a2a4d"_rgb, "ffffff"_rgb};      // all other letters
}  // namespace House

// Given to a widget as a colour: the caller wants none of its own, and the widget takes its usual one.
inline constexpr Color kNoColor{0, 0, 0, 0};

// The wanted colour. Where it can't be read, or is kNoColor, the house's colour for the same meaning.
Color Readable(const Text& text, Color wanted, const HouseColor& meaning);

// `otherwise` for an empty text. What is no colour is told in the log; wrong digits count as F.
Color ReadColor(std::string_view text, Color otherwise = {0, 0, 0, 255});
