// Whether plants can grow: what it needs, and whether the player has that.
#include "config/rows/plant_growth.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "game/player/actor_helper.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "proto/plant.h"

namespace {
// An empty cost list passes, because all_of over nothing is true. Cost rows that leave
// LvUpNeedItem blank are therefore free.
template <class Costs>
bool HasItems(const Costs& costs) {
  return std::all_of(costs.begin(), costs.end(),
                     [](auto& cost) { return ActorHelper::HasItems(cost.CostItemId, cost.CostItemCnt); });
}

// The star limits only the first of several levels.
bool CanRise(const PlantData& plant, int32_t levels) {
  // The null checks must stay ahead of the reads in this chain. Only the present level is held
  // against MaxLevel: with MaxLevel 3, a plant at level 2 may ask for five levels, one at level 3
  // for none.
  Ptr<const ResDef::PlantUpStarConfig> star = plant.GetNormalPlantUpStarConfig();
  return plant.PlantCfg && star && plant.GetNormalPlantNextUpLvConfig() &&
         plant.PlantLevel < static_cast<int32_t>(star->MaxLevel) &&
         int64_t{plant.ChipNum} >= plant.GetUpLvCostLvUpChipNum(levels) &&
         ActorHelper::HasItems(plant.PlantCfg->PlantItemId, plant.GetUpLvCostLvUpBlueprintNum(levels));
}

// The weaker parent decides: levels 2 and 1 fail a need of 2. A need of 0 passes before any
// lookup, so it also holds where the handbook has no row.
bool HaveParentsLevel(const PlantData& hybrid, int32_t level) {
  if (level <= 0) return true;
  Ptr<const ResDef::HybridPlantTuJianConfig> row = TuJianTables().GetHybridPlantTuJianCfg(hybrid.PlantID);
  Ptr<PlantDataMgr> plants = hybrid.DataMgr();
  if (!row || !plants) return false;
  Ref<PlantData> one = plants->GetPlantData(row->RelationPlantID_1);
  Ref<PlantData> other = plants->GetPlantData(row->RelationPlantID_2);
  return one && other && std::min(one->PlantLevel, other->PlantLevel) >= level;
}
bool CanHybridRise(const PlantData& plant) {
  Ptr<const ResDef::PlantHybridUpLevelConfig> row = plant.GetHybridCurUpLevelConfig();
  return row && row->Level < plant.GetHybridPlantMaxLv() && HaveParentsLevel(plant, row->NormalPlantNeedLevel) &&
         HasItems(row->LvUpNeedItem);
}
}  // namespace

// One level needs a cost row for the present level. IsCanUpLv5 doesn't ask for that row, so the
// two answers can differ at the end of the cost table.
bool PlantData::IsCanUpLv() const {
  if (IsHybrid()) return CanHybridRise(*this);
  return IsNormal() && GetUpLvCostConfigByLevel() && CanRise(*this, 1);
}
bool PlantData::IsCanUpLv5() const { return IsNormal() && CanRise(*this, 5); }
// The level needed here is the one at which CanRise stops. With MaxLevel 3 a plant at level 2 can
// only gain levels, and at level 3 only a star.
bool PlantData::IsCanUpStar() const {
  Ptr<const ResDef::PlantUpStarConfig> star = IsNormal() ? GetNormalPlantUpStarConfig() : nullptr;
  return star && GetNormalPlantUpNextStarConfig() && PlantLevel >= static_cast<int32_t>(star->MaxLevel) &&
         int64_t{ChipNum} >= star->LvStarChipNum && HasItems(star->LvUpNeedItem);
}

// The list also holds plants the player doesn't own, hence the test of IsActive.
bool PlantDataMgr::IsShowPlantUpLvRedPoint(net::PlantType type) const {
  const Plants& plants = GetPlanDataList(type);
  return std::any_of(plants.begin(), plants.end(),
                     [](auto& plant) { return plant->IsActive && plant->IsCanUpLv(); });
}
bool PlantDataMgr::IsShowPlantUpStarRedPoint() const {
  const Plants& plants = GetPlanDataList(net::PlantType::PLANT_TYPE_NORMAL);
  return std::any_of(plants.begin(), plants.end(),
                     [](auto& plant) { return plant->IsActive && plant->IsCanUpStar(); });
}
