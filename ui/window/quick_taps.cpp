#include "ui/window/quick_taps.h"

#include <utility>

#include "engine/frame/clock.h"
#include "engine/scene/node.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"

void JustSeen::Restart() {
  m_since = Clock::UnscaledTime();
  m_isDrawn = false;
}
void JustSeen::Update() {
  if (m_isDrawn || Clock::UnscaledTime() <= m_since) return;
  m_since = Clock::UnscaledTime();
  m_isDrawn = true;
}
JustSeen::operator bool() const {
  constexpr double kQuickTaps = 0.35;
  return !m_isDrawn || Clock::UnscaledTime() - m_since < kQuickTaps;
}

static bool IsSamePlace(Vec2 a, Vec2 b) {
  constexpr float kFinger = 40;  // in units of the design
  return (a - b).Length() < kFinger * Screen::Scale();
}

void QuickTaps::Begin() { Pointer::OnRelease.Add<&QuickTaps::OnRelease>(this); }

bool QuickTaps::IsForAnother(const Node& hit, Vec2 at) {
  const Handle<Node> target = Pointer::ClickTarget(hit);
  const bool isForAnother =
      m_time && m_last.HasTarget && target && target != m_last.Target && IsSamePlace(at, m_last.At);
  m_pressed = isForAnother ? Tap() : Tap{static_cast<bool>(target), target, at};
  return isForAnother;
}
void QuickTaps::OnRelease(Vec2 at) {
  m_last = std::exchange(m_pressed, {});
  if (!IsSamePlace(at, m_last.At)) m_last = {};  // the player has dragged something
  m_time.Restart();
}
