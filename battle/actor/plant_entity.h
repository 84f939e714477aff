// Stand-in: a plant on the board.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

class PlantEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityPlant; }
  ActorEntityType ActorType() const override { return ActorEntityType::ePlant; }
  uint32_t ActorConfigId() const override { return 0; }
  uint32_t GetPlantMagicType() const { return 0; }
};

}  // namespace BattleCore
