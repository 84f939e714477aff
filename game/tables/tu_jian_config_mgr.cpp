/*
 * Looks up handbook entries of plants, hybrids and monsters. Entries are found by their own ID in
 * a dictionary, and those of a normal plant through a list grouped by plant. Hybrids by parent and
 * monsters by model have no index, so these two walk the whole table at each call.
 */
#include "game/tables/tu_jian_config_mgr.h"

#include "config/rows/handbook.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct TuJianConfigMgr::Tables {
  ResDictionary<int32_t, PlantTuJianConfig> Plants{&PlantTuJianConfig::ID};
  // Built from Plants, so it must stay declared below it.
  ResDictionaryList<int32_t, PlantTuJianConfig> OfPlant{Plants, &PlantTuJianConfig::RelationPlantID};
  ResDictionary<int32_t, HybridPlantTuJianConfig> Hybrids{&HybridPlantTuJianConfig::ID};
  ResDictionary<int32_t, MonsterTuJianConfig> Monsters{&MonsterTuJianConfig::ID};
};

TuJianConfigMgr::TuJianConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Has to be where Tables is complete, for unique_ptr to delete it.
TuJianConfigMgr::~TuJianConfigMgr() = default;

Ptr<const PlantTuJianConfig> TuJianConfigMgr::GetCfgByTuJianID(int32_t id) {
  return m_tables->Plants.TryGetValue(id);
}
Ptr<const HybridPlantTuJianConfig> TuJianConfigMgr::GetHybridPlantTuJianCfg(int32_t id) {
  return m_tables->Hybrids.TryGetValue(id);
}
const RowList<PlantTuJianConfig>& TuJianConfigMgr::GetPlantTJCfgsByPlantID(int32_t plantId) {
  return m_tables->OfPlant.Rows(plantId);
}
const RowList<PlantTuJianConfig>& TuJianConfigMgr::GetAllNormalPlantTJcfgList() {
  return m_tables->Plants.RawList();
}
const RowList<HybridPlantTuJianConfig>& TuJianConfigMgr::GetAllHybridPlantTJCfgList() {
  return m_tables->Hybrids.RawList();
}
RowList<HybridPlantTuJianConfig> TuJianConfigMgr::GetHybridPlantTuJianBySubID(int32_t plantId) {
  RowList<HybridPlantTuJianConfig> found;
  for (Ptr<const HybridPlantTuJianConfig> row : GetAllHybridPlantTJCfgList()) {
    // One condition for both parents, so a hybrid whose two parents are the same plant is listed
    // once.
    if (row->RelationPlantID_1 == plantId || row->RelationPlantID_2 == plantId) found.push_back(row);
  }
  return found;
}
Ptr<const MonsterTuJianConfig> TuJianConfigMgr::GetMonsterTuJianConfigByModelID(int32_t modelId) {
  // The dictionary is keyed by ID, not by ModelID, hence the walk. If several entries share a
  // model, the first in the table wins; an unknown model gives null without a line in the log.
  for (Ptr<const MonsterTuJianConfig> row : m_tables->Monsters.RawList()) {
    if (row->ModelID == modelId) return row;
  }
  return nullptr;
}
