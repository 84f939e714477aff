// Skills: what they cost and do, and how they run and look.
#pragma once

#include "battle/config/res_dictionary.h"
#include "battle/config/skill.h"
#include "battle/display/skill_disp.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

class SkillConfigMgr {
 public:
  explicit SkillConfigMgr(const TableReader& reader);
  void Check(ReferenceCheck& check, const ConfigSet& all) const;

  const SkillBaseConfg* GetSkillBaseConfig(uint32_t skillID) const {
    return m_dictSkillBaseConfig.TryGetValue(skillID);
  }
  // Whether the attributes of its caster don't matter to the skill.
  bool IgnoresAttributes(uint32_t skillID) const {
    const SkillBaseConfg* skill = GetSkillBaseConfig(skillID);
    return skill && skill->NotAffectByAttr == 1;
  }
  const SubSkillConfg* GetSubSkillConfig(uint32_t skillID) const {
    return m_dictSubSkillConfig.TryGetValue(skillID);
  }
  const GCDConfig* GetSkillGCDCfg(uint32_t id) const { return m_dictGCDCfgs.TryGetValue(id); }
  // The row that counts for this number of stacks. Below all rows it is the first one.
  const SubSkillAttrConfig* GetSubSkillAttrConfig(uint32_t skillID, int32_t stackNum) const;

 private:
  void InitSubSkillAttr(const TableReader& reader);

  ResDictionary<uint32_t, SkillBaseConfg> m_dictSkillBaseConfig;
  ResDictionary<uint32_t, SubSkillConfg> m_dictSubSkillConfig;
  ResDictionary<uint32_t, GCDConfig> m_dictGCDCfgs;
  std::vector<SubSkillAttrConfig> m_attrRows;
  FlatMap<uint32_t, RowList<SubSkillAttrConfig>> m_dictSubAttrData;  // by rising stack count
};

class SkillDispConfigMgr {
 public:
  explicit SkillDispConfigMgr(const TableReader& reader) : m_reader(reader) {}

  // The display data are read when a skill is first asked for. A skill without a file gets empty data, with a
  // report; a broken file counts as a fault of the tables.
  const SkillDispData& GetSkillDispData(int32_t skillDispId) const;
  // For the skill editor, which tries changes: from now on all battles get these data.
  void UpdateSkillDispDataFromEditor(int32_t skillDispId, SkillDispData dispData) const;

 private:
  TableReader m_reader;
  LoadOnce<SkillDispData> m_allSkillDispData;
};

}  // namespace BattleCore
