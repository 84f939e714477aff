// Which skills have a video.
#pragma once

#include <memory>
#include <string>

#include "core/singleton/singleton.h"

class SkillVideoCfgMgr : public Singleton<SkillVideoCfgMgr> {
 public:
  SkillVideoCfgMgr();
  ~SkillVideoCfgMgr();
  std::string GetVideoPath(uint32_t skillId);  // empty for a skill without a video

 private:
  struct Table;
  std::unique_ptr<Table> m_table;
};
