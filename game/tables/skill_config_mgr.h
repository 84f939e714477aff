// Skills, and builds, which are what players choose in a battle (config/rows/skill.h, build.h). The battle reads
// its own tables.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct BuildConfig;
struct SkillBaseConfg;
struct SkillEffectGroupConfig;
struct SubSkillAttrConfig;
}  // namespace ResDef

class SkillConfigMgr : public Singleton<SkillConfigMgr> {
 public:
  SkillConfigMgr();
  ~SkillConfigMgr();

  // None, with a line in the log, when there is no such row.
  Ptr<const ResDef::SkillBaseConfg> GetSkillBaseConfig(uint32_t skillID);
  uint32_t GetSkillDispIdBySkillId(uint32_t skillId);  // 0: none
  uint32_t GetSkillIdByDispIdForEditor(
      int32_t skillDispId);  // the first skill that looks so; without one the number itself
  Ptr<const ResDef::BuildConfig> GetBuildConfig(uint32_t buildID);
  const RowList<ResDef::BuildConfig>& GetBuildConfigs();

  // The variants of an effect; empty when there are none. Which one is seen: client/skillview.
  const RowList<ResDef::SkillEffectGroupConfig>& GetEffectGroupConfigs(uint32_t groupID);
  const RowList<ResDef::SkillEffectGroupConfig>& PreloadEffectGroupConfigs();
  // What a sub-skill gains with each repetition, by rising StackNum.
  const RowList<ResDef::SubSkillAttrConfig>& GetSubSkillAttrConfigs(uint32_t skillID);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
