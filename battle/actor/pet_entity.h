// Stand-in: a pet beside the hero.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

class PetEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityPet; }
  ActorEntityType ActorType() const override { return ActorEntityType::ePet; }
  uint32_t ActorConfigId() const override { return 0; }
};

}  // namespace BattleCore
