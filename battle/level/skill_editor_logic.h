// A bare level in which one actor shows its skills. It never ends by itself.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/level/battle_level_logic.h"

namespace BattleCore {

class BattleSkillEditorLogic : public BattleLevelLogic {
 public:
  explicit BattleSkillEditorLogic(BattleContext& context);
  ~BattleSkillEditorLogic() override;

  ActorRef CasterActor() const { return m_caster; }
  // Adds a target for the caster: a monster for heroes and plants, which may fight back, and a plant for monsters.
  // Null when there is no caster.
  ActorRef CreateActorInSkillEditor(int32_t npcId, TSVector bornPos, uint32_t pathID, bool fightsBack);

  LevelMonsterMgr* GetCurLevelMonsterMgr() const override { return m_monsterMgr.get(); }
  // The half sides of the visible square around the caster.
  TSVector2 GetRangeConfig() const override;
  bool IsBulletInView(TSVector2 bullet, TSVector2 caster, uint32_t casterActorId) const override;
  bool GetIntersectionPoint(TSVector2 from, TSVector2 to, TSVector2 cast, uint64_t caster,
                            TSVector& reflectNormal) const override;

 protected:
  bool OnStart() override;
  void OnGameplayStart() override;

 private:
  ActorEntity* CreateCasterActor();
  ActorEntity* CreatePlant(int32_t plantId, int32_t hp, ActorEntitySide side, TSVector pos);

  std::unique_ptr<LevelMonsterMgr> m_monsterMgr;
  ActorRef m_caster;
};

}  // namespace BattleCore
