// Builds as windows show them: what they do (config/rows/build.h), and the fetters that some of them form together
// (config/rows/fetter.h). The battle reads its own.
#pragma once

#include "config/rows/build.h"
#include "config/rows/fetter.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class BuildConfigMgr : public Singleton<BuildConfigMgr> {
 public:
  BuildConfigMgr();
  // Empty without any.
  const RowList<ResDef::AffixEffectGroupCfg>& GetAffixSkillEffectGourpCfgs(uint32_t gourpId) {
    return m_dicEffectGroupCfg.Rows(gourpId);
  }
  Ptr<const ResDef::AffixSkillEffectCfg> GetAffixSkillEffectCfg(uint32_t effectId) {
    return m_skillEffectCfgList.TryGetValue(effectId);
  }

 private:
  ResDictionaryList<uint32_t, ResDef::AffixEffectGroupCfg> m_dicEffectGroupCfg;
  ResDictionary<uint32_t, ResDef::AffixSkillEffectCfg> m_skillEffectCfgList;
};

class BuildFetterCfgMgr : public Singleton<BuildFetterCfgMgr> {
 public:
  BuildFetterCfgMgr();
  Ptr<const ResDef::BuildFetterCfg> GetBuildFetterCfg(uint32_t fetterId) {
    return m_dicBuildFetterCfg.TryGetValue(fetterId);
  }
  // Which builds count for a fetter, and what it does with so many of them. Empty without any.
  const RowList<ResDef::BuildFetterCondCfg>& GetBuildFetterCondCfgList(uint32_t buildCondId) {
    return m_dicBuildCondCfg.Rows(buildCondId);
  }
  bool CheckCurBuildIDIsValidInCond(uint32_t buildCondId, uint32_t buildId);
  const RowList<ResDef::BuildFetterGearCfg>& GetBuildFetterGearCfgList(uint32_t gearId) {
    return m_dicBuildGearCfg.Rows(gearId);
  }
  // The step that this build has brought; none when it brought none.
  Ptr<const ResDef::BuildFetterGearCfg> GetBildFetterGearCfg(uint32_t gearId, uint32_t triggerBuildId);

 private:
  ResDictionary<uint32_t, ResDef::BuildFetterCfg> m_dicBuildFetterCfg;
  ResDictionaryList<uint32_t, ResDef::BuildFetterCondCfg> m_dicBuildCondCfg;
  ResDictionaryList<uint32_t, ResDef::BuildFetterGearCfg> m_dicBuildGearCfg;
};
