// Stand-in: what a plant is worth by its level, stars and weapon.
#pragma once

#include "battle/attr/actor_attr_data.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

struct PlantEntityAttrHelper {
  static void InitNormalPlantAttr(BattlePlayer&, ActorAttrData&, const BattleBasePlantData&, int32_t /*mergeLv*/) {
  }
};

}  // namespace BattleCore
