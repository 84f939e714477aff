// What a plant or a pet is worth by its level, stars, weapon and merges, and by what its player brought along. The
// client's windows use this too, to show a plant as a battle would have it.
#pragma once

#include <optional>

#include "battle/attr/attr_impact.h"
#include "battle/config/pet.h"
#include "battle/config/plant.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class ActorData;
class BattlePlayer;

struct PlantEntityAttrHelper {
  // Replaces the values of `attr`. Nothing changes for a plant that isn't a normal one.
  static void InitNormalPlantAttr(const BattlePlayer& player, ActorAttrData& attr,
                                  const BattleBasePlantData& plant, int32_t mergeLv);
  // A hybrid begins with values of its own, and takes a share of the values of the plants it is made from.
  static void InitHybridPlantAttr(const BattlePlayer& player, const PlantConfig& hybrid,
                                  ActorAttrImpactMgr& impacts);
  // The values of a plant of any kind. All 0 for a plant without row.
  static ActorAttrData GetPlantAttr(const BattlePlayer& player, const BattleBasePlantData& plant, int32_t mergeLv);

 private:
  static std::optional<ActorAttrImpactMgr> CreatePlantAttr(const BattlePlayer& player, const PlantConfig& row,
                                                           const BattleBasePlantData& plant);
  static void CalFinalPlantAttr(const BattlePlayer& player, ActorAttrData& attr, const PlantConfig& row);
  static void CalMergePlantAttr(const BattlePlayer& player, ActorAttrData& attr, int32_t plantID, int32_t mergeLv);
};

struct PetEntityAttrHelper {
  // Fills the base values of `data` for a pet.
  static void InitNormalPetAttr(const BattlePlayer& player, ActorData& data, const PetBaseConfig& row,
                                const BattleBasePetData& pet);
};

}  // namespace BattleCore
