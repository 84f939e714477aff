// Turns a text into lines of placed letters. Measuring, drawing, taps on links and best fit all use the result.
//
// Tags in a text: <color=#ff8000>, <color=red>, <size=30>, <b>, each closed by </color> and so on, and they nest;
// <a href=value>link</a>; <img=gold> is a picture as high as the line, within <size=30> as high as that. What is
// no such tag, or is never closed by a ">", stays in the text.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/pixels/area.h"

enum class TextAlign { Left, Center, Right };

struct TextStyle {
  float Size = 24;
  float SmallestSize = 0;  // above 0: the text gets the largest size from here to Size that fits its box
  float LineSpacing = 1;
  float LetterSpacing = 0;  // in ems
  TextAlign Align = TextAlign::Left;
  bool Bold = true;
  bool Wrap = true;       // breaks lines at the width of the box
  bool CutLines = false;  // leaves out the lines below the box
  bool Tags = true;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// What tags say about a range of letters. The first mark of every text is that of letters without tags.
struct TextMark {
  bool Bold = false;
  bool Colored = false;
  Color Tint;
  float Size = 0;        // 0: the size of the style
  int32_t Link = -1;     // index in TextShape::Links; -1: none
  int32_t Picture = -1;  // index in TextShape::Pictures; -1: none. The letter stands for it
};

// A letter with its place, as seen from the top left corner of the box. y goes up, so texts lie below 0.
struct PlacedLetter {
  char32_t Code = 0;
  Vec2 Pen;  // where the letter begins on the base line
  float Size = 0;
  float Advance = 0;
  uint16_t Mark = 0;
  bool BreakBefore = false;  // a line may begin here
};

struct TextLine {
  int32_t First = 0;  // index in TextShape::Letters
  int32_t Count = 0;
  float Left = 0;
  float Top = 0;
  float Width = 0;  // without the blanks at its end
  float Height = 0;
};

struct TextLink {
  std::string Value;
  std::vector<Area> Boxes;  // one for each line over which the link goes
};

struct TextShape {
  std::vector<PlacedLetter> Letters;  // without the ends of lines
  std::vector<TextLine> Lines;
  std::vector<TextMark> Marks;
  std::vector<TextLink> Links;
  std::vector<std::string> Pictures;
  Vec2 Size;           // what the text needs
  float FontSize = 0;  // that of the style, or the one that best fit chose
  bool Bold = true;

  // The link at a point, or null.
  const TextLink* LinkAt(Vec2 point) const;
};

// The size of a picture among letters, in ems.
Vec2 SizeOfPicture(const TextMark& mark, const std::string& name);

// `box` limits the text: no limit along a side that is 0.
void Shape(std::string_view text, const TextStyle& style, Vec2 box, TextShape& result);
inline TextShape Shape(std::string_view text, const TextStyle& style = {}, Vec2 box = {}) {
  TextShape result;
  Shape(text, style, box, result);
  return result;
}

// Keeps the shape of a text until the text, its style or its box changes. Each text on the screen has one.
class ShapedText {
 public:
  const TextShape& Update(std::string_view text, const TextStyle& style, Vec2 box);
  // The shape that the last Update has made.
  const TextShape& Get() const { return m_shape; }

 private:
  std::string m_text;
  TextStyle m_style;
  Vec2 m_box;
  bool m_shaped = false;
  TextShape m_shape;
};

// Reads RRGGBB or RRGGBBAA, with or without a #, or a name such as "red". False, and `color` unchanged, for
// anything else.
bool ParseColor(std::string_view text, Color& color);
