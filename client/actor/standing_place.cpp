/*
 * Spreads out actors that have stopped near the same hero. Once its node has stood still there,
 * the component takes a cell of a grid around the hero, noted in a list that all instances share,
 * and eases the drawn figure towards it. When the actor moves on or dies, it gives the cell back.
 * Only the display moves, so the offset doesn't count as movement in HasArrived.
 */
#include "client/actor/standing_place.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "battle/actor/actor_entity.h"
#include "client/battle/place/battle_core_util.h"
#include "core/time/game_time.h"

namespace {

constexpr float kReach = 1.8f, kStill = 0.12f, kSpeed = 9, kStep = 0.4f;

std::vector<StandingPlace::Place>& Taken() {
  static auto& taken = *new std::vector<StandingPlace::Place>;
  return taken;
}

Vec3 WayTo(const StandingPlace::Place& place) {
  return Vec3(static_cast<float>(place.x), 0, static_cast<float>(place.z)) * kStep;
}

}  // namespace

void StandingPlace::Awake() { m_last = GetNode()->WorldPosition(); }

// Needs exactly one call per frame, since it adds up deltaTime. True also means that the target
// exists, on which Take and the rest of Update rely.
bool StandingPlace::HasArrived() {
  const Vec3 now = GetNode()->WorldPosition();
  m_still = now == m_last ? m_still + GameTime::deltaTime : 0;
  m_last = now;
  const BattleCore::ActorRef hero = Entity().Target();
  return m_still > kStill && hero && hero->ActorType() == BattleCore::ActorEntityType::eGamePlayer &&
         (BattleCoreUtil::ToPlace(hero->Position()) - now).Length() < kReach;
}

// Takes the place beside the hero that the fewest others have taken, and of several such places the nearest one.
void StandingPlace::Take(uint32_t hero) {
  const Vec3 here = m_last - BattleCoreUtil::ToPlace(Entity().Target()->Position());
  // At 0.9 from the hero, x is 0.9 / 0.4 = 2.25, rounded to 2, and the loop tries cells 1 to 3.
  const auto x = static_cast<int32_t>(std::lround(here.x / kStep));
  const auto z = static_cast<int32_t>(std::lround(here.z / kStep));
  std::pair best(std::numeric_limits<ptrdiff_t>::max(), 0.0f);
  for (int32_t i = 0; i < 9; ++i) {
    const Place place{hero, x + i % 3 - 1, z + i / 3 - 1};
    const float away = (WayTo(place) - here).Length();
    // Pairs compare the count first and the distance only when counts are equal.
    const std::pair rank(std::count(Taken().begin(), Taken().end(), place), away);
    if (away > kAside || rank >= best) continue;
    best = rank;
    m_place = place;
  }
  Taken().push_back(m_place);
}

void StandingPlace::Leave() {
  if (m_place.hero == 0) return;
  // Actors may share a cell, so exactly one entry is erased and the others still count.
  const auto own = std::find(Taken().begin(), Taken().end(), m_place);
  if (own != Taken().end()) Taken().erase(own);
  m_place = {};
}

void StandingPlace::Update() {
  if (Entity().IsDied()) return Leave();
  const bool arrived = HasArrived();
  if (arrived && m_place.hero == 0) Take(Entity().Target()->ActorID);
  if (!arrived) Leave();
  const Vec3 wanted = m_place.hero == 0
                          ? Vec3()
                          : BattleCoreUtil::ToPlace(Entity().Target()->Position()) + WayTo(m_place) - m_last;
  const Vec3 left = wanted - m_offset;
  if (left == Vec3()) return;
  // A frame of 0.05 seconds covers 0.45 of the way left. The cap of 1 stops long frames from
  // overshooting, and the snap below 0.01 lets the easing end.
  m_offset = left.Length() < 0.01f ? wanted : m_offset + left * std::min(GameTime::deltaTime * kSpeed, 1.0f);
  Actor().SetAside(m_offset);
}
