// A least time between two hits on the same actor. Shots may share a limit.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

class SkillShootPointNumLimit {
 public:
  void Init(FP hitDuration) { m_hitDurTime = hitDuration; }

  // Whether the actor can be hit now. If so, this counts as a hit.
  bool CheckHitRecord(FP nowTime, const ActorEntity& actor) {
    FP& nextCanHitTime = m_nextCanHitTimes[actor.ActorID];
    if (nextCanHitTime > nowTime) return false;
    nextCanHitTime = nowTime + m_hitDurTime;
    return true;
  }
  void Destroy() { m_nextCanHitTimes.Clear(); }

 private:
  FP m_hitDurTime;
  FlatMap<uint32_t, FP> m_nextCanHitTimes;
};

}  // namespace BattleCore
