// The game's boxes, drawn by code: a line around a body of one or two colours, a darker lip below, light along the
// upper edge, a soft shadow around it all.
#pragma once

#include "engine/pictures/margins.h"
#include "engine/pixels/bitmap.h"
#include "engine/scene/vectors.h"

// Lengths in units of the screen's design, strengths from 0 to 1. A part that is clear or 0 isn't drawn.
struct BoxStyle {
  static constexpr Color kNone{0, 0, 0, 0};

  Color Top = kNone;  // the body, from top to bottom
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
  float ShadowFade = 0;  // how far the shadow around the box reaches
  float ShadowDown = 0;
  float Shadow = 0;
  bool Open = false;  // the box goes on below, and has no lower edge
};

constexpr int kPixelsPerUnit = 2;  // makes boxes sharp on fine screens, too

// A box as small as it can be and still be stretched to any size. Only the left half: the right one mirrors it.
struct BoxImage {
  Bitmap Pixels;
  Margins Edges;    // what isn't stretched, inside the box
  Margins Outside;  // what lies around the box, such as its shadow
};

// Draws the box, but no body of two colours: DrawBody makes that in white, and it is coloured when it is shown.
BoxImage DrawBox(const BoxStyle& style);
BoxImage DrawBody(const BoxStyle& style);
// How far the shape of DrawBody lies inside the box.
Margins BodyInset(const BoxStyle& style);
