// Changes the colours of texts and pictures, whatever node they stand on. A missing node or one without them is
// fine.
#pragma once

#include "engine/ui/text.h"

struct VqUIUitl {
  // From the upper to the lower edge of the letters or the picture, in place of their colour.
  static void SetGradientColor(Handle<Node> rectTran, Color colorTop, Color colorBottom);
  static void DisableGradientColor(Handle<Node> rectTran);

  // Adds an outline to a text that has none.
  static void SetOutlineColor(Handle<Node> rectTran, Color effectColor);
  static void DisableOutlineColor(Handle<Node> rectTran);
  // Only of a text that has one, also if it is switched off.
  static void SetQexOutlineColor(Handle<Node> rectTran, Color color);
};
