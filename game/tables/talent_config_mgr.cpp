/*
 * Builds the indexes of talents by number and by level, and finds the special talent that applies
 * at a given level.
 */
#include "game/tables/talent_config_mgr.h"

#include "config/rows/talent.h"

TalentConfigMgr::TalentConfigMgr()
    : m_commonTalentDic(&Normal::TalentID),
      m_commonTalentLst(m_commonTalentDic, &Normal::LevelLimt),
      m_specialTalentDic(&Special::SPTalentID),
      m_specialLevelTalentDic(m_specialTalentDic, &Special::LevelLimt) {}

Ptr<const TalentConfigMgr::Special> TalentConfigMgr::GetPreTalentConfigByLevel(uint32_t level) {
  // With special talents at levels 5 and 10, level 7 tries 7, 6 and 5. Level 0 gives null at once.
  for (; level > 0; --level) {
    if (Ptr<const Special> row = GetSpecialTalentConfigByLevel(level)) return row;
  }
  return nullptr;
}
