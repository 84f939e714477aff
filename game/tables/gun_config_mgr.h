// The levels of the player's gun, and the skills that some of them unlock (config/rows/gun.h).
//
// The row of a level holds what the gun gives then, and what the next level costs. The step away from a break
// level (IsTuPo) is a breakthrough.
#pragma once

#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct GunLevelConfig;
struct GunSkillConfig;
}  // namespace ResDef

class GunConfigMgr : public Singleton<GunConfigMgr> {
 public:
  using Level = ResDef::GunLevelConfig;
  using Skill = ResDef::GunSkillConfig;

  GunConfigMgr();

  // None, silently, when there is no such row.
  Ptr<const Level> GetGunLevelConfig(int32_t level) { return m_gunLevelDict.TryGetValue(level, true); }
  // This level or the next one above it that ends in a breakthrough. None when the levels end before.
  Ptr<const Level> GetCurOrNextBreakLevelConfig(int32_t level);
  // The levels that unlock a skill, the lowest first.
  RowList<Level> GetSortGunLevelLearnSkillCfgList();

  const RowList<Skill>& GetGunSkillConfigList(int32_t skillID) { return m_gunSkillDict.Rows(skillID); }
  Ptr<const Skill> GetGunSkillConfig(int32_t skillID, int32_t skillLv);
  int32_t GetGunMaxSkillLevel(int32_t skillID);  // 0 for a skill without rows

 private:
  ResDictionary<int32_t, Level> m_gunLevelDict;
  ResDictionaryList<int32_t, Skill> m_gunSkillDict;
};
inline GunConfigMgr& GunTables() { return GunConfigMgr::Instance(); }
