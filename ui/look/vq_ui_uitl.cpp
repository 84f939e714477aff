#include "ui/look/vq_ui_uitl.h"

#include <algorithm>

namespace {
constexpr float kOutline = 2;

Text* TextOf(Handle<Node> node) { return node ? node->Get<Text>() : nullptr; }

// Which part of `top` is left at the bottom.
uint8_t PartOf(uint8_t bottom, uint8_t top) {
  return static_cast<uint8_t>(std::min(255, bottom * 255 / std::max<int>(top, 1)));
}
}  // namespace

void VqUIUitl::SetGradientColor(Handle<Node> rectTran, Color colorTop, Color colorBottom) {
  Text* text = TextOf(rectTran);
  if (!text) return;
  text->Tint = colorTop;
  text->BottomColor = {PartOf(colorBottom.r, colorTop.r), PartOf(colorBottom.g, colorTop.g),
                       PartOf(colorBottom.b, colorTop.b), PartOf(colorBottom.a, colorTop.a)};
}

void VqUIUitl::SetBottom(Handle<Node> rectTran, Color color) {
  if (Text* text = TextOf(rectTran)) text->BottomColor = color;
}

void VqUIUitl::SetOutlineColor(Handle<Node> rectTran, Color effectColor) {
  Text* text = TextOf(rectTran);
  if (!text) return;
  text->OutlineColor = effectColor;
  if (text->OutlineWidth == 0) text->OutlineWidth = kOutline;
}

void VqUIUitl::DisableOutlineColor(Handle<Node> rectTran) {
  if (Text* text = TextOf(rectTran)) text->OutlineWidth = 0;
}

void VqUIUitl::SetQexOutlineColor(Handle<Node> rectTran, Color color) {
  Text* text = TextOf(rectTran);
  if (text && text->OutlineWidth > 0) text->OutlineColor = color;
}
