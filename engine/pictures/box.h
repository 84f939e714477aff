// The game's boxes, drawn by code: a line of ink around a coloured body, a darker lip below and a shine on top.
#pragma once

#include "engine/pictures/picture.h"
#include "engine/pixels/bitmap.h"

struct BoxStyle {
  Color Body;
  Color Lip;  // below the body; clear: the body's colour, darker
  Color Ink = Color::Hex(0x3A2A4D);
  float Radius = 18;  // lengths in units of the screen's design
  float Line = 3;
  float LipHeight = 5;
  float Shine = 4;      // its height; 0: none
  float Gloss = 0.45f;  // how strong it is
  float Rim = 0;        // above 0: a frame, so wide inside its line, around nothing
};

constexpr int kPixelsPerUnit = 2;  // so that boxes are sharp on fine screens too

// As small as can be stretched to every size; `edges` tells between which margins.
Bitmap DrawBox(const BoxStyle& style, Margins& edges);
