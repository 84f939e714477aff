#include "ui/window/place_beside.h"

#include <algorithm>

#include "engine/ui/arrange.h"
#include "engine/ui/camera.h"

void PlaceBeside(Node& window, Node& box, const Node& tapped) {
  constexpr float kGap = 12;
  PlaceNow(window);
  const Vec2 size = box.Size();
  // The window may still be growing as it pops up. Its parent isn't, so the place is measured there.
  const Vec2 at = ScreenToLocal(window.Parent() ? *window.Parent() : window, MiddleOnScreen(tapped));
  Vec2 room = (window.Size() - size) * 0.5f - Vec2{kGap, kGap};
  room = {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
  const float below = at.y - tapped.Size().y / 2 - size.y / 2 - kGap;
  box.GetRect()->Anchored = {std::clamp(at.x, -room.x, room.x), std::clamp(below, -room.y, room.y)};
}
