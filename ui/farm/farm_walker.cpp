/*
 * A walker is either going, resting or standing, and OnUpdate moves it on. GoTo starts a way and
 * Arrive ends it: a single walk then calls onEnd, while a wandering figure rests through Stay and
 * sets out again through GoToNext. The figure is only the picture of this, so the walk goes on
 * without one or with another.
 */
#include "ui/farm/farm_walker.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/frame/clock.h"

void FarmWalker::Wear(std::string_view path, Handle<Node> place) {
  if (m_figure && m_figure->ComparePathStr(path)) return;
  const std::string clip = m_figure ? m_figure->SpineAnimationName() : "";
  // Clip and direction are read before the old figure is destroyed, so that the new one goes on in
  // the same pose. A negative x scale is the mirrored state.
  const bool looksRight = m_figure && m_figure->GetChangeSpineScale().x < 0;
  if (m_figure) m_figure->Destroy();
  m_figure = path.empty() ? nullptr : CreateWidgetByResPath<UISpineWidget>(path, place);
  if (!m_figure) return;
  m_figure->SetPathStr(path);
  m_figure->ChangeSpineMirror(looksRight);
  if (!clip.empty()) Act(clip);
}

void FarmWalker::Act(std::string_view clip) {
  if (m_figure) m_figure->SetSpineAnimation(clip, true);
}

void FarmWalker::GoTo(Vec3 place, float speed, Delegate<void(bool)> onEnd) {
  const Vec3 from = m_go->Position();
  m_goal = {place.x, place.y, 0};
  m_speed = speed;
  // The onEnd of a walk that is still under way is dropped without a call.
  m_onEnd = std::move(onEnd);
  m_stay = 0;
  m_isGoing = true;
  m_isWandering = false;
  m_facesUs = place.y <= from.y;
  Act(m_facesUs ? "run" : "run2");
  if (!m_figure) return;
  m_figure->ChangeSpineMirror(place.x > from.x);
  // The legs keep up with the ground: at speed 20 and pace 10 the clip runs twice as fast. Without
  // a pace it runs as drawn.
  m_figure->ChangeSpineAnimSpeed(m_pace > 0 ? speed / m_pace : 1);
}

void FarmWalker::Wander(std::span<const ResDef::HomeNPCActionData> stations, float speed) {
  Stop();
  m_pace = speed;
  m_station = 0;
  m_stations.clear();
  for (const ResDef::HomeNPCActionData& station : stations) {
    if (m_stations.empty() || station.StayTime > 0) m_stations.push_back(station);
  }
  if (m_stations.empty()) return;
  m_go->SetPosition({m_stations[0].Pos.X, m_stations[0].Pos.Y, 0});
  Stay(true);
}

void FarmWalker::GoOn() {
  if (m_station >= m_stations.Count()) return;
  GoTo({m_stations[m_station].Pos.X, m_stations[m_station].Pos.Y, 0}, m_pace);
  // This must follow GoTo, which clears the flag; otherwise Arrive would end the wandering.
  m_isWandering = true;
}

void FarmWalker::Stay(bool facesUs) {
  Stand(facesUs);
  if (m_stations.Count() < 2) return;
  m_stay = StayOf(m_station);
  if (m_stay <= 0) GoToNext();
}

void FarmWalker::GoToNext() {
  if (++m_station >= m_stations.Count()) {
    // At the end the list is turned round, and the station where the figure stands becomes number
    // 0. The next goal is therefore 1: after A, B, C the list is C, B, A and the way leads to B.
    // Stay has made sure that there are two.
    std::reverse(m_stations.begin(), m_stations.end());
    m_station = 1;
  }
  GoOn();
}

void FarmWalker::Stand(bool facesUs) {
  Act(facesUs ? "idle" : "idle2");
  if (m_figure) m_figure->ChangeSpineAnimSpeed(1);
}

// The stations and m_station are kept, so GoOn can take up the way again.
void FarmWalker::Stop() {
  m_isGoing = m_isWandering = false;
  m_stay = 0;
  m_onEnd = nullptr;
  if (m_figure) m_figure->ChangeSpineAnimSpeed(1);
}

void FarmWalker::Arrive() {
  m_isGoing = false;
  if (std::exchange(m_isWandering, false)) return Stay(m_facesUs);
  Stand(m_facesUs);
  // The delegate is taken out before the call, so onEnd may start another GoTo with its own onEnd.
  // Stand comes first, so a clip that onEnd chooses isn't overwritten.
  if (const Delegate<void(bool)> onEnd = std::exchange(m_onEnd, nullptr)) onEnd(m_facesUs);
}

void FarmWalker::OnUpdate() {
  if (m_isGoing) {
    const Vec3 from = m_go->Position();
    const Vec3 way = m_goal - from;
    const float left = std::hypot(way.x, way.y);
    const float step = m_speed * Clock::Delta();
    // The last step is cut to the goal, so the figure doesn't overshoot. If it is there already,
    // left is 0 and the division isn't reached.
    m_go->SetPosition(step < left ? from + way * (step / left) : m_goal);
    if (step >= left) Arrive();
  } else if (m_stay > 0) {
    m_stay -= Clock::Delta();
    if (m_stay <= 0) GoToNext();
  }
}
