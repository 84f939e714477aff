/*
 * Keeps one Point for each place and moves it between marked and answered. Events, login and
 * logout reach Mark, which also marks the places that depend on it; BeforeDraw or an early IsRed
 * then answers through Ask. While rules run, m_asking names their place, so a nested IsRed can
 * record the dependency. m_hasMarked lets frames without any change return at once.
 */
#include "game/red_point/red_points.h"

#include <algorithm>

#include "base/console.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"

namespace {
// Whether the place of the dot is on the screen; the dot itself may be off.
bool IsSeen(const Handle<Node>& dot) { return dot->Parent() && dot->Parent()->Active(); }
bool IsGone(const Handle<Node>& dot) { return !dot; }
}  // namespace

RedPoints::RedPoints() {
  Frame::OnMotion.Add<&RedPoints::BeforeDraw>(this);
  Features().OnLoginData.Add<&RedPoints::MarkAll>(this);
  Features().OnRoleLogout.Add<&RedPoints::MarkAll>(this);
  // Most rules also ask whether a function or an activity is open.
  GameEvent::AddListener(IFuncOpenLogic_Event::OnFuncOpenDataChange,
                         Delegate<void(Ref<FuncOpenTypeList>)>::Fn(this, [this](const auto&) { MarkAll(); }));
  GameEvent::AddListener<&RedPoints::MarkAll>(ICommUI_Event::OnActivityOpenChg, this);
}

// Askers that are already marked are passed over, so a place reached in several ways is walked
// once.
void RedPoints::Mark(Point& point) {
  m_hasMarked = point.IsMarked = true;
  for (Point* asker : point.Askers) {
    if (!asker->IsMarked) Mark(*asker);
  }
}
void RedPoints::MarkAll() {
  for (auto& [place, point] : m_points) Mark(point);
}

void RedPoints::Ask(Point& point) {
  // A rule may call IsRed, which may call Ask again, so the outer place is put back afterwards.
  Point* outer = std::exchange(m_asking, &point);
  point.IsRed = CurPlayer() && std::any_of(point.Rules.begin(), point.Rules.end(), [](const Rule& rule) {
                  bool isRed = false;
                  Guarded("red point", [&] { isRed = rule(); });
                  return isRed;
                });
  m_asking = outer;
  point.IsMarked = false;  // also when a rule has raised the place's own events
  std::erase_if(point.Dots, &IsGone);
  for (const Handle<Node>& dot : point.Dots) dot->SetActive(point.IsRed);
}

bool RedPoints::IsRed(Place place) {
  Point& point = m_points[place];
  // The asker is noted even when the kept answer will do, or later events of this place would not
  // reach it. Pointers to points stay valid because a std::map doesn't move its entries.
  if (m_asking && std::ranges::find(point.Askers, m_asking) == point.Askers.end())
    point.Askers.push_back(m_asking);
  if (point.IsMarked) Ask(point);
  return point.IsRed;
}

void RedPoints::Show(Handle<Node> dot, Place place) {
  // A dot follows one place only; otherwise two places would switch it in turn.
  for (auto& [other, point] : m_points) std::erase(point.Dots, dot);
  Point& point = m_points[place];
  point.Dots.push_back(dot);
  dot->SetActive(point.IsRed);
  // The place may have been marked while no dot showed it, and BeforeDraw has dropped m_hasMarked
  // since. Marking again raises the flag, or the next frame would return early.
  if (point.IsMarked) Mark(point);
}

void RedPoints::BeforeDraw() {
  constexpr double kMinute = 60;
  bool isMinute = Clock::UnscaledTime() >= m_nextMinute;
  if (isMinute) m_nextMinute = Clock::UnscaledTime() + kMinute;
  if (!m_hasMarked && !isMinute) return;
  // Cleared before the loop, so that a mark set by a rule during the loop survives into the next
  // frame.
  m_hasMarked = false;
  for (auto& [place, point] : m_points) {
    if (!point.IsMarked && !isMinute) continue;
    std::erase_if(point.Dots, &IsGone);
    if (std::any_of(point.Dots.begin(), point.Dots.end(), &IsSeen)) Ask(point);
    m_hasMarked |= point.IsMarked && !point.Dots.empty();  // until its window comes back or is gone
  }
}
