#include "ui/look/vq_ui_uitl.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float kOutline = 2;

Text* TextOf(Handle<Node> node) { return node ? node->Get<Text>() : nullptr; }
Graphic* GraphicOf(Handle<Node> node) { return node ? node->Get<Graphic>() : nullptr; }

// Which part of `top` is left at the bottom.
uint8_t PartOf(uint8_t bottom, uint8_t top) {
  return static_cast<uint8_t>(std::min(255, bottom * 255 / std::max<int>(top, 1)));
}
}  // namespace

void VqUIUitl::SetGradientColor(Handle<Node> rectTran, Color colorTop, Color colorBottom) {
  Graphic* graphic = GraphicOf(rectTran);
  if (!graphic) return;
  graphic->Tint = colorTop;
  graphic->BottomColor = {PartOf(colorBottom.r, colorTop.r), PartOf(colorBottom.g, colorTop.g),
                          PartOf(colorBottom.b, colorTop.b), PartOf(colorBottom.a, colorTop.a)};
}

void VqUIUitl::DisableGradientColor(Handle<Node> rectTran) {
  if (Graphic* graphic = GraphicOf(rectTran)) graphic->BottomColor = {};
}

void VqUIUitl::SetOutlineColor(Handle<Node> rectTran, Color effectColor) {
  Text* text = TextOf(rectTran);
  if (!text) return;
  text->OutlineColor = effectColor;
  text->OutlineWidth = text->OutlineWidth == 0 ? kOutline : std::abs(text->OutlineWidth);
}

void VqUIUitl::DisableOutlineColor(Handle<Node> rectTran) {
  if (Text* text = TextOf(rectTran)) text->OutlineWidth = -std::abs(text->OutlineWidth);
}

void VqUIUitl::SetQexOutlineColor(Handle<Node> rectTran, Color color) {
  Text* text = TextOf(rectTran);
  if (text && text->OutlineWidth != 0) SetOutlineColor(rectTran, color);
}
