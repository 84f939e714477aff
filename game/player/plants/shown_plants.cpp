// Which plants the player may know of: some are seen only once he owns them, or can breed with them. The tables
// name these questions, but only he can answer them.
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"

using namespace ResDef;

// A caller that already has the row can pass it and save the lookup; plantID is read only without
// one. PLANT_TYPE_HIDE hides a plant even from its owner.
bool PlantConfigMgr::CheckPlantCanShow(int32_t plantID, Ptr<const PlantConfig> plantConfig) {
  if (!plantConfig) plantConfig = GetPlantConfig(plantID);
  if (!plantConfig) return false;
  auto type = static_cast<PlantShowType>(plantConfig->ShowType);
  if (type == PlantShowType::PLANT_TYPE_SHOW) return true;
  return type != PlantShowType::PLANT_TYPE_HIDE && CurPlayer() && CurPlayer()->PlantDataMgr->IsKnown(*plantConfig);
}

namespace {
// The plant with which a normal plant breeds; 0: none.
int32_t PartnerOf(int32_t plantId) {
  // Plant 103 leads to hybrid 202, whose formula is 101 and 103, so its partner is 101. With no
  // hybrid the loop doesn't run and 0 remains.
  PlantConfigMgr& tables = PlantTables();
  Ptr<const PlantConfig> hybrid = tables.GetPlantConfig(tables.GetCanUnlockHybridPlantByNormalPlantID(plantId));
  int32_t partner = 0;
  for (int32_t i = 0; hybrid && i < hybrid->FormulaPlantID.Count(); ++i) {
    int32_t parent = hybrid->FormulaPlantID[static_cast<size_t>(i)];
    if (parent != 0 && parent != plantId) partner = parent;
  }
  return partner;
}
}  // namespace

bool PlantDataMgr::IsKnown(const PlantConfig& row) const {
  // Answers are stored, also the negative ones. They have to be dropped when the player's plants
  // change, or a plant would stay hidden after he gets its partner.
  if (const bool* answer = m_known.Find(row.PlantID)) return *answer;
  auto isOwned = [this](int32_t plantId) {
    Plant plant = GetPlantData(plantId);
    return plant && plant->IsActive;
  };
  const auto& parents = row.FormulaPlantID;
  // A normal plant needs its partner owned, while for a hybrid one owned parent is enough.
  bool canBreed =
      IsNormal(row) ? isOwned(PartnerOf(row.PlantID)) : std::any_of(parents.begin(), parents.end(), isOwned);
  return m_known[row.PlantID] = canBreed || isOwned(row.PlantID);
}

RowList<PlantTuJianConfig> TuJianConfigMgr::GetAllNormalPlantTJcfgList(bool filter) {
  RowList<PlantTuJianConfig> rows = GetAllNormalPlantTJcfgList();
  if (filter) {
    std::erase_if(rows, [](auto row) { return !PlantTables().CheckPlantCanShow(row->RelationPlantID); });
  }
  return rows;
}
// Here the row's own ID is the plant, while normal rows name theirs in RelationPlantID.
RowList<HybridPlantTuJianConfig> TuJianConfigMgr::GetAllHybridPlantTJCfgList(bool filter) {
  RowList<HybridPlantTuJianConfig> rows = GetAllHybridPlantTJCfgList();
  if (filter) std::erase_if(rows, [](auto row) { return !PlantTables().CheckPlantCanShow(row->ID); });
  return rows;
}
List<int32_t> TuJianConfigMgr::GetNormalTuJianRelationPlantIDList(bool filter) {
  List<int32_t> ids;
  for (Ptr<const PlantTuJianConfig> row : GetAllNormalPlantTJcfgList(filter)) {
    // Several rows may name the same plant; it is listed once, at its first place.
    if (!ids.Contains(row->RelationPlantID)) ids.push_back(row->RelationPlantID);
  }
  return ids;
}
