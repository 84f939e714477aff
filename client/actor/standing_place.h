// In the battle all monsters that have reached a hero stand on one spot. Players see each of them a little aside,
// so that only those of a large crowd cover each other.
#pragma once

#include "client/actor/game_actor.h"

class StandingPlace : public ActorCmpt {
 public:
  static constexpr float kAside = 0.5f;  // the place where the monster is hit is at most so far away

  void Awake() override;
  void Update() override;
  void OnDestroy() override { Leave(); }

  // A place near a hero, counted in steps from him.
  struct Place {
    uint32_t hero = 0;  // 0: the monster still walks
    int32_t x = 0, z = 0;
    friend bool operator==(const Place&, const Place&) = default;
  };

 private:
  bool HasArrived();
  void Take(uint32_t hero);
  void Leave();

  Place m_place;
  Vec3 m_last, m_offset;
  float m_still = 0;  // how many seconds it hasn't moved
};
