// Changes the colours of texts and pictures, whatever node they stand on. A missing node or one without them is
// fine.
#pragma once

#include "engine/ui/text.h"

struct VqUIUitl {
  // From the upper to the lower edge of the letters or the picture, in place of their colour; what is at the left
  // and at the right colours that once more. Offsets, as parts of the size, bring more of the top and the right.
  static void SetGradientColor(Handle<Node> rectTran, Color colorTop, Color colorBottom, Color colorLeft = {},
                               Color colorRight = {}, bool splitTextGradient = false,
                               float gradientOffsetVertical = 0, float gradientOffsetHorizontal = 0);
  static void DisableGradientColor(Handle<Node> rectTran);
  // Of each letter.
  static void SetVantylGradientColor(Handle<Text> tmp, Color topLeft, Color topRight, Color bottomLeft,
                                     Color bottomRight);

  // Adds an outline to a text that has none.
  static void SetOutlineColor(Handle<Node> rectTran, Color effectColor);
  static void DisableOutlineColor(Handle<Node> rectTran);
  // Only of a text that has one, also if it is switched off.
  static void SetQexOutlineColor(Handle<Node> rectTran, Color color);
};
