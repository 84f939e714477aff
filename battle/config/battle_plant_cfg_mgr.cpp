/*
 * Loads the plant and board item tables in the constructors and answers lookups from them. From
 * the loaded rows the first constructor also derives the highest merge level by plant and the set
 * of plants that go into hybrids, so these questions need no search later. Check comes after
 * loading, since it follows ids into the skills and buffs of the ConfigSet. Exclusive weapons have
 * their own manager, which goes from the plant to its weapon and from there to the star row.
 */
#include "battle/config/battle_plant_cfg_mgr.h"

#include <algorithm>

#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/growth.h"
#include "battle/config/reference_check.h"
#include "battle/config/skill_config_mgr.h"

namespace BattleCore {
namespace {

bool IsHybrid(const PlantConfig& plant) { return plant.PlantType == BattlePlantType::HYBRID_PLANT_TYPE; }

}  // namespace

BattlePlantCfgMgr::BattlePlantCfgMgr(const TableReader& reader, int32_t normalPlantMaxLevel)
    : m_normalPlantMaxLevel(normalPlantMaxLevel) {
  m_dicPlantCfg.Init(reader, &PlantConfig::PlantID);
  m_dicItemCfg.Init(reader, &BattleItemConfig::ItemID);
  m_dicGraphDataCfg.Init(reader, &BattleItemGraphDataCfg::GraphDataID);
  // Plant and merge level together form the key. GetItemMergeCfg has to build it with the same
  // order of arguments, or it finds nothing.
  m_dicPlantMergeCfg.Init(reader,
                          [](const BattlePlantMergeCfg& row) { return Make64Key(row.PlantID, row.mergeLv); });
  m_groupLicCfg.Init(reader, &BattleGroupLibCfg::LibID);
  m_dicItemRandomLibCfg.Init(reader, &BattleItemRandomLibCfg::GroupID);
  m_dicGridAreaCfg.Init(reader, &BattleGridAreaCfg::AreaID);
  m_dicGridEffectCfg.Init(reader, &BattleGridEffectCfg::EffectID);
  m_dicSpPlantMergeCfg.Init(reader,
                            [](const BattleSpPlantMergeCfg& row) { return Make64Key(row.PlantID, row.mergeLv); });
  m_dicPlantUnlockConfig.Init(reader, &PlantUnlockConfig::PlantID);
  m_dicUpStarCfg.Init(reader, &PlantUpStarConfig::PlantID);
  m_dicListUpLevelCfg.Init(reader, &PlantUpLevelConfig::PlantID);
  m_dicUpLvMultiCfgs.Init(reader, &PlantLvUpMultiplyingConfig::Level);
  m_dicPlantHybridUpLevelCfgs.Init(reader, &PlantHybridUpLevelConfig::PlantID);

  // These loops read the rows loaded above, so they must stay behind the Init calls. Taking the
  // maximum makes the order of the rows irrelevant: merge levels 1, 3, 2 leave 3.
  for (const BattlePlantMergeCfg& row : m_dicPlantMergeCfg.RawList()) {
    int32_t& highest = m_dicItemMaxMergeLv[row.PlantID];
    highest = std::max(highest, row.mergeLv);
  }
  for (const PlantConfig& plant : m_dicPlantCfg.RawList()) {
    if (!IsHybrid(plant)) continue;
    for (int32_t part : plant.FormulaPlantID) m_hybridParts.Add(static_cast<uint32_t>(part));
  }
}

// The skill and buff managers in `all` must be complete before this runs. The lookups take
// unsigned ids, while most tables here have signed keys, hence the casts.
void BattlePlantCfgMgr::Check(ReferenceCheck& check, const ConfigSet& all) const {
  auto findPlant = [&](uint32_t id) { return GetPlantCfg(static_cast<int32_t>(id)); };
  check.Check(m_dicPlantCfg.RawList(), &PlantConfig::FormulaPlantID, "PlantConfig", findPlant);
  check.Check(m_dicPlantCfg.RawList(), &PlantConfig::SkillId, "SkillBaseConfg",
              [&](uint32_t id) { return all.Skill.GetSkillBaseConfig(id); });
  check.Check(m_dicPlantCfg.RawList(), &PlantConfig::BuffID, "BuffConfig",
              [&](uint32_t id) { return all.Buff.GetBuffConfig(static_cast<int32_t>(id)); });
  check.Check(m_dicItemCfg.RawList(), &BattleItemConfig::LinkPlantID, "PlantConfig", findPlant);
  check.Check(m_dicItemCfg.RawList(), &BattleItemConfig::GraphDataID, "BattleItemGraphDataCfg",
              [&](uint32_t id) { return m_dicGraphDataCfg.TryGetValue(static_cast<int32_t>(id)); });
  check.Check(m_dicItemRandomLibCfg.RawList(), &BattleItemRandomLibCfg::ItemID, "BattleItemConfig",
              [&](uint32_t id) { return GetItemCfg(static_cast<int32_t>(id)); });
  // A group id stands for a list of rows, so the reference holds when that list isn't empty.
  check.Check(m_groupLicCfg.RawList(), &BattleGroupLibCfg::GroupID, "BattleItemRandomLibCfg",
              [&](uint32_t id) { return !GetLibCfgs(static_cast<int32_t>(id)).Empty(); });
}

const std::string& BattlePlantCfgMgr::GetGraphData(int32_t graphDataId) const {
  // The result is a reference, so the empty text has to outlive the call.
  static const std::string kNone;
  const BattleItemGraphDataCfg* row = m_dicGraphDataCfg.TryGetValue(graphDataId);
  return row ? row->Data : kNone;
}

const std::string& BattlePlantCfgMgr::GetItemGraphData(int32_t itemId) const {
  const BattleItemConfig* item = GetItemCfg(itemId);
  // An unknown item is looked up as graph 0, which gives the empty text unless the table has a row
  // 0.
  return GetGraphData(item ? item->GraphDataID : 0);
}

// The last matching row in table order decides, not the highest level, so the rows of a plant must
// stand by rising requirement. With level 2 from 2 swallowed plants and level 3 from 5, a count of
// 4 gives 2. Below the first requirement the answer is 0.
int32_t BattlePlantCfgMgr::GetSwallowPlantLv(int32_t plantId, int32_t swallowNum) const {
  int32_t level = 0;
  for (const BattleSpPlantMergeCfg& row : m_dicSpPlantMergeCfg.RawList()) {
    if (row.PlantID == plantId && row.FuncParam <= swallowNum) level = row.mergeLv;
  }
  return level;
}

const PlantUpLevelConfig* BattlePlantCfgMgr::GetPlantUpLevelConfig(int32_t id, int32_t lv) const {
  return LastUpTo(m_dicListUpLevelCfg.Get(id), &PlantUpLevelConfig::Level, lv);
}

bool BattlePlantCfgMgr::GetPlantLvUpMultiplyingVal(uint32_t type, int32_t level, FP& growthRatioVal) const {
  // Levels below 1 skip the table and are treated like a level without a row.
  return GetGrowthRatio(level > 0 ? m_dicUpLvMultiCfgs.TryGetValue(level) : nullptr, type, growthRatioVal);
}

// The first callback finds the growth row for a given level, the second the ratio for a type of
// growth. The second uses plantLv, not the level being added, so one row of ratios applies to the
// whole sum.
List<ResAttrImpactData> BattlePlantCfgMgr::GetPlantLvUpAttrConfig(int32_t plantID, int32_t plantLv) const {
  return SumUpGrowth(
      plantLv, [&](int32_t level) { return GetPlantUpLevelConfig(plantID, level); },
      [&](uint32_t type) {
        FP ratio;
        // The answer can be ignored because the ratio is 0 when there is no row.
        GetPlantLvUpMultiplyingVal(type, plantLv, ratio);
        return ratio;
      });
}

RowList<PlantUpStarConfig> BattlePlantCfgMgr::GetAllPlantUpStarConfig(int32_t id, int32_t star) const {
  return AllUpTo(m_dicUpStarCfg.Get(id), &PlantUpStarConfig::Star, star);
}

void BattlePlantCfgMgr::GetPlantUnlockConfig(int32_t plantId, uint32_t level,
                                             RowList<PlantUnlockConfig>& list) const {
  // The caller's list is replaced, not extended.
  list.Clear();
  for (const PlantUnlockConfig* row : GetPlantUnlockConfig(plantId)) {
    const bool unlocks = row->UnlockBuildID > 0 || row->UnlockPassiveBuildID > 0;
    // Widening to int64_t keeps the comparison signed, and any uint32_t level fits.
    if (unlocks && row->Level <= static_cast<int64_t>(level)) list.Add(row);
  }
}

bool BattlePlantCfgMgr::GetAllHybridUpLevelConfigByPlantId(int32_t plantId, int32_t lv,
                                                           RowList<PlantHybridUpLevelConfig>& list) const {
  const RowList<PlantHybridUpLevelConfig>& rows = m_dicPlantHybridUpLevelCfgs.Get(plantId);
  list = AllUpTo(rows, &PlantHybridUpLevelConfig::Level, lv);
  // Tells whether the plant has rows at all, not whether one was reached. If its first row is for
  // level 5, level 3 gives an empty list and true.
  return !rows.Empty();
}

// The order of the two plants doesn't matter: a formula of 3 and 8 is found for (3, 8) and (8, 3).
// If several hybrids fit, table order decides.
const PlantConfig* BattlePlantCfgMgr::GetHybridPlantConfig(int32_t plantId1, int32_t plantId2) const {
  for (const PlantConfig& plant : m_dicPlantCfg.RawList()) {
    auto isOneOfThem = [&](int32_t part) { return part == plantId1 || part == plantId2; };
    const auto& formula = plant.FormulaPlantID;
    if (IsHybrid(plant) && std::all_of(formula.begin(), formula.end(), isOneOfThem)) return &plant;
  }
  return nullptr;
}

const ProtoBase::Fixed<int32_t, 2>* BattlePlantCfgMgr::GetOnePlantFormulaPlantIDList(int32_t plantId) const {
  const PlantConfig* plant = GetPlantCfg(plantId);
  return plant && IsHybrid(*plant) ? &plant->FormulaPlantID : nullptr;
}

// Asks whether A is a direct part of B, so swapping the arguments changes the question. It is
// false when B is unknown or no hybrid.
bool BattlePlantCfgMgr::CheckIsOtherPlantFormula(int32_t plantAId, int32_t plantBId) const {
  const auto* formula = GetOnePlantFormulaPlantIDList(plantBId);
  return formula && std::find(formula->begin(), formula->end(), plantAId) != formula->end();
}

PlantExcConfigMgr::PlantExcConfigMgr(const TableReader& reader) {
  m_dictBase.Init(reader, &PlantExclusiveConfig::PlantID);
  // The key begins with the weapon's ID, not the plant's, so a search by plant must first go
  // through GetExcIdByPlantId.
  m_dictUpStar.Init(reader, [](const PlantExclusiveStarConfig& row) { return Make64Key(row.ID, row.Star); });
  m_dictUpLevel.Init(reader, &PlantExclusiveLevelConfig::Level);
}

int32_t PlantExcConfigMgr::GetMaxStar(int32_t plantId) const {
  const PlantExclusiveConfig* weapon = GetPlantExcWeaponBaseConfig(plantId);
  return weapon ? weapon->StarLimit : 0;
}

uint32_t PlantExcConfigMgr::GetExcIdByPlantId(uint32_t plantId) const {
  const PlantExclusiveConfig* weapon = GetPlantExcWeaponBaseConfig(static_cast<int32_t>(plantId));
  return weapon ? static_cast<uint32_t>(weapon->ID) : 0;
}

const PlantExclusiveStarConfig* PlantExcConfigMgr::GetPlantExcStarCfgByPlantId(uint32_t plantId,
                                                                               int32_t star) const {
  const uint32_t weapon = GetExcIdByPlantId(plantId);
  // Weapon 0 means that the plant has none. Null can also mean that the weapon has no row for this
  // star.
  return weapon ? GetPlantExcWeaponUpStarConfig(weapon, static_cast<uint32_t>(star)) : nullptr;
}

}  // namespace BattleCore
