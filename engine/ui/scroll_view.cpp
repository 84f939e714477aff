#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/frame/clock.h"
#include "engine/ui/arrange.h"
#include "engine/ui/comes_in.h"
#include "engine/ui/pointer.h"
#include "engine/ui/stage.h"

namespace {
constexpr float kSpeedLeftAfterASecond = 0.135f;
constexpr float kSlowest = 1;  // in units a second; slower content stops
constexpr float kRush = 200;   // faster content moves on by half a button before an aimed finger comes down
constexpr float kWheelNotch = 80;
constexpr float kFadeWidth = 28;
constexpr float kMargin = 12;  // what is left free below the last row: more than this counts as a row
}  // namespace

ScrollView::Range ScrollView::RangeAlong(int axis) const {
  float view = Along(Content->Parent()->Size(), axis);
  return {Along(Content->Size(), axis) - view, -LowEdge(*Content->GetRect(), axis, view)};
}

Vec2 ScrollView::NormalizedPosition() const {
  Vec2 position{0, 1};
  if (!Content || !Content->GetRect()) return position;
  for (int axis = 0; axis < 2; ++axis) {
    Range range = RangeAlong(axis);
    if (range.Hidden > 0) Along(position, axis) = std::clamp(range.Below / range.Hidden, 0.0f, 1.0f);
  }
  return position;
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  if (!Content || !Content->GetRect()) return;
  Vec2 way;
  for (int axis = 0; axis < 2; ++axis) {
    Range range = RangeAlong(axis);
    Along(way, axis) = range.Below - std::max(range.Hidden, 0.0f) * Along(position, axis);
  }
  StopMovement();
  MoveBy(way);
}

// The content stops at its ends. If it is shorter than the view, it stands at the top or at the left.
void ScrollView::MoveBy(Vec2 way) {
  if (!Content || !Content->GetRect()) return;
  Vec2 before = Content->GetRect()->Anchored;
  for (int axis = 0; axis < 2; ++axis) {
    if (!(axis == 0 ? Horizontal : Vertical)) continue;
    Range range = RangeAlong(axis);
    float low = range.Hidden > 0 ? 0 : (axis == 0 ? 0 : range.Hidden);
    float high = range.Hidden > 0 ? range.Hidden : low;
    float below = std::clamp(range.Below - Along(way, axis), low, high);
    Along(Content->GetRect()->Anchored, axis) += range.Below - below;
    if (below == low || below == high) Along(m_speed, axis) = 0;
  }
  // Smaller moves come from rounding.
  if ((Content->GetRect()->Anchored - before).Length() > 0.01f) OnChange(NormalizedPosition());
}

bool ScrollView::MovesAlong(int axis) const {
  return Content && Content->GetRect() && (axis == 0 ? Horizontal : Vertical) && RangeAlong(axis).Hidden > 0;
}
ScrollView* ScrollView::Outer() const {
  return GetNode()->Parent() ? GetNode()->Parent()->GetUpwards<ScrollView>() : nullptr;
}
ScrollView* ScrollView::NearestAlong(int axis) {
  ScrollView* view = this;
  while (view && !view->MovesAlong(axis)) view = view->Outer();
  return view;
}

void ScrollView::Reveal(const Node& node) {
  constexpr float kBeside = 40;
  PlaceNow(*GetNode());  // what is new has no size yet
  Vec2 way;
  for (int axis = 0; axis < 2; ++axis) {
    if (!MovesAlong(axis)) continue;
    float low = 0;
    for (const Node* each = &node; each != Content->Parent(); each = each->Parent())
      low += LowEdge(*each->GetRect(), axis, Along(each->Parent()->Size(), axis));
    const float free = Along(Content->Parent()->Size(), axis) - Along(node.Size(), axis) - low;
    if (low < kBeside) Along(way, axis) = kBeside - low;
    if (free < kBeside) Along(way, axis) = free - kBeside;
  }
  StopMovement();
  MoveBy(way);
}

bool ScrollView::Rushes() const {
  return Inertia && !m_finger && Vec2{Horizontal ? m_speed.x : 0, Vertical ? m_speed.y : 0}.Length() > kRush;
}

void ScrollView::LateUpdate() {
  if (More && Content) More->SetActive(RangeAlong(1).Below > kMargin);
  if (!m_cameIn && Content && !Content->Children().empty()) {
    m_cameIn = true;
    ComesIn::LetChildren(*Content);
  }
  float seconds = Clock::UnscaledDelta();
  // What lay under the finger may be gone, and then nobody tells that it has left.
  if (m_finger && !Pointer::IsDown(*m_finger)) m_finger.reset();
  if (seconds > 0) MeasureDrag(seconds);
  if (m_finger) return;
  Vec2 way;
  if (Inertia && m_speed.Length() > kSlowest) {
    const Vec2 before = std::exchange(m_speed, m_speed * std::pow(kSpeedLeftAfterASecond, seconds));
    way = (before - m_speed) * (-1 / std::log(kSpeedLeftAfterASecond));
  }
  // Also when nothing moves: the content may have become shorter.
  MoveBy(way);
}

// Long frames count for more, so that a list glides equally far on slow devices. There the whole of a quick drag
// may fall into the frame in which the finger leaves. In a short one it only shakes.
void ScrollView::MeasureDrag(float seconds) {
  constexpr float kHalfLife = 1.0f / 60, kQuickDrag = 0.1f;
  const Vec2 now = std::exchange(m_dragWay, {}) * (1 / seconds);
  const Vec2 last = now * std::min(seconds / kQuickDrag, 1.0f);
  const float old = std::pow(0.5f, seconds / kHalfLife);
  if (m_finger) {
    m_speed = m_speed * old + now * (1 - old);
  } else if (last.Length() > m_speed.Length()) {
    m_speed = last;
  }
}

void ScrollView::Change(Spot& spot) {
  Area view = spot.Bounds(spot.Box());
  spot.Clip = spot.Clip.Cut(view);
  if (Fades && Content && Content->GetRect()) spot.Fade = FadeOn(spot, view);
}

// Where little is hidden behind the edge, only the outer part of the fade reaches into the view.
EdgeFade ScrollView::FadeOn(const Spot& spot, const Area& view) const {
  int axis = Vertical ? 1 : 0;
  Range range = RangeAlong(axis);
  if (range.Hidden <= 0) return spot.Fade;
  float pixels = spot.OnScreen().Scale();
  auto open = [&](float hidden) { return (kFadeWidth - std::clamp(hidden, 0.0f, kFadeWidth)) * pixels; };
  return {Along(view.Min, axis) - open(range.Below), Along(view.Max, axis) + open(range.Hidden - range.Below),
          kFadeWidth * pixels, axis};
}

void ScrollView::Draw(const Spot& spot) {
  if (!spot.TakesTaps) return;
  Stage::Begin(spot);
  Stage::AddTapArea(*this, spot.Box());
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
  Vec2 way = event.Position - event.Pressed;
  ScrollView* outer = MovesAlong(std::abs(way.x) > std::abs(way.y) ? 0 : 1) ? nullptr : Outer();
  if (outer) return outer->OnBeginDrag(event);
  m_finger = event.Finger;
  // The way until it counted as a drag would be a jump, and throw the list as if the finger had been quick.
  m_last = ScreenToLocal(*GetNode(), event.Position - event.Delta);
  StopMovement();
}

ScrollView* ScrollView::DraggedBy(int64_t finger) {
  ScrollView* view = this;
  while (view && view->m_finger != finger) view = view->Outer();
  return view;
}

void ScrollView::OnDrag(const PointerEvent& event) {
  ScrollView* view = DraggedBy(event.Finger);
  if (!view) return;
  const Vec2 at = event.In(*view->GetNode()), way = at - std::exchange(view->m_last, at);
  view->m_dragWay = view->m_dragWay + way;
  view->MoveBy(way);
}

void ScrollView::OnEndDrag(const PointerEvent& event) {
  if (ScrollView* view = DraggedBy(event.Finger)) view->m_finger.reset();
}

// Where nothing scrolls up and down, the usual wheel moves what lies in a row.
void ScrollView::Wheel(Vec2 notches) {
  const int axis = std::abs(notches.x) > std::abs(notches.y) ? 0 : 1;
  if (ScrollView* view = NearestAlong(axis)) return view->Roll(notches);
  if (ScrollView* row = axis == 1 ? NearestAlong(0) : nullptr) row->Roll({-notches.y, 0});
}
void ScrollView::Roll(Vec2 notches) {
  StopMovement();
  MoveBy(notches * -kWheelNotch);
}
