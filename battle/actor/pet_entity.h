// A pet that fights beside the hero.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

struct PetBaseConfig;

class PetEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;

  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityPet; }
  ActorEntityType ActorType() const override { return ActorEntityType::ePet; }
  uint32_t ActorConfigId() const override { return PetID(); }
  uint32_t GetSkillByIdx(int32_t) const override { return m_petConfig ? GetPetSkillID() : WeaponSkillId; }
  int32_t GetAITaskID() const override;  // that of the hero
  void RecordDamage(const DamageInfo& damage, int32_t monsterType) override;

  uint32_t PetID() const { return CreateData.m_petCreateParam->m_petID; }
  uint8_t SlotId() const { return m_basePetData ? m_basePetData->SlotId : 0; }
  uint32_t GetPetSkillID() const;  // 0 when the table has no row for it
  bool IsDead() const;
  // Adds its skill and builds. Called once, right after it was made.
  void SetPetConfig();

 protected:
  bool OnCreate() override;
  bool OnInitActorAttr() override;
  void InitModelAttr() override;
  void AfterCreated() override;
  void OnDestroy() override { Event.RemoveAllListenerByOwner(this); }

 private:
  const PetBaseConfig* m_petConfig = nullptr;
  const BattleBasePetData* m_basePetData = nullptr;  // null when the player doesn't own the pet
};

}  // namespace BattleCore
