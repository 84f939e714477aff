/*
 * Answers questions about the weapons of plants, by plant or by the weapon's own id. Star rows are
 * keyed by weapon, so questions that start from a plant first find its weapon and then use that
 * id. While the tables are built, one pass over the star rows prepares two further indexes: the
 * stars that unlock a skill, and the star that replaces a given build. Steps for the whole
 * collection have tables of their own.
 */
#include "game/tables/plant_exc_config_mgr.h"

#include "config/rows/plant_weapon.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct PlantExcConfigMgr::Tables {
  Tables() {
    // Stars is declared further down but is already constructed, since members are initialized
    // before the constructor's body runs.
    for (Ptr<const PlantExclusiveStarConfig> row : Stars.RawList()) {
      // This also keeps a star out of Replacing if it names a build to replace but unlocks none.
      if (row->UnLockBuildId == 0) continue;
      Skills[row->ID].push_back(row);
      // The key is the build that gives way, not the new one. If two stars replace the same build,
      // the later row wins.
      if (row->replaceBuildId != 0) Replacing[row->replaceBuildId] = row;
    }
  }
  ResDictionary<int32_t, PlantExclusiveConfig> WeaponsByExcId{&PlantExclusiveConfig::ID};
  // Indexes the rows of WeaponsByExcId by plant, so it must be declared after it. StarsOf depends
  // on Stars in the same way.
  ResDictionary<int32_t, PlantExclusiveConfig> Weapons{WeaponsByExcId, &PlantExclusiveConfig::PlantID};
  ResDictionary2<int32_t, int32_t, PlantExclusiveStarConfig> Stars{&PlantExclusiveStarConfig::ID,
                                                                   &PlantExclusiveStarConfig::Star};
  ResDictionaryList<int32_t, PlantExclusiveStarConfig> StarsOf{Stars, &PlantExclusiveStarConfig::ID};
  ResDictionary<int32_t, PlantExclusiveLevelConfig> Levels{&PlantExclusiveLevelConfig::Level};
  ResDictionary<int32_t, PlantExclusiveCollectLevel> LevelSteps{&PlantExclusiveCollectLevel::Level};
  ResDictionary<int32_t, PlantExclusiveCollectStar> StarSteps{&PlantExclusiveCollectStar::Star};

  Dict<int32_t, RowList<PlantExclusiveStarConfig>> Skills;  // stars that unlock one, by weapon
  Dict<uint32_t, Ptr<const PlantExclusiveStarConfig>> Replacing;
};

PlantExcConfigMgr::PlantExcConfigMgr() : m_tables(std::make_unique<Tables>()) {}
PlantExcConfigMgr::~PlantExcConfigMgr() = default;

PlantExcConfigMgr::Weapon PlantExcConfigMgr::GetPlantExcWeaponBaseConfig(int32_t plantId) {
  return m_tables->Weapons.TryGetValue(plantId, true);
}
PlantExcConfigMgr::Weapon PlantExcConfigMgr::GetPlantExcWeaponBaseConfigByExcID(int32_t excId) {
  return m_tables->WeaponsByExcId.TryGetValue(excId, true);
}
uint32_t PlantExcConfigMgr::GetExcIdByPlantId(uint32_t plantId) {
  Weapon weapon = GetPlantExcWeaponBaseConfig(static_cast<int32_t>(plantId));
  return weapon ? static_cast<uint32_t>(weapon->ID) : 0;
}
int32_t PlantExcConfigMgr::GetPlantExcCfgMaxCnt() { return m_tables->Weapons.RawList().Count(); }

PlantExcConfigMgr::Star PlantExcConfigMgr::GetPlantExcWeaponUpStarConfig(uint32_t excId, uint32_t star) {
  return m_tables->Stars.TryGetValue(static_cast<int32_t>(excId), static_cast<int32_t>(star), true);
}
PlantExcConfigMgr::Star PlantExcConfigMgr::GetPlantExcStarCfgByPlantId(uint32_t plantId, int32_t star) {
  uint32_t excId = GetExcIdByPlantId(plantId);
  // An id of 0 means the plant has no weapon, so no star is looked up for it.
  return excId != 0 ? GetPlantExcWeaponUpStarConfig(excId, static_cast<uint32_t>(star)) : nullptr;
}
RowList<PlantExclusiveStarConfig> PlantExcConfigMgr::GetPlantExcWeaponUpStarConfigList(int32_t excId) {
  RowList<PlantExclusiveStarConfig> found;
  Weapon weapon = GetPlantExcWeaponBaseConfigByExcID(excId);
  if (!weapon) return found;
  for (Ptr<const PlantExclusiveStarConfig> row : m_tables->StarsOf.Rows(excId)) {
    // Stops at the first star above the limit, which relies on ascending stars. With a limit of 3
    // and rows 0 to 5, the list holds 1, 2 and 3; row 0 is skipped below.
    if (row->Star > weapon->StarLimit) break;
    if (row->Star > 0) found.push_back(row);
  }
  return found;
}
const RowList<PlantExclusiveStarConfig>& PlantExcConfigMgr::GetExcUpStarCfgList(int32_t plantId) {
  // Static, so the reference returned for a plant without a weapon or skills outlives the call.
  static const RowList<PlantExclusiveStarConfig> kNone;
  Weapon weapon = GetPlantExcWeaponBaseConfig(plantId);
  // Skills is keyed by the weapon's id, so plantId can't be used directly.
  const auto* rows = weapon ? m_tables->Skills.Find(weapon->ID) : nullptr;
  return rows ? *rows : kNone;
}
PlantExcConfigMgr::Star PlantExcConfigMgr::GetReplaceStarCfg(uint32_t buildId) {
  return m_tables->Replacing.Get(buildId);
}
Ptr<const PlantExclusiveLevelConfig> PlantExcConfigMgr::GetPlantExcWeaponUpLevelConfig(int32_t level) {
  return m_tables->Levels.TryGetValue(level, true);
}

const RowList<PlantExclusiveCollectLevel>& PlantExcConfigMgr::GetPlantExclusiveCollectLevelList() {
  return m_tables->LevelSteps.RawList();
}
Ptr<const PlantExclusiveCollectLevel> PlantExcConfigMgr::GetPlantExclusiveCollectLevel(int32_t level) {
  // Finds the step with exactly this level; to find the highest step reached, walk the list
  // instead.
  return m_tables->LevelSteps.TryGetValue(level, true);
}
const RowList<PlantExclusiveCollectStar>& PlantExcConfigMgr::GetPlantExclusiveCollectStarList() {
  return m_tables->StarSteps.RawList();
}
Ptr<const PlantExclusiveCollectStar> PlantExcConfigMgr::GetPlantExclusiveCollectStar(int32_t star) {
  return m_tables->StarSteps.TryGetValue(star, true);
}
