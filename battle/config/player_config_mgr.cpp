/*
 * Checks that the skills named by fashions exist, and finds engraving rows either for one exact
 * level or for all levels reached.
 */
#include "battle/config/player_config_mgr.h"

#include "battle/config/config_set.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"

namespace BattleCore {

void FashionConfigMgr::Check(ReferenceCheck& check, const ConfigSet& all) const {
  check.Check(m_dictFashion.RawList(), &FashionConfig::RelationSkillID, "SkillBaseConfg",
              [&](uint32_t id) { return all.Skill.GetSkillBaseConfig(id); });
}

const ElementEngraveLevelConfig* KeYinConfigMgr::GetElementEngraveLevelCfgByEngraveID(int32_t engraveID,
                                                                                      int32_t lv) const {
  for (const ElementEngraveLevelConfig* row : m_dictEngrave.Get(engraveID)) {
    // Only the exact level matches, and the first such row in the file wins; otherwise the result
    // is null.
    if (row->EngraveLv == lv) return row;
  }
  return nullptr;
}

RowList<ElementEngraveLevelConfig> KeYinConfigMgr::GetElementEngraveLevelBuildBox(int32_t engraveID,
                                                                                  int32_t lv) const {
  RowList<ElementEngraveLevelConfig> found;
  for (const ElementEngraveLevelConfig* row : m_dictEngrave.Get(engraveID)) {
    // Levels add up: at level 5 a row of level 3 counts too, but only if its BoxLibId or BuildID
    // isn't 0. Rows keep the order of the file.
    if (row->EngraveLv <= lv && (row->BoxLibId || row->BuildID)) found.Add(row);
  }
  return found;
}

}  // namespace BattleCore
