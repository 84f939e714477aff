/*
 * Loads the pets' tables and answers what a pet has at a given star or level. Unlocks and stars
 * are found by walking the short list of a pet's rows, while growth combines the rows by level
 * with a ratio for each attribute type.
 */
#include "battle/config/pet_config_mgr.h"

#include "battle/config/config_set.h"
#include "battle/config/growth.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"

namespace BattleCore {

// The skillType of rows that unlock a build; GetCurPetUnlockBuildCfgs skips rows of other types.
constexpr uint8_t kUnlocksBuild = 2;

PetConfigMgr::PetConfigMgr(const TableReader& reader) {
  m_dicPetBaseConfig.Init(reader, &PetBaseConfig::PetID);
  m_dicPetUpLvConfig.Init(reader, &PetUpLevelConfig::PetID);
  m_dicUpStarCfg.Init(reader, &PetUpStarConfig::PetID);
  m_dicPetUnlockSkillConfig.Init(reader, &PetSkillUnlockConfig::PetID);
  m_dicUpLvMultiCfgs.Init(reader, &PetLvUpMultiplyingConfig::Level);
  m_dicPetShowCfgs.Init(reader, &PetShowConfig::PetID);
}

void PetConfigMgr::Check(ReferenceCheck& check, const ConfigSet& all) const {
  check.Check(m_dicPetBaseConfig.RawList(), &PetBaseConfig::SkillId, "SkillBaseConfg",
              [&](uint32_t id) { return all.Skill.GetSkillBaseConfig(id); });
}

const PetUpStarConfig* PetConfigMgr::GetPetUpStarCfg(uint32_t petId, uint8_t star) const {
  for (const PetUpStarConfig* row : m_dicUpStarCfg.Get(petId)) {
    // Only the exact star matches; there is no falling back to a lower one.
    if (row->Star == star) return row;
  }
  return nullptr;
}

void PetConfigMgr::GetCurPetUnlockBuildCfgs(uint32_t petId, uint8_t star,
                                            RowList<PetSkillUnlockConfig>& list) const {
  // The caller may reuse its list, so rows of an earlier call are dropped first.
  list.Clear();
  for (const PetSkillUnlockConfig* row : m_dicPetUnlockSkillConfig.Get(petId)) {
    // Unlocks add up: at star 3, rows with UnlockStar 1, 2 and 3 all count.
    if (row->skillType == kUnlocksBuild && row->UnlockStar <= star) list.Add(row);
  }
}

bool PetConfigMgr::GetPetLvUpMultiplyingVal(uint32_t type, int32_t level, FP& growthRatioVal) const {
  // Levels of 0 or less aren't looked up; GetGrowthRatio then gets null for the row.
  return GetGrowthRatio(level > 0 ? m_dicUpLvMultiCfgs.TryGetValue(level) : nullptr, type, growthRatioVal);
}

List<ResAttrImpactData> PetConfigMgr::GetPetLvUpAttrConfig(uint32_t petId, int32_t level) const {
  return SumUpGrowth(
      level, [&](int32_t each) { return GetCurPetUpLevelConfig(petId, each); },
      [&](uint32_t type) {
        FP ratio;
        // The ratio is that of the target level, not of the level whose row is being looked up.
        GetPetLvUpMultiplyingVal(type, level, ratio);
        return ratio;
      });
}

}  // namespace BattleCore
