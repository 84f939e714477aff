// Points of the body from which shots leave: the few that the battle needs. Views have more.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

struct SkillBulletPosition;
struct SkillShootPointPosition;
enum class SkillCoreDummyPoint : int32_t;

class EntityDummyPoint : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // The place of the point; the actor's own place when the point isn't known.
  TSVector GetDummyPosition(SkillCoreDummyPoint dmPoint) const;
  // The place of the point, moved by `offset`. The offset turns with the actor unless `isGlobal` is set.
  TSVector GetDummyPosition(SkillCoreDummyPoint dmPoint, TSVector offset, bool isGlobal) const;
  // The place where skill data put a bullet or a shoot point. The direction of the model may replace the offset.
  TSVector GetDummyPosition(const SkillBulletPosition& posData, TSVector offset) const;
  TSVector GetDummyPosition(const SkillShootPointPosition& posData, TSVector offset) const;

 protected:
  void Awake() override;

 private:
  FP HeightOf(SkillCoreDummyPoint dmPoint) const;
  TSVector Flipped(TSVector offset) const;

  // On the board up is along z. Measured once: when the actor grows later, its points don't move.
  FP m_headHeight, m_weaponHeight;
};

}  // namespace BattleCore
