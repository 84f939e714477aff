#include "engine/ui/screen.h"

#include <algorithm>

#include "engine/platform/platform.h"

namespace {
Vec2 size{750, 1334};
}

void Screen::SetSize(Vec2 pixels) { size = {std::max(pixels.x, 1.0f), std::max(pixels.y, 1.0f)}; }

Vec2 Screen::Size() { return size; }

Area Screen::SafeArea() {
  ScreenInsets insets = Platform::Get().SafeInsets();
  return {{insets.Left, insets.Bottom}, size - Vec2{insets.Right, insets.Top}};
}
