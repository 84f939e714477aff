// The tables of the home farm (config/rows/farm.h, home_farm.h, home_decoration.h). Lists have the order of the
// tables.
//
//   for (Ptr<const ResDef::FarmLandConfig> land : HomeTables().GetAllFarmLandCfgList()) ...
//   const float wait = FarmConstant(ResDef::HomeConstantType::FARM_PARAM_TYPE_STEAL_CROP_WAIT_TIME);
//
// The row of a level, of a land, the statue or the dog, holds what that level gives and what the next one costs.
// Seeds that can be sown or processed depend on the bag: ask HomeDataMgr for them.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct FarmCropConfig;
struct FarmLandConfig;
struct FarmLandLevelConfig;
struct FarmManureConfig;
struct FarmProcessWeightConfig;
struct FarmSeedConfig;
struct FarmSeedProcessingConfig;
struct HomeDecorationConfig;
struct HomeDecorationParentTypeConfig;
struct HomeDecorationTypeConfig;
struct HomeDogConfig;
struct HomeDogUpLvConfig;
struct HomeGodStatueEffectDescConfig;
struct HomeGodStatueUpLevelConfig;
struct HomeLevelConfig;
struct HomeLogConfig;
struct HomeNpcConfig;
struct HomePrivilegeConfig;
struct HomePrivilegeGroupConfig;
struct HomeRandEventConfig;
struct HomeStealItemConfig;
struct HomeTaskConfig;
struct HomeThemeConfig;
struct ProsperousLevelConfig;
enum class HomeConstantType : int32_t;
}  // namespace ResDef

// The bubbles above a farm.
enum class HomeRedPointType : int32_t {
  HOME_RED_POINT_COLLECT = 1,
  HOME_RED_POINT_TALK = 2,
  HOME_RED_POINT_ASSIST = 3
};

class HomeConfigMgr : public Singleton<HomeConfigMgr> {
 public:
  template <class T>
  using Row = Ptr<const T>;  // none when there is no such row

  HomeConfigMgr();
  ~HomeConfigMgr();

  // 0 for a constant without a row.
  float GetFarmFunValByType(ResDef::HomeConstantType type);

  // --- Lands, crops, seeds, manure
  const RowList<ResDef::FarmLandConfig>& GetAllFarmLandCfgList();
  Row<ResDef::FarmLandConfig> GetHomeFarmLandConfigById(int32_t landId);
  Row<ResDef::FarmLandLevelConfig> GetFarmLandLvCfgByLevel(int32_t landId, int32_t level);
  const RowList<ResDef::FarmLandLevelConfig>& GetFarmLandAllLevelCfgList(int32_t landId);
  Row<ResDef::FarmCropConfig> GetHomeFarmCropConfigById(int32_t cropId);
  uint32_t GetCropGrowCycleTime(int32_t cropId);  // seconds from sowing to ripe
  const RowList<ResDef::FarmSeedConfig>& GetSeedList();
  Row<ResDef::FarmSeedConfig> GetSeedConfgiByItemID(int32_t itemId);  // logs
  const RowList<ResDef::FarmManureConfig>& GetAllHomeFarmManureConfig();
  Row<ResDef::FarmManureConfig> GetFarmManureConfig(int32_t manureId);  // logs

  // --- The workshop
  Row<ResDef::FarmSeedProcessingConfig> GetSeedProcessingCfg();
  RowList<ResDef::FarmProcessWeightConfig> GetFarmProcessWeightCfgList();  // those that are shown

  // --- Decorations. Types with a parent type have a tab in the editor.
  const RowList<ResDef::HomeDecorationConfig>& GetAllDecorationCfgLis();
  Row<ResDef::HomeDecorationConfig> GetDecorationConfig(int32_t id);  // logs
  const RowList<ResDef::HomeDecorationTypeConfig>& GetAllDecorationTypeConfigList();
  Row<ResDef::HomeDecorationTypeConfig> GetDecorationTypeCfg(int32_t type);  // logs; none without a parent type
  RowList<ResDef::HomeDecorationTypeConfig> GetDecorationTypeCfgListByBigType(int32_t parentType);
  const RowList<ResDef::HomeDecorationParentTypeConfig>& GetAllDecorationParentTypeCfgList();
  const RowList<ResDef::HomeThemeConfig>& GetHomeThemeCfgList();
  const List<int32_t>& GetHomeThemeDecorationCfgList(int32_t themeId);  // ids of its decorations

  // --- Levels of the farm, its prosperity and its statue
  Row<ResDef::HomeLevelConfig> GetHomeLevelConfig(int32_t level);
  const RowList<ResDef::ProsperousLevelConfig>& GetProsperousLevelConfigList();
  Row<ResDef::ProsperousLevelConfig> GetProsperousLevelCfg(int32_t level);
  int32_t GetHomeFarmBoomDegreeMaxLevel();
  // The level that so much prosperity reaches; the last one stays.
  int32_t GetLevelByProsperousVal(int32_t value);
  Row<ResDef::HomeGodStatueUpLevelConfig> GetHomeGodStatueUpLevelCfg(int32_t level);  // logs
  int32_t GetHomeGodStatueMaxLevel();
  const RowList<ResDef::HomeGodStatueEffectDescConfig>& GetHomeGodStatueEffectDescConfigList();

  // --- The dog, and what helps it or thieves
  Row<ResDef::HomeDogConfig> GetDogCfg(int32_t id);                      // logs
  Row<ResDef::HomeDogUpLvConfig> GetDogLevelCfg(int32_t level);          // none above the last one
  Row<ResDef::HomeStealItemConfig> GetStealItemConfig(uint32_t itemId);  // logs
  const RowList<ResDef::HomeStealItemConfig>& GetStealItemCfgByType(uint8_t buffType);
  RowList<ResDef::HomeStealItemConfig> GetDogFeedCfgList();

  // --- All of these log a missing row.
  Row<ResDef::HomeNpcConfig> GetHomeNPCConfig(int32_t id);
  Row<ResDef::HomeRandEventConfig> GetHomeRandEventConfig(int32_t eventId);
  Row<ResDef::HomePrivilegeConfig> GetHomePrivilegeConfig(int32_t id);
  Row<ResDef::HomePrivilegeGroupConfig> GetHomePrivilegeGroupConfig(int32_t id);
  Row<ResDef::HomeLogConfig> GetFarmLogConfigByType(uint8_t logId);
  const RowList<ResDef::HomeTaskConfig>& GetTaskConfigList();
  const RowList<ResDef::HomeRandEventConfig>& GetRandEventConfigList();

  // The picture in a bubble above a farm; empty when it has none.
  static std::string_view GetHomeRedPointIcon(HomeRedPointType type);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline HomeConfigMgr& HomeTables() { return HomeConfigMgr::Instance(); }

// The farm's numbers, from the table of its constants.
inline float FarmConstant(ResDef::HomeConstantType type) {
  return HomeConfigMgr::Instance().GetFarmFunValByType(type);
}
