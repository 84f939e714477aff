// Builds that count as a set, and what the set gives, gear by gear.
#pragma once

#include <algorithm>

#include "config/rows/fetter.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

// Fetters are found singly, while conditions and gears come as lists, since several rows may share
// one number there.
class BuildFetterCfgMgr : public Singleton<BuildFetterCfgMgr> {
 public:
  Ptr<const ResDef::BuildFetterCfg> GetBuildFetterCfg(uint32_t fetterId) {
    return m_fetters.TryGetValue(fetterId);
  }
  const RowList<ResDef::BuildFetterCondCfg>& GetBuildFetterCondCfgList(uint32_t buildCondId) {
    return m_conditions.Rows(buildCondId);
  }
  bool CheckCurBuildIDIsValidInCond(uint32_t buildCondId, uint32_t buildId) {
    // Scans the rows of one condition; an unknown buildCondId has no rows, so the answer is false.
    return std::ranges::any_of(GetBuildFetterCondCfgList(buildCondId),
                               [&](const auto& row) { return row->BuildID == buildId; });
  }
  const RowList<ResDef::BuildFetterGearCfg>& GetBuildFetterGearCfgList(uint32_t gearId) {
    return m_gears.Rows(gearId);
  }

 private:
  ResDictionary<uint32_t, ResDef::BuildFetterCfg> m_fetters{&ResDef::BuildFetterCfg::FetterID};
  // Rows with BuildID 4 and 9 under BuildConLibID 2 make the check for condition 2 true for both
  // builds.
  ResDictionaryList<uint32_t, ResDef::BuildFetterCondCfg> m_conditions{&ResDef::BuildFetterCondCfg::BuildConLibID};
  ResDictionaryList<uint32_t, ResDef::BuildFetterGearCfg> m_gears{&ResDef::BuildFetterGearCfg::GearID};
};
