/*
 * Loads the tables of builds with their effects, and in a second manager those of gameplay skills,
 * boxes, gears and reward tasks. Builds and reward tasks can be found both by group and by their
 * own id. Check follows the ids from library to group to effect group, and from the skill effects
 * into the skills, buffs and attribute libraries of the ConfigSet, so those managers must be built
 * first.
 */
#include "battle/config/build_config_mgr.h"

#include "battle/config/battle_config_mgr.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"

namespace BattleCore {

BuildConfigMgr::BuildConfigMgr(const TableReader& reader) {
  m_dictBuildLibraryCfg.Init(reader, &BuildLibraryConfig::LibraryID);
  m_dictBuildGroupCfg.Init(reader, &BuildConfig::GroupID);
  // The index by BuildID is made from the group table, so that one has to be loaded before it.
  m_dictBuildCfg.Init(reader, m_dictBuildGroupCfg, &BuildConfig::BuildID);
  m_dicEffectGroupCfg.Init(reader, &AffixEffectGroupCfg::EffectGroupID);
  m_dictSkillEffectCfg.Init(reader, &AffixSkillEffectCfg::SkillEffectId);
}

void BuildConfigMgr::Check(ReferenceCheck& check, const ConfigSet& all) const {
  // Groups are lists, and an unknown id gives an empty one, so being filled is what proves that
  // the group exists.
  check.Check(m_dictBuildLibraryCfg.RawList(), &BuildLibraryConfig::GroupID, "BuildConfig",
              [&](uint32_t id) { return !GetBuildGroupCfgList(id).Empty(); });
  check.Check(m_dictBuildGroupCfg.RawList(), &BuildConfig::AffixEffectGroupID, "AffixEffectGroupCfg",
              [&](uint32_t id) { return !GetAffixSkillEffectGourpCfgs(id).Empty(); });
  const std::vector<AffixSkillEffectCfg>& effects = m_dictSkillEffectCfg.RawList();
  auto findBuff = [&](uint32_t id) { return all.Buff.GetBuffConfig(static_cast<int32_t>(id)); };
  check.Check(effects, &AffixSkillEffectCfg::AddSubSkillID, "SubSkillConfg",
              [&](uint32_t id) { return all.Skill.GetSubSkillConfig(id); });
  check.Check(effects, &AffixSkillEffectCfg::BuffID1, "BuffConfig", findBuff);
  check.Check(effects, &AffixSkillEffectCfg::BuffID2, "BuffConfig", findBuff);
  check.Check(effects, &AffixSkillEffectCfg::AttrLibraryID, "CommAttrLibConfig",
              [&](uint32_t id) { return !all.Attr.GetCommAttrLibCfg(id).Empty(); });
}

GamePlaySkillCfgMgr::GamePlaySkillCfgMgr(const TableReader& reader) {
  m_dicSkillCfg.Init(reader, &GamePlaySkillCfg::GPSkillId);
  m_dicBoxLibCfgList.Init(reader, &GamePlayBoxLibCfg::BoxLibId);
  m_dicBuildGroupMaxPriceCfg.Init(reader, &BuildGroupMaxPriceCfg::BuildGroupId);
  m_gearDic.Init(reader, &GamePlayGearLibConfig::ID);
  m_dicRewardTaskGroupCfg.Init(reader, &RewardTaskConfig::GroupID);
  // As with the builds, the groups must be loaded before the index by TaskID.
  m_dicRewardTaskCfg.Init(reader, m_dicRewardTaskGroupCfg, &RewardTaskConfig::TaskID);
}

int32_t GamePlaySkillCfgMgr::GetBuildGroupMaxPriceCfg(uint32_t skillGroupId) const {
  const BuildGroupMaxPriceCfg* row = m_dicBuildGroupMaxPriceCfg.TryGetValue(skillGroupId);
  // A group without a row gives 0, which callers can't tell from a row whose price is 0.
  return row ? row->MaxPrice : 0;
}

}  // namespace BattleCore
