#include "engine/ui/screen.h"

#include <algorithm>

#include "engine/platform/platform.h"

namespace {
constexpr Vec2 kDesign{750, 1334};
Vec2 size = kDesign;
}  // namespace

void Screen::SetSize(Vec2 pixels) { size = {std::max(pixels.x, 1.0f), std::max(pixels.y, 1.0f)}; }

Vec2 Screen::Size() { return size; }
float Screen::Scale() { return std::min(size.x / kDesign.x, size.y / kDesign.y); }

Area Screen::SafeArea() {
  ScreenInsets insets = Platform::Get().SafeInsets();
  return {{insets.Left, insets.Bottom}, size - Vec2{insets.Right, insets.Top}};
}
