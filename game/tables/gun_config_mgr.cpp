/*
 * Searches the levels and skills of the gun, using one dictionary with a row per level and one
 * that groups rows by SkillID.
 */
#include "game/tables/gun_config_mgr.h"

#include "config/rows/gun.h"

GunConfigMgr::GunConfigMgr() : m_gunLevelDict(&Level::Level), m_gunSkillDict(&Skill::SkillID) {}

Ptr<const GunConfigMgr::Level> GunConfigMgr::GetCurOrNextBreakLevelConfig(int32_t level) {
  // From level 7, with IsTuPo first at 1 on level 10, this asks for 7, 8, 9 and 10. A gap in the
  // levels ends the walk with none.
  Ptr<const Level> row = GetGunLevelConfig(level);
  while (row && row->IsTuPo != 1) row = GetGunLevelConfig(++level);
  return row;
}

RowList<ResDef::GunLevelConfig> GunConfigMgr::GetSortGunLevelLearnSkillCfgList() {
  RowList<Level> found;
  for (Ptr<const Level> row : m_gunLevelDict.RawList()) {
    if (row->UnlockSkill > 0) found.push_back(row);
  }
  // Sorts the new list, so the table keeps its own order.
  std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a->Level < b->Level; });
  return found;
}

Ptr<const ResDef::GunSkillConfig> GunConfigMgr::GetGunSkillConfig(int32_t skillID, int32_t skillLv) {
  for (Ptr<const Skill> row : GetGunSkillConfigList(skillID)) {
    if (row->SkillLevel == skillLv) return row;
  }
  return nullptr;
}

int32_t GunConfigMgr::GetGunMaxSkillLevel(int32_t skillID) {
  int32_t highest = 0;
  for (Ptr<const Skill> row : GetGunSkillConfigList(skillID)) highest = std::max(highest, row->SkillLevel);
  return highest;
}
