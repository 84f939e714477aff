// How a drawable's colours are changed on their way to the screen: the values of the one shader.
#pragma once

#include <string_view>

#include "engine/pixels/area.h"

struct Picture;

struct Look {
  Color Tint{};
  float Gray = 0;       // 0 to 1
  bool Circle = false;  // only the ellipse inside the drawable is seen
  Color Outline{0, 0, 0, 255};
  float OutlineWidth = 0;  // in the drawable's own units; up to an eighth of a letter's size
  Color Highlight{};
  float HighlightAmount = 0;  // 0 to 1: how far colours turn to Highlight
  // The part of the drawable, in its own units, that isn't drawn. Empty: no hole.
  Area Hole{};
  bool HoleIsRound = false;
  // In place of a hole: stretched over the drawable. Where it is clear, no picture or colour is drawn.
  const Picture* Mask = nullptr;
  // A clip for code that sets one by hand, in units of the list. Masks use DrawState::Clip.
  bool Clipped = false;
  Area Clip{};

  friend bool operator==(const Look&, const Look&) = default;
};

struct LookValue {
  float x = 0;
  float y = 0;
  float z = 0;
  float w = 0;
};

// `name` is what game code calls a value, such as "_GrayPhase" (0 to 1) or "_OutlineColor" (red, green, blue,
// alpha from 0 to 1). A switch such as "GRAY_ON" is on above 0. False, and nothing changed, for an unknown name.
bool SetLookValue(Look& look, std::string_view name, LookValue value);
