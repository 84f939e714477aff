/*
 * Answers questions about pets from tables indexed by pet, slot or level. Single rows come from a
 * keyed lookup or a short walk over the pet's rows, while questions up to a level or star collect
 * rows into a new list. The attributes gained by levelling take two steps: one row is gathered for
 * each level, then its values are scaled by a ratio from the growth table. That ratio belongs to
 * the level asked about, so a result can't be carried on to the next level by adding one row.
 */
#include "game/tables/pet_config_mgr.h"

#include "config/rows/pet.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/level_rows.h"

using namespace ResDef;

struct PetConfigMgr::Tables {
  ResDictionary<uint32_t, PetBaseConfig> Pets{&PetBaseConfig::PetID};
  ResDictionary<uint32_t, PetShowConfig> Looks{&PetShowConfig::PetID};
  ResDictionary<uint32_t, PetSlotConfig> Slots{&PetSlotConfig::SlotID};
  ResDictionaryList<uint32_t, PetUpLevelConfig> Levels{&PetUpLevelConfig::PetID};
  ResDictionary<int32_t, PetLvUpMultiplyingConfig> Growths{&PetLvUpMultiplyingConfig::Level};
  ResDictionary<int32_t, PetLvUpCostConfig> LevelCosts{&PetLvUpCostConfig::Level};
  ResDictionaryList<uint32_t, PetUpStarConfig> Stars{&PetUpStarConfig::PetID};
  ResDictionaryList<uint32_t, PetSkillUnlockConfig> Skills{&PetSkillUnlockConfig::PetID};
};

PetConfigMgr::PetConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Defaulted here, where Tables is complete, because unique_ptr can't delete a type that the header
// only declares.
PetConfigMgr::~PetConfigMgr() = default;

Ptr<const PetBaseConfig> PetConfigMgr::GetPetBaseCfg(uint32_t petId) { return m_tables->Pets.TryGetValue(petId); }
const RowList<PetBaseConfig>& PetConfigMgr::GetAllPetCfg() { return m_tables->Pets.RawList(); }
Ptr<const PetShowConfig> PetConfigMgr::GetPetShowCfg(uint32_t petId) { return m_tables->Looks.TryGetValue(petId); }
Ptr<const PetSlotConfig> PetConfigMgr::GetPetSlotCfg(uint32_t slotId) {
  return m_tables->Slots.TryGetValue(slotId);
}
const RowList<PetSlotConfig>& PetConfigMgr::GetAllPetSlotCfg() { return m_tables->Slots.RawList(); }

PetUpLevelConfig PetConfigMgr::GetPetUpLvCfg(uint32_t petId, int32_t level) {
  Ptr<const PetUpLevelConfig> last;
  for (Ptr<const PetUpLevelConfig> row : m_tables->Levels.Rows(petId)) {
    // Keeps the last match, so rows must be in ascending order of Level: with rows 1, 5 and 10,
    // level 7 gives row 5. Widening to 64 bits keeps the comparison signed for a negative level.
    if (int64_t{row->Level} <= level) last = row;
  }
  return last ? *last : PetUpLevelConfig();
}
RowList<PetUpLevelConfig> PetConfigMgr::GetPetLvUpExtraAttrConfig(uint32_t petId, int32_t level) {
  RowList<PetUpLevelConfig> rows = RowsOfLevels(m_tables->Levels.Rows(petId), level);
  // Levels before the pet's first row come as null, and GetPetLvUpAttrConfig dereferences the
  // entries unchecked.
  std::erase(rows, nullptr);
  return rows;
}

// Each level grows by its own row, but all by the factor of the last one.
List<ResAttrImpactData> PetConfigMgr::GetPetLvUpAttrConfig(uint32_t petId, int32_t level) {
  List<ResAttrImpactData> impacts;
  for (Ptr<const PetUpLevelConfig> row : GetPetLvUpExtraAttrConfig(petId, level)) {
    float growth = 0;
    GetPetLvUpMultiplyingVal(row->GrowthRatioType, level, growth);
    for (ResAttrImpactData impact : row->GrowImpactData) {
      if (impact.AddType == 0) continue;
      // Scales a copy, so the table's row stays as it was. When no ratio was found, growth is 0
      // and the entry is still added, with a value of 0.
      impact.Value *= growth;
      impacts.push_back(impact);
    }
  }
  return impacts;
}
bool PetConfigMgr::GetPetLvUpMultiplyingVal(uint32_t type, int32_t level, float& ratio) {
  ratio = 0;
  Ptr<const PetLvUpMultiplyingConfig> row = level > 0 ? m_tables->Growths.TryGetValue(level, true) : nullptr;
  // Types count from 1: with three ratios, type 3 reads index 2. Type 0 must be refused here, as
  // type - 1 would wrap around.
  if (!row || type == 0 || type > static_cast<uint32_t>(row->GrowthRatioVal.Count())) return false;
  ratio = row->GrowthRatioVal[type - 1];
  return true;
}
Ptr<const PetLvUpCostConfig> PetConfigMgr::GetPetLvUpCostCfg(int32_t level) {
  return m_tables->LevelCosts.TryGetValue(level);
}
RowList<PetLvUpCostConfig> PetConfigMgr::GetPetLvUpAllCostCfg(int32_t level) {
  RowList<PetLvUpCostConfig> costs;
  for (Ptr<const PetLvUpCostConfig> row : m_tables->LevelCosts.RawList()) {
    // A level's row holds the cost of leaving it, so level 4 gives rows 1, 2 and 3.
    if (row->Level < level) costs.push_back(row);
  }
  return costs;
}

Ptr<const PetUpStarConfig> PetConfigMgr::GetPetUpStarCfg(uint32_t petId, uint32_t star) {
  for (Ptr<const PetUpStarConfig> row : m_tables->Stars.Rows(petId)) {
    if (row->Star == star) return row;
  }
  return nullptr;
}
RowList<PetUpStarConfig> PetConfigMgr::GetAllPetUpStarConfig(uint32_t petId, uint32_t star) {
  RowList<PetUpStarConfig> stars;
  for (Ptr<const PetUpStarConfig> row : m_tables->Stars.Rows(petId)) {
    if (row->Star <= star) stars.push_back(row);
  }
  return stars;
}
const RowList<PetSkillUnlockConfig>& PetConfigMgr::GetPetSkillUnlockCfgs(uint32_t petId) {
  return m_tables->Skills.Rows(petId);
}
Ptr<const PetSkillUnlockConfig> PetConfigMgr::GetPetSkillUnlockConfig(uint32_t petId, uint32_t star) {
  for (Ptr<const PetSkillUnlockConfig> row : GetPetSkillUnlockCfgs(petId)) {
    // Matches the exact star only; a star between two unlocks gives null.
    if (row->UnlockStar == star) return row;
  }
  return nullptr;
}
