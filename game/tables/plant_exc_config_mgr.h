// The weapons that plants have of their own, one for each plant at most (config/rows/plant_weapon.h). A weapon's
// own id ("exclusive id") is also that of the item that wakes it.
//
// The row of a star or level holds what the weapon gives then, and what the next one costs.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct PlantExclusiveCollectLevel;
struct PlantExclusiveCollectStar;
struct PlantExclusiveConfig;
struct PlantExclusiveLevelConfig;
struct PlantExclusiveStarConfig;
}  // namespace ResDef

class PlantExcConfigMgr : public Singleton<PlantExcConfigMgr> {
 public:
  using Weapon = Ptr<const ResDef::PlantExclusiveConfig>;
  using Star = Ptr<const ResDef::PlantExclusiveStarConfig>;
  PlantExcConfigMgr();
  ~PlantExcConfigMgr();

  Weapon GetPlantExcWeaponBaseConfig(int32_t plantId);  // none when the plant has no weapon
  Weapon GetPlantExcWeaponBaseConfigByExcID(int32_t excId);
  uint32_t GetExcIdByPlantId(uint32_t plantId);  // 0: none
  int32_t GetPlantExcCfgMaxCnt();                // how many there are

  Star GetPlantExcWeaponUpStarConfig(uint32_t excId, uint32_t star);
  Star GetPlantExcStarCfgByPlantId(uint32_t plantId, int32_t star);
  // From the first star on, up to the highest that it can have.
  RowList<ResDef::PlantExclusiveStarConfig> GetPlantExcWeaponUpStarConfigList(int32_t excId);
  // The stars that unlock a skill.
  const RowList<ResDef::PlantExclusiveStarConfig>& GetExcUpStarCfgList(int32_t plantId);
  // The star whose skill takes the place of this build.
  Star GetReplaceStarCfg(uint32_t buildId);
  Ptr<const ResDef::PlantExclusiveLevelConfig> GetPlantExcWeaponUpLevelConfig(int32_t level);

  // What the levels and the stars of all weapons together give, step by step.
  const RowList<ResDef::PlantExclusiveCollectLevel>& GetPlantExclusiveCollectLevelList();
  Ptr<const ResDef::PlantExclusiveCollectLevel> GetPlantExclusiveCollectLevel(int32_t level);
  const RowList<ResDef::PlantExclusiveCollectStar>& GetPlantExclusiveCollectStarList();
  Ptr<const ResDef::PlantExclusiveCollectStar> GetPlantExclusiveCollectStar(int32_t star);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline PlantExcConfigMgr& PlantExcTables() { return PlantExcConfigMgr::Instance(); }
