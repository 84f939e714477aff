// The handbook: which plants, hybrids and monsters it tells of (config/rows/handbook.h).
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct HybridPlantTuJianConfig;
struct MonsterTuJianConfig;
struct PlantTuJianConfig;
}  // namespace ResDef

class TuJianConfigMgr : public Singleton<TuJianConfigMgr> {
 public:
  TuJianConfigMgr();
  ~TuJianConfigMgr();

  // None, with a line in the log, when there is no such row.
  Ptr<const ResDef::PlantTuJianConfig> GetCfgByTuJianID(int32_t id);
  Ptr<const ResDef::HybridPlantTuJianConfig> GetHybridPlantTuJianCfg(int32_t id);

  const RowList<ResDef::PlantTuJianConfig>& GetPlantTJCfgsByPlantID(int32_t plantId);
  const RowList<ResDef::PlantTuJianConfig>& GetAllNormalPlantTJcfgList();
  const RowList<ResDef::HybridPlantTuJianConfig>& GetAllHybridPlantTJCfgList();
  // Those of which this plant is a parent.
  RowList<ResDef::HybridPlantTuJianConfig> GetHybridPlantTuJianBySubID(int32_t plantId);
  Ptr<const ResDef::MonsterTuJianConfig> GetMonsterTuJianConfigByModelID(int32_t modelId);

  // With `filter` only those that the player may know of. They need the room `player`.
  RowList<ResDef::PlantTuJianConfig> GetAllNormalPlantTJcfgList(bool filter);
  RowList<ResDef::HybridPlantTuJianConfig> GetAllHybridPlantTJCfgList(bool filter);
  List<int32_t> GetNormalTuJianRelationPlantIDList(bool filter);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline TuJianConfigMgr& TuJianTables() { return TuJianConfigMgr::Instance(); }
