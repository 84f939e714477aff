#include "engine/ui/sprite.h"

#include <algorithm>

#include "engine/frame/clock.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"

namespace {
constexpr float kPictureUnits = 100;  // so many units of a picture are one unit of the world
constexpr float kTrailStep = 0.05f;   // of the world, between two points of a trail

DrawList& Begin(const Spot& spot, const Drawable& drawable) {
  return Stage::Begin(spot, drawable.Colors, drawable.SortingLayer, drawable.SortingOrder);
}
DrawList& BeginOnScreen(const Spot& spot, const Drawable& drawable) {
  return Stage::BeginOnScreen(spot, drawable.Colors, drawable.SortingLayer, drawable.SortingOrder);
}
}  // namespace

// Whether the picture lies beside the screen: then it isn't drawn, and large files aren't read.
static bool IsBesideScreen(const Spot& spot, const Area& area) {
  return spot.Bounds(area).Cut({{0, 0}, Screen::Size()}).Empty();
}

void Sprite::Draw(const Spot& spot) {
  if (Extent != Vec2() && IsBesideScreen(spot, {Extent * -0.5f, Extent * 0.5f})) return;
  const Picture* picture = Shows.Get();
  if (!picture) return;
  Spot seen = spot;
  if (FlipX) seen.World.x = seen.World.x * -1;
  if (FlipY) seen.World.y = seen.World.y * -1;
  Vec2 half = (Extent == Vec2() ? picture->Size * (1 / kPictureUnits) : Extent) * 0.5f;
  DrawList& list = Begin(seen, *this);
  Area area{half * -1, half};
  if (TakesTaps && spot.TakesTaps) Stage::AddTapArea(*this, area);
  DrawPicture(list, *picture, area, {.Tint = Shown(spot)});
}

void Line::Draw(const Spot& spot) { DrawThrough(spot, Points, IsInWorld); }

void Line::DrawThrough(const Spot& spot, std::span<const Vec3> points, bool isInWorld) const {
  if (points.size() < 2) return;
  DrawList& list = BeginOnScreen(spot, *this);
  const float width = Width * spot.World.x.Length() * spot.Seen->PixelsPerUnit;
  const auto seen = [&](Vec3 point) { return spot.Seen->ToScreen(isInWorld ? point : spot.World.Point(point)); };
  Vec2 from = seen(points[0]);
  for (const Vec3& point : points.subspan(1)) {
    const Vec2 to = seen(point);
    DrawLine(list, from, to, width, Shown(spot));
    from = to;
  }
}

void Line::Connect(const Node& effect, std::span<const Vec3> places) {
  // Beams are moved in each frame, so this visits the lines without making a list of them.
  effect.Visit([&](Node& node) {
    for (Component* component : node.Components()) {
      Line* line = dynamic_cast<Line*>(component);
      if (!line) continue;
      line->IsInWorld = true;
      line->Points.assign(places.begin(), places.end());
    }
    return true;
  });
}

void Trail::LateUpdate() {
  // It ends between the last point that is gone and the first one that isn't.
  while (m_points.size() > 1 && m_points[1].Time + Seconds < Clock::Time()) m_points.erase(m_points.begin());
  Vec3 now = GetNode()->WorldPosition();
  if (m_points.empty() || (now - m_points.back().At).Length() >= kTrailStep)
    m_points.push_back({now, Clock::Time()});
}

void Trail::Draw(const Spot& spot) {
  if (m_points.size() < 2) return;
  DrawList& list = BeginOnScreen(spot, *this);
  const Color color = Shown(spot);
  const float width = Width * spot.Seen->PixelsPerUnit;
  // The trail gets thinner and paler towards its end.
  const auto seen = [&](const Point& point) -> LineEnd {
    const double age = Clock::Time() - point.Time;
    const float left = std::clamp(1 - static_cast<float>(age) / std::max(Seconds, 0.001f), 0.0f, 1.0f);
    const auto alpha = static_cast<uint8_t>(static_cast<float>(color.a) * left);
    return {spot.Seen->ToScreen(point.At), width * left, {color.r, color.g, color.b, alpha}};
  };
  LineEnd from = seen(m_points[0]);
  for (size_t i = 1; i < m_points.size(); ++i) {
    const LineEnd to = seen(m_points[i]);
    DrawLine(list, from, to, true);
    from = to;
  }
}
