#include "ui/look/vq_ui_uitl.h"

#include <cmath>

namespace {
constexpr float kOutline = 2;

Text* TextOf(Handle<Node> node) { return node ? node->Get<Text>() : nullptr; }
Graphic* GraphicOf(Handle<Node> node) { return node ? node->Get<Graphic>() : nullptr; }
}  // namespace

void VqUIUitl::SetGradientColor(Handle<Node> rectTran, Color colorTop, Color colorBottom) {
  if (Graphic* graphic = GraphicOf(rectTran)) graphic->Gradient = {colorTop, colorBottom};
}

void VqUIUitl::DisableGradientColor(Handle<Node> rectTran) {
  if (Graphic* graphic = GraphicOf(rectTran)) graphic->Gradient.reset();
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
