// Pets and how they grow.
#pragma once

#include "battle/config/pet.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

// Owns the pets' tables. The rows it hands out, alone or in lists, are pointers into these tables,
// so they are valid only as long as the manager lives.
class PetConfigMgr {
 public:
  explicit PetConfigMgr(const TableReader& reader);
  void Check(ReferenceCheck& check, const ConfigSet& all) const;

  const PetBaseConfig* GetPetBaseConfig(uint32_t petId) const { return m_dicPetBaseConfig.TryGetValue(petId); }
  const PetShowConfig* GetPetShowCfg(uint32_t petId) const { return m_dicPetShowCfgs.TryGetValue(petId); }
  // The row that counts at this level.
  const PetUpLevelConfig* GetCurPetUpLevelConfig(uint32_t petId, int32_t level) const {
    // With rows for levels 1, 10 and 20, level 15 gives the row of 10 and level 0 gives null. This
    // relies on the file listing a pet's levels in rising order.
    return LastUpTo(m_dicPetUpLvConfig.Get(petId), &PetUpLevelConfig::Level, level);
  }
  // Null unless the pet has a row for exactly this star.
  const PetUpStarConfig* GetPetUpStarCfg(uint32_t petId, uint8_t star) const;
  // Returns a new list with each row whose Star is at most `star`, so star 2 gives the rows of
  // stars 1 and 2.
  RowList<PetUpStarConfig> GetAllPlantUpStarConfig(uint32_t id, int32_t star) const {
    return AllUpTo(m_dicUpStarCfg.Get(id), &PetUpStarConfig::Star, star);
  }
  // The builds of a pet with this number of stars.
  void GetCurPetUnlockBuildCfgs(uint32_t petId, uint8_t star, RowList<PetSkillUnlockConfig>& list) const;
  // The same as for plants: see BattlePlantCfgMgr.
  bool GetPetLvUpMultiplyingVal(uint32_t type, int32_t level, FP& growthRatioVal) const;
  List<ResAttrImpactData> GetPetLvUpAttrConfig(uint32_t petId, int32_t level) const;

 private:
  ResDictionary<uint32_t, PetBaseConfig> m_dicPetBaseConfig;
  ResDictionaryList<uint32_t, PetUpLevelConfig> m_dicPetUpLvConfig;
  ResDictionaryList<uint32_t, PetUpStarConfig> m_dicUpStarCfg;
  ResDictionaryList<uint32_t, PetSkillUnlockConfig> m_dicPetUnlockSkillConfig;
  // Keyed by level alone, so all pets share these ratios.
  ResDictionary<int32_t, PetLvUpMultiplyingConfig> m_dicUpLvMultiCfgs;
  ResDictionary<uint32_t, PetShowConfig> m_dicPetShowCfgs;
};

}  // namespace BattleCore
