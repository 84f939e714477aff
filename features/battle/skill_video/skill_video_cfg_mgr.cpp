#include "features/battle/skill_video/skill_video_cfg_mgr.h"

#include "config/rows/skill_caster.h"
#include "config/tables/res_dictionary.h"

struct SkillVideoCfgMgr::Table {
  ResDictionary<uint32_t, ResDef::SkillVideoConfig> Videos{&ResDef::SkillVideoConfig::SkillID};
};

SkillVideoCfgMgr::SkillVideoCfgMgr() : m_table(std::make_unique<Table>()) {}
SkillVideoCfgMgr::~SkillVideoCfgMgr() = default;

std::string SkillVideoCfgMgr::GetVideoPath(uint32_t skillId) {
  auto row = m_table->Videos.TryGetValue(skillId, true);
  return row ? row->VideoPath : "";
}
