// Plants, how they grow, and the items of the board.
#pragma once

#include "battle/config/board.h"
#include "battle/config/plant.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

class BattlePlantCfgMgr {
 public:
  // `normalPlantMaxLevel`: the highest merge level of normal plants, which is a parameter of the battle.
  BattlePlantCfgMgr(const TableReader& reader, int32_t normalPlantMaxLevel);
  void Check(ReferenceCheck& check, const ConfigSet& all) const;

  // Without a row these answer null or an empty list.
  const PlantConfig* GetPlantCfg(int32_t plantId) const { return m_dicPlantCfg.TryGetValue(plantId); }
  const BattleItemConfig* GetItemCfg(int32_t id) const { return m_dicItemCfg.TryGetValue(id); }
  const std::string& GetGraphData(int32_t graphDataId) const;
  const std::string& GetItemGraphData(int32_t itemId) const;
  const BattlePlantMergeCfg* GetItemMergeCfg(int32_t itemId, int32_t mergeLv) const {
    return m_dicPlantMergeCfg.TryGetValue(Make64Key(itemId, mergeLv));
  }
  int32_t GetItemMaxMergeLv(int32_t itemId) const { return m_dicItemMaxMergeLv.Get(itemId); }
  const RowList<BattleGroupLibCfg>& GetGroupCfgs(int32_t libID) const { return m_groupLicCfg.Get(libID); }
  const RowList<BattleItemRandomLibCfg>& GetLibCfgs(int32_t groupID) const {
    return m_dicItemRandomLibCfg.Get(groupID);
  }
  const BattleGridAreaCfg* GetGridAreaCfg(uint32_t areaId) const { return m_dicGridAreaCfg.TryGetValue(areaId); }
  const BattleGridEffectCfg* GetGridEffectCfg(uint32_t effectId) const {
    return m_dicGridEffectCfg.TryGetValue(effectId);
  }
  const BattleSpPlantMergeCfg* GetSpPlantCfg(int32_t plantId, int32_t mergeLv) const {
    return m_dicSpPlantMergeCfg.TryGetValue(Make64Key(plantId, mergeLv));
  }
  // Null unless the plant has this function at this merge level.
  const BattleSpPlantMergeCfg* GetSpPlantCfg(int32_t plantId, int32_t mergeLv, SpPlantFuncType func) const {
    const BattleSpPlantMergeCfg* row = GetSpPlantCfg(plantId, mergeLv);
    return row && row->FuncType == func ? row : nullptr;
  }
  // The merge level of a plant that has swallowed `swallowNum` others.
  int32_t GetSwallowPlantLv(int32_t plantId, int32_t swallowNum) const;

  // The row that counts at this level.
  const PlantUpLevelConfig* GetPlantUpLevelConfig(int32_t id, int32_t lv) const;
  // How strongly a type of growth counts; `type` begins with 1. False, and 0, when no row has it.
  bool GetPlantLvUpMultiplyingVal(uint32_t type, int32_t level, FP& growthRatioVal) const;
  // The growth of all levels up to this one. The ratios are those of the last level.
  List<ResAttrImpactData> GetPlantLvUpAttrConfig(int32_t plantID, int32_t plantLv) const;
  RowList<PlantUpStarConfig> GetAllPlantUpStarConfig(int32_t id, int32_t star) const;
  const RowList<PlantUnlockConfig>& GetPlantUnlockConfig(int32_t plantID) const {
    return m_dicPlantUnlockConfig.Get(plantID);
  }
  // Only the rows up to this level that unlock a build.
  void GetPlantUnlockConfig(int32_t plantId, uint32_t level, RowList<PlantUnlockConfig>& list) const;

  // False when the plant isn't a hybrid that grows; the list alone wouldn't tell that.
  bool GetAllHybridUpLevelConfigByPlantId(int32_t plantId, int32_t lv,
                                          RowList<PlantHybridUpLevelConfig>& list) const;
  // The first hybrid whose formula has no other plants than these two.
  const PlantConfig* GetHybridPlantConfig(int32_t plantId1, int32_t plantId2) const;
  // Whether any hybrid is made from this plant.
  bool HasHybridPlantConfig(int32_t plantId) const {
    return m_hybridParts.Contains(static_cast<uint32_t>(plantId));
  }
  // The plants from which a hybrid is made; null for other plants.
  const ProtoBase::Fixed<int32_t, 2>* GetOnePlantFormulaPlantIDList(int32_t plantId) const;
  bool CheckIsOtherPlantFormula(int32_t plantAId, int32_t plantBId) const;
  int32_t GetNormalPlantMaxLevel() const { return m_normalPlantMaxLevel; }

 private:
  ResDictionary<int32_t, PlantConfig> m_dicPlantCfg;
  ResDictionary<int32_t, BattleItemConfig> m_dicItemCfg;
  ResDictionary<int32_t, BattleItemGraphDataCfg> m_dicGraphDataCfg;
  ResDictionary<uint64_t, BattlePlantMergeCfg> m_dicPlantMergeCfg;
  ResDictionaryList<int32_t, BattleGroupLibCfg> m_groupLicCfg;
  ResDictionaryList<int32_t, BattleItemRandomLibCfg> m_dicItemRandomLibCfg;
  ResDictionary<uint32_t, BattleGridAreaCfg> m_dicGridAreaCfg;
  ResDictionary<uint32_t, BattleGridEffectCfg> m_dicGridEffectCfg;
  ResDictionary<uint64_t, BattleSpPlantMergeCfg> m_dicSpPlantMergeCfg;
  ResDictionaryList<int32_t, PlantUnlockConfig> m_dicPlantUnlockConfig;
  ResDictionaryList<int32_t, PlantUpStarConfig> m_dicUpStarCfg;
  ResDictionaryList<int32_t, PlantUpLevelConfig> m_dicListUpLevelCfg;
  ResDictionary<int32_t, PlantLvUpMultiplyingConfig> m_dicUpLvMultiCfgs;
  ResDictionaryList<int32_t, PlantHybridUpLevelConfig> m_dicPlantHybridUpLevelCfgs;
  FlatMap<int32_t, int32_t> m_dicItemMaxMergeLv;
  IdSet m_hybridParts;
  int32_t m_normalPlantMaxLevel;
};

// Exclusive weapons. A plant has one at most.
class PlantExcConfigMgr {
 public:
  explicit PlantExcConfigMgr(const TableReader& reader);

  const PlantExclusiveConfig* GetPlantExcWeaponBaseConfig(int32_t plantId) const {
    return m_dictBase.TryGetValue(plantId);
  }
  const PlantExclusiveStarConfig* GetPlantExcWeaponUpStarConfig(uint32_t excId, uint32_t star) const {
    return m_dictUpStar.TryGetValue(Make64Key(excId, star));
  }
  const PlantExclusiveLevelConfig* GetPlantExcWeaponUpLevelConfig(int32_t level) const {
    return m_dictUpLevel.TryGetValue(level);
  }
  // 0 for a plant without weapon.
  int32_t GetMaxStar(int32_t plantId) const;
  uint32_t GetExcIdByPlantId(uint32_t plantId) const;
  const PlantExclusiveStarConfig* GetPlantExcStarCfgByPlantId(uint32_t plantId, int32_t star) const;

 private:
  ResDictionary<int32_t, PlantExclusiveConfig> m_dictBase;
  ResDictionary<uint64_t, PlantExclusiveStarConfig> m_dictUpStar;
  ResDictionary<int32_t, PlantExclusiveLevelConfig> m_dictUpLevel;
};

}  // namespace BattleCore
