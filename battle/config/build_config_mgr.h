// Builds, the cards that players pick in a battle; fetters, which reward sets of them; and the perks they grant.
#pragma once

#include "battle/config/build.h"
#include "battle/config/player.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

// Finds builds in two ways, as lists for a group and as single rows by build ID. In all classes
// here a single look-up answers null for an unknown key, while a list look-up answers an empty
// list, which can be looped over without a test.
class BuildConfigMgr {
 public:
  explicit BuildConfigMgr(const TableReader& reader);
  // ConfigSet calls this at the end of its constructor, because `all` can only be asked once its
  // references to the managers are bound.
  void Check(ReferenceCheck& check, const ConfigSet& all) const;

  const RowList<BuildLibraryConfig>& GetBuildLibraryCfgList(uint32_t id) const {
    return m_dictBuildLibraryCfg.Get(id);
  }
  const RowList<BuildConfig>& GetBuildGroupCfgList(uint32_t id) const { return m_dictBuildGroupCfg.Get(id); }
  const BuildConfig* GetBuildConfig(uint32_t buildID) const { return m_dictBuildCfg.TryGetValue(buildID); }
  const AffixSkillEffectCfg* GetAffixSkillEffectCfg(uint32_t id) const {
    return m_dictSkillEffectCfg.TryGetValue(id);
  }
  const RowList<AffixEffectGroupCfg>& GetAffixSkillEffectGourpCfgs(uint32_t id) const {
    return m_dicEffectGroupCfg.Get(id);
  }

 private:
  ResDictionaryList<uint32_t, BuildLibraryConfig> m_dictBuildLibraryCfg;
  // Holds the same type of row as m_dictBuildCfg, under another key: one key leads to several
  // builds here and to at most one there.
  ResDictionaryList<uint32_t, BuildConfig> m_dictBuildGroupCfg;
  ResDictionary<uint32_t, BuildConfig> m_dictBuildCfg;
  ResDictionaryList<uint32_t, AffixEffectGroupCfg> m_dicEffectGroupCfg;
  ResDictionary<uint32_t, AffixSkillEffectCfg> m_dictSkillEffectCfg;
};

class BuildFetterCfgMgr {
 public:
  // The constructor reads all three tables, and nothing changes them afterwards. The member
  // pointers choose the key of each table. FetterID has one row, and of repeated ones the first
  // counts. BuildConLibID and GearID may repeat, as their rows are gathered into lists.
  explicit BuildFetterCfgMgr(const TableReader& reader) {
    m_dicBuildFetterCfg.Init(reader, &BuildFetterCfg::FetterID);
    m_dicBuildCondCfg.Init(reader, &BuildFetterCondCfg::BuildConLibID);
    m_dicBuildGearCfg.Init(reader, &BuildFetterGearCfg::GearID);
  }

  const BuildFetterCfg* GetBuildFetterCfg(uint32_t id) const { return m_dicBuildFetterCfg.TryGetValue(id); }
  const RowList<BuildFetterCondCfg>& GetBuildFetterCondCfgList(uint32_t id) const {
    return m_dicBuildCondCfg.Get(id);
  }
  const RowList<BuildFetterGearCfg>& GetBuildFetterGearCfgList(uint32_t id) const {
    return m_dicBuildGearCfg.Get(id);
  }

 private:
  ResDictionary<uint32_t, BuildFetterCfg> m_dicBuildFetterCfg;
  ResDictionaryList<uint32_t, BuildFetterCondCfg> m_dicBuildCondCfg;
  ResDictionaryList<uint32_t, BuildFetterGearCfg> m_dicBuildGearCfg;
};

// Answers from tables that it reads in its constructor. The keys of reward tasks are signed,
// unlike the other keys here.
class GamePlaySkillCfgMgr {
 public:
  explicit GamePlaySkillCfgMgr(const TableReader& reader);

  const GamePlaySkillCfg* GetGamePlaySkillCfg(uint32_t skillId) const {
    return m_dicSkillCfg.TryGetValue(skillId);
  }
  const RowList<GamePlayBoxLibCfg>& GetBoxLibCfgList(uint32_t id) const { return m_dicBoxLibCfgList.Get(id); }
  // 0 for a group without a row: then its builds that have a price are never offered.
  int32_t GetBuildGroupMaxPriceCfg(uint32_t skillGroupId) const;
  const RowList<GamePlayGearLibConfig>& GetGamePlayGearibCfgs(uint32_t id) const { return m_gearDic.Get(id); }
  const RowList<RewardTaskConfig>& GetRewardTaskGroupList(int32_t id) const {
    return m_dicRewardTaskGroupCfg.Get(id);
  }
  const RewardTaskConfig* GetRewardTaskConfig(int32_t taskID) const {
    return m_dicRewardTaskCfg.TryGetValue(taskID);
  }

 private:
  ResDictionary<uint32_t, GamePlaySkillCfg> m_dicSkillCfg;
  ResDictionaryList<uint32_t, GamePlayBoxLibCfg> m_dicBoxLibCfgList;
  ResDictionary<uint32_t, BuildGroupMaxPriceCfg> m_dicBuildGroupMaxPriceCfg;
  ResDictionaryList<uint32_t, GamePlayGearLibConfig> m_gearDic;
  // Reward tasks are kept both by group and by task ID, so that neither look-up has to search
  // through the other's rows.
  ResDictionaryList<int32_t, RewardTaskConfig> m_dicRewardTaskGroupCfg;
  ResDictionary<int32_t, RewardTaskConfig> m_dicRewardTaskCfg;
};

}  // namespace BattleCore
