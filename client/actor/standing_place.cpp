#include "client/actor/standing_place.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/actor/actor_entity.h"
#include "client/battle/place/battle_core_util.h"
#include "core/time/game_time.h"

using namespace BattleCore;

namespace {

constexpr float kReach = 1.8f, kStill = 0.12f, kSpeed = 9;

// Half circles before the hero, the nearest one first.
constexpr struct {
  float radius;
  int32_t count;
} kRings[] = {{1.0f, 5}, {1.75f, 8}, {2.5f, 11}};

Vec3 WayTo(int32_t place) {
  for (const auto& [radius, count] : kRings) {
    if (place >= count) {
      place -= count;
      continue;
    }
    const float angle = std::numbers::pi_v<float> * static_cast<float>(place) / static_cast<float>(count - 1);
    return {radius * std::cos(angle), 0, radius * std::sin(angle)};
  }
  return {};
}
constexpr int32_t kPlaces = kRings[0].count + kRings[1].count + kRings[2].count;

std::vector<std::pair<uint32_t, int32_t>>& Taken() {  // hero and place
  static auto& taken = *new std::vector<std::pair<uint32_t, int32_t>>;
  return taken;
}

}  // namespace

void StandingPlace::Awake() { m_last = GetNode()->WorldPosition(); }

bool StandingPlace::HasArrived() {
  const Vec3 now = GetNode()->WorldPosition();
  m_still = now == m_last ? m_still + GameTime::deltaTime : 0;
  m_last = now;
  const ActorRef hero = Entity().Target();
  return m_still > kStill && hero && hero->ActorType() == ActorEntityType::eGamePlayer &&
         (BattleCoreUtil::ToPlace(hero->Position()) - now).Length() < kReach;
}

// The free place that is nearest to where it stands. A great crowd shares the last one.
void StandingPlace::Take(uint32_t hero) {
  const Vec3 here = m_last - BattleCoreUtil::ToPlace(Entity().Target()->Position());
  float nearest = 1000;
  for (int32_t place = 0; place < kPlaces; ++place) {
    if (std::count(Taken().begin(), Taken().end(), std::pair(hero, place)) != 0) continue;
    // An inner ring is filled before the next one.
    const float away = (WayTo(place) - here).Length() + (place < kRings[0].count ? 0.0f : 3.0f);
    if (away >= nearest) continue;
    nearest = away;
    m_place = place;
  }
  m_hero = hero;
  m_way = m_place < 0 ? here : WayTo(m_place);
  Taken().emplace_back(hero, m_place);
}

void StandingPlace::Leave() {
  if (m_hero == 0) return;
  const auto own = std::find(Taken().begin(), Taken().end(), std::pair(m_hero, m_place));
  if (own != Taken().end()) Taken().erase(own);
  m_hero = 0;
  m_place = -1;
}

void StandingPlace::Update() {
  if (Entity().IsDied()) return Leave();
  const bool arrived = HasArrived();
  if (arrived && m_hero == 0) Take(Entity().Target()->ActorID);
  if (!arrived) Leave();
  const Vec3 wanted =
      m_hero == 0 ? Vec3() : BattleCoreUtil::ToPlace(Entity().Target()->Position()) + m_way - m_last;
  const Vec3 left = wanted - m_offset;
  if (left == Vec3()) return;
  m_offset = left.Length() < 0.01f ? wanted : m_offset + left * std::min(GameTime::deltaTime * kSpeed, 1.0f);
  Actor().SetAside(m_offset);
}
