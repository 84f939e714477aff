/*
 * Indexes the rows of build effects and fetters, and searches the rows of one condition or gear
 * list for a given build.
 */
#include "game/tables/build_config_mgr.h"

using namespace ResDef;

BuildConfigMgr::BuildConfigMgr()
    : m_dicEffectGroupCfg(&AffixEffectGroupCfg::EffectGroupID),
      m_skillEffectCfgList(&AffixSkillEffectCfg::SkillEffectId) {}

BuildFetterCfgMgr::BuildFetterCfgMgr()
    : m_dicBuildFetterCfg(&BuildFetterCfg::FetterID),
      m_dicBuildCondCfg(&BuildFetterCondCfg::BuildConLibID),
      m_dicBuildGearCfg(&BuildFetterGearCfg::GearID) {}

bool BuildFetterCfgMgr::CheckCurBuildIDIsValidInCond(uint32_t buildCondId, uint32_t buildId) {
  const auto& rows = GetBuildFetterCondCfgList(buildCondId);
  // False as well for an unknown buildCondId, since its list is empty.
  return std::any_of(rows.begin(), rows.end(), [buildId](auto row) { return row->BuildID == buildId; });
}

Ptr<const BuildFetterGearCfg> BuildFetterCfgMgr::GetBildFetterGearCfg(uint32_t gearId, uint32_t triggerBuildId) {
  for (Ptr<const BuildFetterGearCfg> row : GetBuildFetterGearCfgList(gearId)) {
    // The first row in the list wins if several name the same build.
    if (row->BuildID == triggerBuildId) return row;
  }
  return nullptr;
}
