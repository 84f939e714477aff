/*
 * Writes corner gradients and outlines into the text or graphic of a node, and does nothing where
 * that is missing. The outline methods share a state kept in the sign of the width: positive is
 * on, negative is switched off with its thickness remembered, and zero is no outline.
 */
#include "ui/look/vq_ui_uitl.h"

#include <cmath>

namespace {
constexpr float kOutline = 2;

Text* TextOf(Handle<Node> node) { return node ? node->Get<Text>() : nullptr; }
Graphic* GraphicOf(Handle<Node> node) { return node ? node->Get<Graphic>() : nullptr; }

Tints Corners(Color topLeft, Color topRight, Color bottomLeft, Color bottomRight) {
  Tints tints;
  tints.TopLeft = topLeft;
  tints.TopRight = topRight;
  tints.BottomLeft = bottomLeft;
  tints.BottomRight = bottomRight;
  return tints;
}
}  // namespace

void VqUIUitl::SetGradientColor(Handle<Node> rectTran, Color colorTop, Color colorBottom, Color colorLeft,
                                Color colorRight, bool splitTextGradient, float gradientOffsetVertical,
                                float gradientOffsetHorizontal) {
  Graphic* graphic = GraphicOf(rectTran);
  if (!graphic) return;
  const Tints down = Tints::TopToBottom(colorTop, colorBottom);
  const Tints across = Corners(colorLeft, colorRight, colorLeft, colorRight);
  // y is 1 at the top and 0 at the bottom. With a vertical offset of 0.25 the lower corners are
  // read at 0.25 instead of 0, which mixes in some of the top colour.
  const auto at = [&](float x, float y) {
    return down.At({0, y + gradientOffsetVertical}) * across.At({x + gradientOffsetHorizontal, 0});
  };
  graphic->Gradient = Corners(at(0, 1), at(1, 1), at(0, 0), at(1, 0));
  if (Text* text = TextOf(rectTran)) text->GradientPerLetter = splitTextGradient;
}

void VqUIUitl::SetVantylGradientColor(Handle<Text> tmp, Color topLeft, Color topRight, Color bottomLeft,
                                      Color bottomRight) {
  if (!tmp) return;
  tmp->Gradient = Corners(topLeft, topRight, bottomLeft, bottomRight);
  tmp->GradientPerLetter = true;
}

void VqUIUitl::DisableGradientColor(Handle<Node> rectTran) {
  if (Graphic* graphic = GraphicOf(rectTran)) graphic->Gradient.reset();
}

void VqUIUitl::SetOutlineColor(Handle<Node> rectTran, Color effectColor) {
  Text* text = TextOf(rectTran);
  if (!text) return;
  text->OutlineColor = effectColor;
  // A width of 0 becomes 2, -3 becomes 3, and 3 stays, so an outline that was switched off returns
  // with its old thickness.
  text->OutlineWidth = text->OutlineWidth == 0 ? kOutline : std::abs(text->OutlineWidth);
}

void VqUIUitl::DisableOutlineColor(Handle<Node> rectTran) {
  if (Text* text = TextOf(rectTran)) text->OutlineWidth = -std::abs(text->OutlineWidth);
}

void VqUIUitl::SetQexOutlineColor(Handle<Node> rectTran, Color color) {
  Text* text = TextOf(rectTran);
  // A negative width passes as well, and SetOutlineColor then switches that outline on again.
  if (text && text->OutlineWidth != 0) SetOutlineColor(rectTran, color);
}
