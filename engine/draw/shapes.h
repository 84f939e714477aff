// Adds pictures, texts and simple shapes to a draw list, in the space of the drawable that DrawList::Begin opened.
#pragma once

#include "engine/draw/draw_list.h"
#include "engine/pictures/picture.h"
#include "engine/text/shape.h"

// The tint of a drawable: one colour, or one for each corner.
struct Tints {
  Color BottomLeft, TopLeft, TopRight, BottomRight;

  Tints() = default;
  Tints(Color all) : BottomLeft(all), TopLeft(all), TopRight(all), BottomRight(all) {}
  static Tints TopToBottom(Color top, Color bottom);
  bool IsOne() const { return BottomLeft == TopRight && BottomLeft == TopLeft && BottomLeft == BottomRight; }
  // `part` is a place in the drawable: 0,0 is the bottom left corner.
  Color At(Vec2 part) const { return IsOne() ? BottomLeft : Between(part); }

 private:
  Color Between(Vec2 part) const;
};

Color operator*(Color a, Color b);
Tints operator*(const Tints& a, const Tints& b);

struct PictureStyle {
  // Clockwise works only for pictures without edges that keep their width.
  enum class Fill { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise };

  Tints Tint{};
  Fill How = Fill::Whole;
  float Amount = 1;  // 0 to 1: how much of the picture `How` leaves
};

void DrawPicture(DrawList& list, const Picture& picture, const Area& area, const PictureStyle& style = {});
void DrawColor(DrawList& list, const Area& area, const Tints& tint);
// Draws the ellipse that fills the area. `hollow` is the part of its radius that stays empty.
void DrawRing(DrawList& list, const Area& area, float hollow, Color color);
inline void DrawDisc(DrawList& list, const Area& area, Color color) { DrawRing(list, area, 0, color); }

struct LineEnd {
  Vec2 At;
  float Width;
  Color Tint;
};
// A line with soft edges. With `isPart` its ends are sharp, because a longer line goes on there.
void DrawLine(DrawList& list, const LineEnd& from, const LineEnd& to, bool isPart = false);
inline void DrawLine(DrawList& list, Vec2 from, Vec2 to, float width, Color color) {
  DrawLine(list, {from, width, color}, {to, width, color});
}

enum class TextPlace { Top, Middle, Bottom };

// How a text is painted. Its outline comes from the look of the drawable.
struct TextPaint {
  Color Tint{};
  Tints Gradient{};  // multiplies the letters' colours
  bool GradientPerLetter = false;
  TextPlace Place = TextPlace::Middle;
  Color Shadow{0, 0, 0, 0};
  Vec2 ShadowOffset{0, -2};
};

// `text` must have been shaped for the width of the area.
void DrawText(DrawList& list, const TextShape& text, const Area& area, const TextPaint& paint = {});
