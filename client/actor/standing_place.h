// Monsters who have reached a hero stand around him, each on a place of its own. The battle lets them share one,
// and computes with that; only the picture is moved.
#pragma once

#include "client/actor/game_actor.h"

class StandingPlace : public ActorCmpt {
 public:
  void Awake() override;
  void Update() override;
  void OnDestroy() override { Leave(); }

 private:
  bool HasArrived();
  void Take(uint32_t hero);
  void Leave();

  uint32_t m_hero = 0;  // around whom; 0: it walks
  Vec3 m_way;           // from the hero to its place
  int32_t m_place = -1;
  Vec3 m_last, m_offset;
  float m_still = 0;  // seconds
};
