// The tables of pets (config/rows/pet.h).
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct PetBaseConfig;
struct PetLvUpCostConfig;
struct PetShowConfig;
struct PetSkillUnlockConfig;
struct PetSlotConfig;
struct PetUpLevelConfig;
struct PetUpStarConfig;
struct ResAttrImpactData;
}  // namespace ResDef

class PetConfigMgr : public Singleton<PetConfigMgr> {
 public:
  PetConfigMgr();
  ~PetConfigMgr();

  // Most of these log what is missing.
  Ptr<const ResDef::PetBaseConfig> GetPetBaseCfg(uint32_t petId);
  const RowList<ResDef::PetBaseConfig>& GetAllPetCfg();
  Ptr<const ResDef::PetShowConfig> GetPetShowCfg(uint32_t petId);
  Ptr<const ResDef::PetSlotConfig> GetPetSlotCfg(uint32_t slotId);
  const RowList<ResDef::PetSlotConfig>& GetAllPetSlotCfg();

  // What holds from this level on; empty below the first row.
  ResDef::PetUpLevelConfig GetPetUpLvCfg(uint32_t petId, int32_t level);
  // The same for each level from 1 on, without those below the first row.
  RowList<ResDef::PetUpLevelConfig> GetPetLvUpExtraAttrConfig(uint32_t petId, int32_t level);
  // All that the levels up to this one add.
  List<ResDef::ResAttrImpactData> GetPetLvUpAttrConfig(uint32_t petId, int32_t level);
  bool GetPetLvUpMultiplyingVal(uint32_t type, int32_t level, float& ratio);
  Ptr<const ResDef::PetLvUpCostConfig> GetPetLvUpCostCfg(int32_t level);
  RowList<ResDef::PetLvUpCostConfig> GetPetLvUpAllCostCfg(int32_t level);  // what has been spent up to this level

  Ptr<const ResDef::PetUpStarConfig> GetPetUpStarCfg(uint32_t petId, uint32_t star);      // silent
  RowList<ResDef::PetUpStarConfig> GetAllPetUpStarConfig(uint32_t petId, uint32_t star);  // up to this one
  const RowList<ResDef::PetSkillUnlockConfig>& GetPetSkillUnlockCfgs(uint32_t petId);
  Ptr<const ResDef::PetSkillUnlockConfig> GetPetSkillUnlockConfig(uint32_t petId, uint32_t star);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline PetConfigMgr& PetTables() { return PetConfigMgr::Instance(); }
