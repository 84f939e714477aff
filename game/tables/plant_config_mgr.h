// The tables of plants: what they are, how they grow, and which hybrids they form. Rows: config/rows/plant.h,
// plant_growth.h and plant_display.h.
//
// A list that is handed out by reference from a question about one plant is good until the next such question.
#pragma once

#include <memory>
#include <string>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct MergeLvIconConfig;
struct PlantConfig;
struct PlantFightPlanConfig;
struct PlantHybridUpLevelConfig;
struct PlantSlotConfig;
struct PlantUnlockConfig;
struct PlantUpLevelConfig;
struct PlantUpLvCostConfig;
struct PlantUpStarConfig;
struct PlantViewConfig;
struct ResAttrImpactData;
struct StarQualityConfig;
struct UpPoolAudioConfig;
}  // namespace ResDef

// What kind of plant the row is. A hybrid comes of two normal plants.
bool IsNormal(const ResDef::PlantConfig& row);
bool IsHybrid(const ResDef::PlantConfig& row);

class PlantConfigMgr : public Singleton<PlantConfigMgr> {
 public:
  PlantConfigMgr();
  ~PlantConfigMgr();

  // --- Plants
  Ptr<const ResDef::PlantConfig> GetPlantConfig(int32_t id);
  const RowList<ResDef::PlantConfig>& GetAllPlantCfgList();
  RowList<ResDef::PlantConfig> GetNotNeedPickItems();
  Ptr<const ResDef::PlantViewConfig> GetPlantViewConfig(int32_t id);
  std::string GetPlantViewIcon(int32_t id, int32_t mergeLv);  // empty for an unknown level
  float GetPlantWishPoolScale(int32_t id);
  // Whether the player may know of the plant. Without `plantConfig` its row is looked up. Needs the room `player`,
  // which knows his plants.
  bool CheckPlantCanShow(int32_t plantID, Ptr<const ResDef::PlantConfig> plantConfig = nullptr);

  // --- Levels and what they cost
  const RowList<ResDef::PlantUpLevelConfig>& GetPlantUpLevelCfgsById(int32_t plantId);
  // Of a level without a row of its own: that of the last one before it.
  Ptr<const ResDef::PlantUpLevelConfig> GetPlantUpLevelConfig(int32_t id, int32_t lv);
  // All that the levels up to this one add.
  List<ResDef::ResAttrImpactData> GetPlantLvUpAttrConfig(int32_t plantID, int32_t plantLv);
  bool GetPlantLvUpMultiplyingVal(uint32_t type, int32_t level, float& growthRatioVal);
  Ptr<const ResDef::PlantUpLvCostConfig> GetUpLvCostConfigByLevel(int32_t level);
  int32_t GetUpLvCostLvUpChipNum(int32_t level, int32_t deltaLvCnt);
  int32_t GetUpLvCostLvUpBlueprintNum(int32_t level, int32_t deltaLvCnt);

  // --- Stars
  Ptr<const ResDef::PlantUpStarConfig> GetPlantUpStarConfig(int32_t id, int32_t star);
  const RowList<ResDef::PlantUpStarConfig>& GetPlantUpStarCfgsById(int32_t plantId);
  RowList<ResDef::PlantUpStarConfig> GetAllPlantUpStarConfig(int32_t id, int32_t star);  // up to this one
  Ptr<const ResDef::PlantUpStarConfig> GetCurCanUpStarCfg(int32_t plantId, int32_t start);
  const RowList<ResDef::PlantUpStarConfig>& GetAllPlantUpStarCfgExtraAttr(int32_t plantId);  // those with a text
  Ptr<const ResDef::StarQualityConfig> GetStarQualityCfg(uint32_t starLevel);

  // --- What levels unlock
  const RowList<ResDef::PlantUnlockConfig>& GetAllUnlockAttrByLevel(int32_t plantId, int32_t plantlevel);
  const RowList<ResDef::PlantUnlockConfig>& GetAllUnlockBuildIDFeats(int32_t plantId);    // skills
  const RowList<ResDef::PlantUnlockConfig>& GetAllExtraAttrDescStrList(int32_t plantId);  // those with a text
  int32_t GetCanUnlockHybridPlantByNormalPlantID(int32_t plantId);                        // 0: none
  int32_t GetUnlockHybridPlantLv(int32_t plantId, int32_t hybridPlantID);                 // 0: never
  // The levels that unlock this hybrid, of whatever plant.
  const RowList<ResDef::PlantUnlockConfig>& GetPlantUnlockCfg(int32_t hybridPlantID);

  // --- Hybrids
  const RowList<ResDef::PlantHybridUpLevelConfig>& GetHybridUpLevelConfigByPlantId(int32_t plantId);
  Ptr<const ResDef::PlantHybridUpLevelConfig> GetHybridUpLevelConfigByPlantId(int32_t plantId, int32_t lv);
  int32_t GetHybridMaxUpLevelByPlantId(int32_t plantId);
  int32_t GetHybridPlantMaxLv(int32_t plantId) { return GetHybridMaxUpLevelByPlantId(plantId); }
  RowList<ResDef::PlantHybridUpLevelConfig> GetAllHybridUpLevelConfigByPlantId(int32_t plantId, int32_t lv);
  // What two plants become, in any order.
  Ptr<const ResDef::PlantConfig> GetHybridPlantConfig(int32_t plantId1, int32_t plantId2);
  bool HasHybridPlantConfig(int32_t plantId);  // whether it is a parent of any

  // --- Others
  Ptr<const ResDef::PlantSlotConfig> GetPlantSlotCfg(int32_t slot);
  Ptr<const ResDef::PlantFightPlanConfig> GetPlantFightPlanConfig(uint32_t fightPlanID);
  const RowList<ResDef::PlantFightPlanConfig>& GetPlantFightPlanConfigList();
  int32_t GetItemMaxMergeLv(int32_t itemId);  // on the board
  Ptr<const ResDef::MergeLvIconConfig> GetMergeLvIcon(uint32_t iconType, uint32_t mergeLv);
  const RowList<ResDef::MergeLvIconConfig>& GetMergeLvIconConfigs();
  Ptr<const ResDef::UpPoolAudioConfig> GetUpPoolAudioConfigByPoolID(int32_t poolID);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline PlantConfigMgr& PlantTables() { return PlantConfigMgr::Instance(); }
