// The game's boxes, drawn by code: a line around a body of one or two colours, a darker lip below, light along the
// upper edge, a soft shadow around it all.
#pragma once

#include "engine/pictures/margins.h"
#include "engine/pixels/bitmap.h"
#include "engine/scene/vectors.h"

// Lengths in units of the screen's design, strengths from 0 to 1. What is clear or 0 isn't there.
struct BoxStyle {
  static constexpr Color kNone{0, 0, 0, 0};

  Color Top = kNone;  // the body, over its whole height
  Color Bottom = kNone;
  float Radius = 18;  // of the body
  Color Line = kNone;
  float LineWidth = 0;
  Color Lip = kNone;
  float LipHeight = 0;
  // Between the line and the body, with a thin line of its own around the body.
  Color Frame = kNone;
  float FrameWidth = 0;
  Color FrameLine = kNone;
  float Light = 0;       // a crescent of white along the upper edge
  float InnerLine = 0;   // a thin white line inside the body
  float ShadeDepth = 0;  // the shade that the upper edge throws into a hollow
  float Shade = 0;
  float ShadowFade = 0;  // how far it reaches
  float ShadowDown = 0;
  float Shadow = 0;
  bool Open = false;  // goes on below: no lower edge
};

constexpr int kPixelsPerUnit = 2;  // so that boxes are sharp on fine screens too

// As small as can be stretched to every size, and only the left half: the right one is its mirror image.
struct BoxImage {
  Bitmap Pixels;
  Margins Edges;    // what keeps its size, inside the box
  Margins Outside;  // and around it
};

// Without the body when that has two colours: DrawBody makes its shape in white, to be coloured when it is shown.
BoxImage DrawBox(const BoxStyle& style);
BoxImage DrawBody(const BoxStyle& style);
// How far that shape lies inside the box.
Margins BodyInset(const BoxStyle& style);
