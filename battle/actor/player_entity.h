// The hero of a player. He never leaves the field: when he is dead, he waits there to be revived.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

class PlayerEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;

  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityPlayer; }
  ActorEntityType ActorType() const override { return ActorEntityType::eGamePlayer; }
  uint32_t ActorConfigId() const override { return 0; }
  uint32_t GetSkillByIdx(int32_t) const override { return WeaponSkillId; }
  int32_t GetAITaskID() const override;
  bool IsPlayer() const override { return true; }
  void RecordDamage(const DamageInfo& damage, int32_t monsterType) override;

  bool IsDead() const;
  // Revives the hero with all his hit points.
  void OnRelive();

 protected:
  bool OnInitActorAttr() override;
  void InitModelAttr() override;
  bool OnEnterMap() override;
  void AfterCreated() override;
  void OnDestroy() override;

 private:
  FP GrabWeaponLength(int32_t bodyType);
  FP FirePosLength(int32_t bodyType);
  void ProcessPassiveSkill();
  void ProcessMainGunAttr();
  void ProcessGamePlaySkill();
  void OnHpChg(FP hpPercent, bool isDecrease);
  void OnNoHpLeft();
};

}  // namespace BattleCore
