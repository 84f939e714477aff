/*
 * Looks up skills, builds, effect variants and the steps of sub-skills. Skills, builds and effect
 * groups are members of Tables and are created with it, whereas the sub-skill steps are read at
 * the first request for them. They are checked and grouped by skill during that read, and later
 * requests use the stored result.
 */
#include "game/tables/skill_config_mgr.h"

#include <optional>

#include "config/rows/build.h"
#include "config/rows/skill.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct SkillConfigMgr::Tables {
  ResDictionary<uint32_t, SkillBaseConfg> Skills{&SkillBaseConfg::SkillID};
  ResDictionary<uint32_t, BuildConfig> Builds{&BuildConfig::BuildID};
  ResDictionaryList<uint32_t, SkillEffectGroupConfig> EffectGroups{&SkillEffectGroupConfig::EffectGroupID};
  // Empty means not read yet, which differs from a dictionary without entries: that one has been
  // read, or the reading failed.
  std::optional<Dict<uint32_t, RowList<SubSkillAttrConfig>>> SubSkills;

  void ReadSubSkills() {
    // Comes before the read so that a failure leaves an empty dictionary behind. Later requests
    // then find no steps, and don't try to read again.
    SubSkills.emplace();
    auto rows = ResBinUtil::ReadResBin<SubSkillAttrConfig>();
    if (!rows) return VqLogger::EditorFatal("subskill attr config failed");
    for (Ptr<const SubSkillAttrConfig> row : *rows) {
      RowList<SubSkillAttrConfig>& steps = (*SubSkills)[row->SkillID];
      // Keeps StackNum strictly rising within a skill, which callers of GetSubSkillAttrConfigs
      // rely on. Rows with 1, 2, 2, 3 keep 1, 2, 3, and the second 2 is logged and dropped; with
      // 1, 3, 2 the late 2 is dropped too.
      if (steps.empty() || steps.back()->StackNum < row->StackNum) {
        steps.push_back(row);
      } else {
        VqLogger::EditorFatal("invalid sub skill attr config, 重复SubSkillId[{0}] 叠加次数[{1}]", row->SkillID,
                              row->StackNum);
      }
    }
  }
};

SkillConfigMgr::SkillConfigMgr() : m_tables(std::make_unique<Tables>()) {}
SkillConfigMgr::~SkillConfigMgr() = default;

Ptr<const SkillBaseConfg> SkillConfigMgr::GetSkillBaseConfig(uint32_t skillID) {
  Ptr<const SkillBaseConfg> row = m_tables->Skills.TryGetValue(skillID);
  if (!row) VqLogger::Error("get config {0} fail id {1}!", "ResDef.SkillBaseConfg", skillID);
  return row;
}
uint32_t SkillConfigMgr::GetSkillDispIdBySkillId(uint32_t skillId) {
  Ptr<const SkillBaseConfg> row = GetSkillBaseConfig(skillId);
  return row ? row->SkillDispID : 0;
}
uint32_t SkillConfigMgr::GetSkillIdByDispIdForEditor(int32_t skillDispId) {
  for (const Ptr<const SkillBaseConfg>& row : m_tables->Skills.RawList()) {
    // Compared in 64 bits, so that a negative skillDispId doesn't match a large unsigned number
    // with the same bits.
    if (static_cast<int64_t>(row->SkillDispID) == skillDispId) return row->SkillID;
  }
  return static_cast<uint32_t>(skillDispId);
}
Ptr<const BuildConfig> SkillConfigMgr::GetBuildConfig(uint32_t buildID) {
  return m_tables->Builds.TryGetValue(buildID);
}
const RowList<BuildConfig>& SkillConfigMgr::GetBuildConfigs() { return m_tables->Builds.RawList(); }

const RowList<SkillEffectGroupConfig>& SkillConfigMgr::GetEffectGroupConfigs(uint32_t groupID) {
  return m_tables->EffectGroups.Rows(groupID);
}
const RowList<SkillEffectGroupConfig>& SkillConfigMgr::PreloadEffectGroupConfigs() {
  return m_tables->EffectGroups.RawList();
}
const RowList<SubSkillAttrConfig>& SkillConfigMgr::GetSubSkillAttrConfigs(uint32_t skillID) {
  // Static because a reference to it is returned, which must outlive the call.
  static const RowList<SubSkillAttrConfig> kNone;
  if (!m_tables->SubSkills) m_tables->ReadSubSkills();
  const RowList<SubSkillAttrConfig>* rows = m_tables->SubSkills->Find(skillID);
  return rows ? *rows : kNone;
}
