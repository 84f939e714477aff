// Monsters who have reached a hero share one spot in the battle, which computes with that. In the picture each
// steps a little aside, so that all of them are seen; only a crowd overlaps.
#pragma once

#include "client/actor/game_actor.h"

class StandingPlace : public ActorCmpt {
 public:
  static constexpr float kAside = 0.5f;  // at most so far from where it is hit

  void Awake() override;
  void Update() override;
  void OnDestroy() override { Leave(); }

  // Around a hero, counted in steps from him.
  struct Place {
    uint32_t hero = 0;  // 0: it walks
    int32_t x = 0, z = 0;
    friend bool operator==(const Place&, const Place&) = default;
  };

 private:
  bool HasArrived();
  void Take(uint32_t hero);
  void Leave();

  Place m_place;
  Vec3 m_last, m_offset;
  float m_still = 0;  // seconds
};
