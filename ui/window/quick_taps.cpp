#include "ui/window/quick_taps.h"

#include <algorithm>
#include <utility>

#include "engine/frame/clock.h"
#include "engine/scene/node.h"
#include "engine/ui/camera.h"
#include "engine/ui/loop_list_view.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"

void JustSeen::Restart() {
  m_since = Clock::UnscaledTime();
  m_isDrawn = false;
}
void JustSeen::Update() {
  if (m_isDrawn || Clock::UnscaledTime() <= m_since) return;
  m_since = Clock::UnscaledTime();
  m_isDrawn = true;
}
JustSeen::operator bool() const { return !m_isDrawn || Clock::UnscaledTime() - m_since < m_seconds; }

static bool IsSamePlace(Vec2 a, Vec2 b) {
  constexpr float kFinger = 40;  // in units of the design
  return (a - b).Length() < kFinger * Screen::Scale();
}

// Where a list shows only a part of it, that part may be where the player has tapped last.
static bool IsInReach(const Node& button) {
  const auto isAt = [&](Vec2 place) {
    const Component* hit = Stage::At(place);
    return hit && Pointer::ClickTarget(*hit->GetNode()).Get() == &button;
  };
  return isAt(MiddleOnScreen(button)) || isAt(Pointer::Position());
}

static bool IsIn(const LoopListView* list, Handle<Node> button) {
  return list && button && button->GetUpwards<LoopListView>() == list;
}

void QuickTaps::Begin() {
  Pointer::OnRelease.Add<&QuickTaps::OnRelease>(this);
  LoopListView::OnRowsGone.Add<&QuickTaps::OnRowsGone>(this);
}
// A button that is shown for the first time has taken the place of none. Lists put other offers on theirs all the
// time: only the one that comes to lie under the finger may be taken for the one before.
void QuickTaps::SetPaid(Handle<Node> button, bool isPaid, std::string_view offer) {
  const auto deal = std::ranges::find(m_deals, button, &Deal::Button);
  if (deal == m_deals.end()) return m_deals.push_back({button, isPaid, std::string(offer)});
  const bool isNew = deal->Offer == offer ? !deal->IsPaid : Pointer::IsOver(*button);
  if (isPaid && isNew) deal->Price.Restart();
  deal->IsPaid = isPaid;
  deal->Offer = offer;
}
// Below a window with rewards he doesn't see the price yet.
void QuickTaps::Update() {
  m_time.Update();
  m_move.Update();
  std::erase_if(m_deals, [](const Deal& each) { return !each.Button; });
  for (Deal& deal : m_deals) {
    if (deal.Price && !IsInReach(*deal.Button)) deal.Price.Restart();
    deal.Price.Update();
  }
}

bool QuickTaps::IsForAnother(const Node& hit, Vec2 at) {
  const Handle<Node> target = Pointer::ClickTarget(hit);
  const bool isQuick =
      m_time && m_last.HasTarget && target && target != m_last.Target && IsSamePlace(at, m_last.At);
  const auto deal = std::ranges::find(m_deals, target, &Deal::Button);
  const bool isForAnother = isQuick || (m_move && IsIn(m_moved.Get(), target)) ||
                            (target && deal != m_deals.end() && deal->IsPaid && deal->Price);
  m_pressed = isForAnother ? Tap() : Tap{static_cast<bool>(target), target, at};
  return isForAnother;
}
void QuickTaps::OnRelease(Vec2 at) {
  m_last = std::exchange(m_pressed, {});
  if (!IsSamePlace(at, m_last.At)) m_last = {};  // the player has dragged something
  m_time.Restart();
}
// The player has decided about a row, and others take its place. His finger may be down again.
void QuickTaps::OnRowsGone(const LoopListView& list) {
  m_moved = &list;
  m_move.Restart();
  if (IsIn(&list, m_pressed.Target) && IsSamePlace(Pointer::Position(), m_pressed.At)) Pointer::Cancel();
}
