// Which plants the player may know of: some are seen only once he owns them, or can breed with them. The tables
// name these questions, but only he can answer them.
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"

using namespace ResDef;

static bool IsOwned(int32_t plantId) {
  Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(plantId);
  return plant && plant->IsActive;
}

bool PlantConfigMgr::CheckPlantCanShow(int32_t plantID, Ptr<const PlantConfig> plantConfig) {
  constexpr uint8_t kNormal = 1;
  if (!plantConfig) plantConfig = GetPlantConfig(plantID);
  if (!plantConfig) return false;
  auto type = static_cast<PlantShowType>(plantConfig->ShowType);
  if (type == PlantShowType::PLANT_TYPE_SHOW) return true;
  if (type == PlantShowType::PLANT_TYPE_HIDE || !CurPlayer()) return false;
  if (IsOwned(plantID)) return true;

  if (plantConfig->PlantType != kNormal) {
    const auto& parents = plantConfig->FormulaPlantID;
    return std::any_of(parents.begin(), parents.end(), &IsOwned);
  }
  Ptr<const PlantConfig> hybrid = GetPlantConfig(GetCanUnlockHybridPlantByNormalPlantID(plantID));
  int32_t partner = 0;
  for (int32_t i = 0; hybrid && i < hybrid->FormulaPlantID.Count(); ++i) {
    int32_t parent = hybrid->FormulaPlantID[static_cast<size_t>(i)];
    if (parent != 0 && parent != plantID) partner = parent;
  }
  return partner != 0 && IsOwned(partner);
}

RowList<PlantTuJianConfig> TuJianConfigMgr::GetAllNormalPlantTJcfgList(bool filter) {
  RowList<PlantTuJianConfig> rows = GetAllNormalPlantTJcfgList();
  if (filter) {
    std::erase_if(rows,
                  [](auto row) { return !PlantConfigMgr::Instance().CheckPlantCanShow(row->RelationPlantID); });
  }
  return rows;
}
RowList<HybridPlantTuJianConfig> TuJianConfigMgr::GetAllHybridPlantTJCfgList(bool filter) {
  RowList<HybridPlantTuJianConfig> rows = GetAllHybridPlantTJCfgList();
  if (filter) std::erase_if(rows, [](auto row) { return !PlantConfigMgr::Instance().CheckPlantCanShow(row->ID); });
  return rows;
}
List<int32_t> TuJianConfigMgr::GetNormalTuJianRelationPlantIDList(bool filter) {
  List<int32_t> ids;
  for (Ptr<const PlantTuJianConfig> row : GetAllNormalPlantTJcfgList(filter)) {
    if (!ids.Contains(row->RelationPlantID)) ids.push_back(row->RelationPlantID);
  }
  return ids;
}
