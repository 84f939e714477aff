/*
 * Serves the rows of the home farm from dictionaries that live together in one Tables struct,
 * created with the manager. Many methods just pass a key on and differ in whether a miss is
 * logged: kSilent suppresses the line. Others derive an answer from several rows, such as the
 * growing time of a crop or the level for an amount of prosperity. Whole tables and ready-made
 * groups come back by reference, filtered or joined lists as new ones by value. Level searches
 * rely on the rows being in ascending order.
 */
#include "game/tables/home_config_mgr.h"

#include "config/rows/farm.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

// Members are initialised in the order of their declaration. A dictionary built from another one,
// such as LevelsOfLand, SeedsByItem or StealItemsByBuff, must therefore stay below its source.
struct HomeConfigMgr::Tables {
  ResDictionary<int32_t, HomeConstantConfig> Constants{&HomeConstantConfig::Type};

  ResDictionary<int32_t, FarmLandConfig> Lands{&FarmLandConfig::LandID};
  // Level numbers repeat from land to land, so only land and level together name a row.
  ResDictionary2<int32_t, int32_t, FarmLandLevelConfig> LandLevels{&FarmLandLevelConfig::LandID,
                                                                   &FarmLandLevelConfig::LandLevel};
  ResDictionaryList<int32_t, FarmLandLevelConfig> LevelsOfLand{LandLevels, &FarmLandLevelConfig::LandID};
  ResDictionary<int32_t, FarmCropConfig> Crops{&FarmCropConfig::CropID};
  ResDictionary2<int32_t, int32_t, FarmCropLifeCycleConfig> Stages{&FarmCropLifeCycleConfig::LifeCycleID,
                                                                   &FarmCropLifeCycleConfig::LifeCycleType};
  ResDictionary<int32_t, FarmSeedConfig> Seeds{&FarmSeedConfig::ID};
  // A second index on the rows of Seeds: the same seed can be found by its own ID or by its item.
  ResDictionary<int32_t, FarmSeedConfig> SeedsByItem{Seeds, &FarmSeedConfig::ItemID};
  ResDictionary<int32_t, FarmManureConfig> Manures{&FarmManureConfig::ManureID};
  ResDictionary<int32_t, FarmSeedProcessingConfig> Processing{&FarmSeedProcessingConfig::CostGoal};
  ResDictionary<int32_t, FarmProcessWeightConfig> Weights{&FarmProcessWeightConfig::ItemID};

  ResDictionary<int32_t, HomeDecorationConfig> Decorations{&HomeDecorationConfig::ID};
  ResDictionary<int32_t, HomeDecorationTypeConfig> DecorationTypes{&HomeDecorationTypeConfig::Type};
  ResDictionary<int32_t, HomeDecorationParentTypeConfig> ParentTypes{&HomeDecorationParentTypeConfig::ParentType};
  ResDictionary<int32_t, HomeThemeConfig> Themes{&HomeThemeConfig::ThemeID};
  // A plain list without a key, because one theme has many decorations; they are grouped by theme
  // in DecorationsOfTheme.
  ResList<HomeThemeDecorationConfig> ThemeDecorations;
  Dict<int32_t, List<int32_t>> DecorationsOfTheme;  // filled with the first question

  ResDictionary<int32_t, HomeLevelConfig> FarmLevels{&HomeLevelConfig::Level};
  ResDictionary<int32_t, ProsperousLevelConfig> ProsperityLevels{&ProsperousLevelConfig::ProsperousLevel};
  ResDictionary<int32_t, HomeGodStatueUpLevelConfig> StatueLevels{&HomeGodStatueUpLevelConfig::GodStatueLevel};
  ResDictionary<int32_t, HomeGodStatueEffectDescConfig> StatueEffects{
      &HomeGodStatueEffectDescConfig::GodStatueLevel};

  ResDictionary<int32_t, HomeDogConfig> Dogs{&HomeDogConfig::DogID};
  ResDictionary<int32_t, HomeDogUpLvConfig> DogLevels{&HomeDogUpLvConfig::Level};
  ResDictionary<uint32_t, HomeStealItemConfig> StealItems{&HomeStealItemConfig::ItemID};
  ResDictionaryList<uint8_t, HomeStealItemConfig> StealItemsByBuff{StealItems, &HomeStealItemConfig::BuffType};

  ResDictionary<int32_t, HomeNpcConfig> Figures{&HomeNpcConfig::ID};
  ResDictionary<int32_t, HomeRandEventConfig> Events{&HomeRandEventConfig::EventID};
  ResDictionary<int32_t, HomePrivilegeConfig> Privileges{&HomePrivilegeConfig::PrivilegeID};
  ResDictionary<int32_t, HomePrivilegeGroupConfig> PrivilegeGroups{&HomePrivilegeGroupConfig::PrivilegeGroupID};
  ResDictionary<int32_t, HomeLogConfig> Logs{&HomeLogConfig::LogID};
  ResDictionary<int32_t, HomeTaskConfig> Tasks{&HomeTaskConfig::TaskID};
};

// Collects the matching rows in table order. The test gets the row itself, while the result holds
// its Ptr, so no row is copied and the caller may reorder the list freely.
template <class T, class F>
static RowList<T> Where(const RowList<T>& rows, F isWanted) {
  RowList<T> wanted;
  std::ranges::copy_if(rows, std::back_inserter(wanted), [&](Ptr<const T> row) { return isWanted(*row); });
  return wanted;
}

HomeConfigMgr::HomeConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// The header only declares Tables, so the destructor has to be defined below the full struct.
HomeConfigMgr::~HomeConfigMgr() = default;

float HomeConfigMgr::GetFarmFunValByType(HomeConstantType type) {
  // A missing constant is not logged, and callers can't tell it from a row whose Param is 0.
  const auto row = m_tables->Constants.TryGetValue(static_cast<int32_t>(type), kSilent);
  return row ? row->Param : 0;
}

const RowList<FarmLandConfig>& HomeConfigMgr::GetAllFarmLandCfgList() { return m_tables->Lands.RawList(); }
Ptr<const FarmLandConfig> HomeConfigMgr::GetHomeFarmLandConfigById(int32_t landId) {
  return m_tables->Lands.TryGetValue(landId, kSilent);
}
Ptr<const FarmLandLevelConfig> HomeConfigMgr::GetFarmLandLvCfgByLevel(int32_t landId, int32_t level) {
  return m_tables->LandLevels.TryGetValue(landId, level, kSilent);
}
const RowList<FarmLandLevelConfig>& HomeConfigMgr::GetFarmLandAllLevelCfgList(int32_t landId) {
  return m_tables->LevelsOfLand.Rows(landId);
}
Ptr<const FarmCropConfig> HomeConfigMgr::GetHomeFarmCropConfigById(int32_t cropId) {
  return m_tables->Crops.TryGetValue(cropId, kSilent);
}
// Adds the CostTime of the seed stage and the two growing stages. With 60, 300 and 600 seconds the
// result is 960. Any other stage of the life cycle doesn't count, and an unknown crop gives 0.
uint32_t HomeConfigMgr::GetCropGrowCycleTime(int32_t cropId) {
  const auto crop = GetHomeFarmCropConfigById(cropId);
  if (!crop) return 0;
  using enum FarmCropLifeCycleType;
  uint32_t seconds = 0;
  for (FarmCropLifeCycleType type :
       {CROP_LIFE_CYCLE_TYPE_SEED, CROP_LIFE_CYCLE_TYPE_GROW_1, CROP_LIFE_CYCLE_TYPE_GROW_2}) {
    // Stages are found by the crop's LifeCycleID, not its CropID, so crops with the same life
    // cycle share them. A stage without a row adds nothing to the sum.
    const auto stage = m_tables->Stages.TryGetValue(crop->LifeCycleID, static_cast<int32_t>(type), kSilent);
    if (stage) seconds += stage->CostTime;
  }
  return seconds;
}
const RowList<FarmSeedConfig>& HomeConfigMgr::GetSeedList() { return m_tables->Seeds.RawList(); }
Ptr<const FarmSeedConfig> HomeConfigMgr::GetSeedConfgiByItemID(int32_t itemId) {
  return m_tables->SeedsByItem.TryGetValue(itemId);
}
const RowList<FarmManureConfig>& HomeConfigMgr::GetAllHomeFarmManureConfig() {
  return m_tables->Manures.RawList();
}
Ptr<const FarmManureConfig> HomeConfigMgr::GetFarmManureConfig(int32_t manureId) {
  return m_tables->Manures.TryGetValue(manureId);
}

Ptr<const FarmSeedProcessingConfig> HomeConfigMgr::GetSeedProcessingCfg() {
  const auto& rows = m_tables->Processing.RawList();
  // Only the first row is used, whatever its CostGoal. The check for an empty table must come
  // first, as front() needs an element.
  return rows.empty() ? nullptr : rows.front();
}
RowList<FarmProcessWeightConfig> HomeConfigMgr::GetFarmProcessWeightCfgList() {
  return Where(m_tables->Weights.RawList(), [](const auto& row) { return row.ShowType == 1; });
}

const RowList<HomeDecorationConfig>& HomeConfigMgr::GetAllDecorationCfgLis() {
  return m_tables->Decorations.RawList();
}
Ptr<const HomeDecorationConfig> HomeConfigMgr::GetDecorationConfig(int32_t id) {
  return m_tables->Decorations.TryGetValue(id);
}
const RowList<HomeDecorationTypeConfig>& HomeConfigMgr::GetAllDecorationTypeConfigList() {
  return m_tables->DecorationTypes.RawList();
}
Ptr<const HomeDecorationTypeConfig> HomeConfigMgr::GetDecorationTypeCfg(int32_t type) {
  const auto row = m_tables->DecorationTypes.TryGetValue(type);
  // A type with ParentType 0 is answered like a missing one, but without a line in the log, since
  // its row was found. It still appears in GetAllDecorationTypeConfigList.
  return row && row->ParentType != 0 ? row : nullptr;
}
RowList<HomeDecorationTypeConfig> HomeConfigMgr::GetDecorationTypeCfgListByBigType(int32_t parentType) {
  // Asking for parent type 0 lists exactly the types that GetDecorationTypeCfg withholds.
  return Where(m_tables->DecorationTypes.RawList(),
               [parentType](const auto& row) { return row.ParentType == parentType; });
}
const RowList<HomeDecorationParentTypeConfig>& HomeConfigMgr::GetAllDecorationParentTypeCfgList() {
  return m_tables->ParentTypes.RawList();
}
const RowList<HomeThemeConfig>& HomeConfigMgr::GetHomeThemeCfgList() { return m_tables->Themes.RawList(); }
const List<int32_t>& HomeConfigMgr::GetHomeThemeDecorationCfgList(int32_t themeId) {
  auto& ofTheme = m_tables->DecorationsOfTheme;
  // The first call groups all rows by theme, and later calls only search the result. Within a
  // theme the decorations keep the order of the table.
  if (ofTheme.Empty()) {
    for (const auto& row : m_tables->ThemeDecorations.RawList())
      ofTheme[row->ThemeID].push_back(row->DecorationID);
  }
  // The method returns a reference, so the answer for an unknown theme must outlive the call.
  // Searching with Find also avoids adding an empty entry for that theme.
  static const List<int32_t> kNone;
  const List<int32_t>* ids = ofTheme.Find(themeId);
  return ids ? *ids : kNone;
}

Ptr<const HomeLevelConfig> HomeConfigMgr::GetHomeLevelConfig(int32_t level) {
  return m_tables->FarmLevels.TryGetValue(level, kSilent);
}
const RowList<ProsperousLevelConfig>& HomeConfigMgr::GetProsperousLevelConfigList() {
  return m_tables->ProsperityLevels.RawList();
}
Ptr<const ProsperousLevelConfig> HomeConfigMgr::GetProsperousLevelCfg(int32_t level) {
  return m_tables->ProsperityLevels.TryGetValue(level, kSilent);
}
int32_t HomeConfigMgr::GetHomeFarmBoomDegreeMaxLevel() {
  const auto& rows = GetProsperousLevelConfigList();
  // The last row counts as the highest level, which holds only while the table ascends. An empty
  // table gives 0.
  return rows.empty() ? 0 : rows.back()->ProsperousLevel;
}
// Walks up the thresholds until one is equal to or above the value. With levels 1, 2 and 3 at 0,
// 100 and 300, a value of 100 gives 2 at once; 250 passes 100, stops at 300 and gives 3 - 1 = 2;
// 500 passes every row and gives the highest level, 3. The rows must ascend in ProsperousVal.
int32_t HomeConfigMgr::GetLevelByProsperousVal(int32_t value) {
  for (const auto& row : GetProsperousLevelConfigList()) {
    if (value == row->ProsperousVal) return row->ProsperousLevel;
    // Subtracting 1 relies on level numbers without gaps. A value below the first threshold gives
    // the number before the first level, so 0 when the levels begin at 1.
    if (value < row->ProsperousVal) return row->ProsperousLevel - 1;
  }
  return GetHomeFarmBoomDegreeMaxLevel();
}
Ptr<const HomeGodStatueUpLevelConfig> HomeConfigMgr::GetHomeGodStatueUpLevelCfg(int32_t level) {
  return m_tables->StatueLevels.TryGetValue(level);
}
int32_t HomeConfigMgr::GetHomeGodStatueMaxLevel() {
  const auto& rows = m_tables->StatueLevels.RawList();
  // Takes the last row as the highest, so this table must ascend by level too.
  return rows.empty() ? 0 : rows.back()->GodStatueLevel;
}
const RowList<HomeGodStatueEffectDescConfig>& HomeConfigMgr::GetHomeGodStatueEffectDescConfigList() {
  return m_tables->StatueEffects.RawList();
}

Ptr<const HomeDogConfig> HomeConfigMgr::GetDogCfg(int32_t id) { return m_tables->Dogs.TryGetValue(id); }
Ptr<const HomeDogUpLvConfig> HomeConfigMgr::GetDogLevelCfg(int32_t level) {
  constexpr bool kIsQuiet = true;
  // A level without a row is an ordinary answer here, so it isn't logged.
  return m_tables->DogLevels.TryGetValue(level, kIsQuiet);
}
Ptr<const HomeStealItemConfig> HomeConfigMgr::GetStealItemConfig(uint32_t itemId) {
  return m_tables->StealItems.TryGetValue(itemId);
}
const RowList<HomeStealItemConfig>& HomeConfigMgr::GetStealItemCfgByType(uint8_t buffType) {
  return m_tables->StealItemsByBuff.Rows(buffType);
}
// Joins two buff groups into a new list. The order of the types in the loop decides the order of
// the result: rows without a buff come first, then those of the DEFINE type, each group as
// StealItemsByBuff holds it.
RowList<HomeStealItemConfig> HomeConfigMgr::GetDogFeedCfgList() {
  RowList<HomeStealItemConfig> rows;
  for (auto type :
       {STEALL_ITEM_BUFF_TYPE::STEALL_ITEM_BUFF_TYPE_NONE, STEALL_ITEM_BUFF_TYPE::STEALL_ITEM_BUFF_TYPE_DEFINE}) {
    for (const auto& row : GetStealItemCfgByType(static_cast<uint8_t>(type))) rows.push_back(row);
  }
  return rows;
}

Ptr<const HomeNpcConfig> HomeConfigMgr::GetHomeNPCConfig(int32_t id) { return m_tables->Figures.TryGetValue(id); }
Ptr<const HomeRandEventConfig> HomeConfigMgr::GetHomeRandEventConfig(int32_t eventId) {
  return m_tables->Events.TryGetValue(eventId);
}
Ptr<const HomePrivilegeConfig> HomeConfigMgr::GetHomePrivilegeConfig(int32_t id) {
  return m_tables->Privileges.TryGetValue(id);
}
Ptr<const HomePrivilegeGroupConfig> HomeConfigMgr::GetHomePrivilegeGroupConfig(int32_t id) {
  return m_tables->PrivilegeGroups.TryGetValue(id);
}
Ptr<const HomeLogConfig> HomeConfigMgr::GetFarmLogConfigByType(uint8_t logId) {
  // The number is matched against LogID, so it selects one row and not a group of them.
  return m_tables->Logs.TryGetValue(logId);
}
const RowList<HomeTaskConfig>& HomeConfigMgr::GetTaskConfigList() { return m_tables->Tasks.RawList(); }
const RowList<HomeRandEventConfig>& HomeConfigMgr::GetRandEventConfigList() { return m_tables->Events.RawList(); }

// The views refer to string literals and stay valid for the whole run. HOME_RED_POINT_TALK has no
// case of its own and gets the empty default, as does any unknown value.
std::string_view HomeConfigMgr::GetHomeRedPointIcon(HomeRedPointType type) {
  switch (type) {
    case HomeRedPointType::HOME_RED_POINT_COLLECT: return "zy_icon_shiqu";
    case HomeRedPointType::HOME_RED_POINT_ASSIST: return "zy_icon_xiezhu_2";
    default: return "";
  }
}
