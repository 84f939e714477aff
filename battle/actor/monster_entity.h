// Stand-in: an enemy, from the monster table.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

struct MonsterCfg;

class MonsterEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityMonster; }
  ActorEntityType ActorType() const override { return ActorEntityType::eMonster; }
  uint32_t ActorConfigId() const override { return CreateData.m_monsterParam->m_monsterID; }
  const MonsterCfg& Cfg() const { return *m_cfg; }

 protected:
  bool OnCreate() override;
  bool OnInitActorAttr() override;

 private:
  const MonsterCfg* m_cfg = nullptr;
};

}  // namespace BattleCore
