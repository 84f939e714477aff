// The actor that casts a player's spells. It stands far outside the board, so that no search finds it.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

class AoShuEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;

  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityAoShu; }
  ActorEntityType ActorType() const override { return ActorEntityType::eAoShu; }
  uint32_t ActorConfigId() const override { return 0; }
  int32_t GetSkillCostMp(int32_t originCost) const override;
  void RecordDamage(const DamageInfo& damage, int32_t monsterType) override;

 protected:
  bool OnEnterMap() override;
  void OnDestroy() override { Event.RemoveAllListenerByOwner(this); }
};

}  // namespace BattleCore
