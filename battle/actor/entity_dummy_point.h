// Places on the body, where shots leave. The few that the battle itself knows; views have more.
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

  // The actor's own place for a point that isn't known.
  TSVector GetDummyPosition(SkillCoreDummyPoint dmPoint) const;
  // Moved by `offset`, which turns with the actor unless it is global.
  TSVector GetDummyPosition(SkillCoreDummyPoint dmPoint, TSVector offset, bool isGlobal) const;
  // As skill data place a bullet or a shoot point. The way the model looks may replace the offset.
  TSVector GetDummyPosition(const SkillBulletPosition& posData, TSVector offset) const;
  TSVector GetDummyPosition(const SkillShootPointPosition& posData, TSVector offset) const;

 protected:
  void Awake() override;

 private:
  FP HeightOf(SkillCoreDummyPoint dmPoint) const;
  TSVector Flipped(TSVector offset) const;

  // On the board up is along z. Taken once: growing later moves no point.
  FP m_headHeight, m_weaponHeight;
};

}  // namespace BattleCore
