/*
 * Answers questions about transformations from a set of indexed tables kept behind one pointer.
 * Plain lookups pass the silent flag, so a level, star or place that does not exist comes back as
 * none without a line in the log. Collection steps are instead filtered or gathered from the raw
 * rows on request, then sorted.
 */
#include "game/tables/bian_shen_config_mgr.h"

#include "config/rows/buff.h"
#include "config/rows/transformation.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

// Defined here so that the header needs only forward declarations of the rows.
struct BianShenConfigMgr::Tables {
  ResDictionary<uint32_t, BianShenBaseConfig> Bases{&BianShenBaseConfig::BianShenType};
  // The level is the first key here, while Stars and Smelts start with the type. Both keys are
  // uint32_t, so the compiler does not notice a swap.
  ResDictionary2<uint32_t, uint32_t, BianShenLevelConfig> Levels{&BianShenLevelConfig::BianShenLevel,
                                                                 &BianShenLevelConfig::BianShenType};
  ResDictionary2<uint32_t, uint32_t, BianShenUpStarLvConfig> Stars{&BianShenUpStarLvConfig::BianShenType,
                                                                   &BianShenUpStarLvConfig::StarLv};
  ResDictionary2<uint32_t, int32_t, BianShenSmeltConfig> Smelts{&BianShenSmeltConfig::BianShenType,
                                                                &BianShenSmeltConfig::SmeltLevel};
  ResDictionaryList<uint32_t, BianShenSkillConfig> Skills{&BianShenSkillConfig::BianShenType};
  ResDictionary<int32_t, BuffConfig> Buffs{&BuffConfig::BuffID};
  ResDictionary<uint32_t, BianShenFightConfig> Places{&BianShenFightConfig::Index};
  ResDictionary2<uint32_t, int32_t, BianShenCollectConfig> Steps{&BianShenCollectConfig::CollectType,
                                                                 &BianShenCollectConfig::SortID};
};

BianShenConfigMgr::BianShenConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// The destructor must follow the definition of Tables, because unique_ptr cannot delete an
// incomplete type.
BianShenConfigMgr::~BianShenConfigMgr() = default;

Ptr<const BianShenBaseConfig> BianShenConfigMgr::GetBianShenBaseConfig(uint32_t type) {
  return m_tables->Bases.TryGetValue(type, true);
}
const RowList<BianShenBaseConfig>& BianShenConfigMgr::GetBianShenBaseConfigs() {
  return m_tables->Bases.RawList();
}
// Takes the level before the type, in the order of the keys of Levels.
Ptr<const BianShenLevelConfig> BianShenConfigMgr::GetBianShenLevelConfig(uint32_t level, uint32_t type) {
  return m_tables->Levels.TryGetValue(level, type, true);
}
Ptr<const BianShenUpStarLvConfig> BianShenConfigMgr::GetBianShenUpStarLvConfig(uint32_t type, uint32_t starLv) {
  return m_tables->Stars.TryGetValue(type, starLv, true);
}
Ptr<const BianShenSmeltConfig> BianShenConfigMgr::GetBianShenSmeltConfig(uint32_t type, int32_t smeltLevel) {
  return m_tables->Smelts.TryGetValue(type, smeltLevel, true);
}
const RowList<BianShenSkillConfig>& BianShenConfigMgr::GetSkillConfigList(uint32_t type) {
  return m_tables->Skills.Rows(type);
}

std::string BianShenConfigMgr::GetBuffDesc(int32_t buffId) {
  auto row = m_tables->Buffs.TryGetValue(buffId, true);
  return row ? row->BuffDesc : "";
}

Ptr<const BianShenFightConfig> BianShenConfigMgr::GetBianShenFightConfig(uint32_t index) {
  return m_tables->Places.TryGetValue(index, true);
}
const RowList<BianShenFightConfig>& BianShenConfigMgr::GetBianShenFightConfigList() {
  return m_tables->Places.RawList();
}

// Builds a new list on each call, so the caller may change it. An unknown collectType gives an
// empty one.
RowList<BianShenCollectConfig> BianShenConfigMgr::GetBianShenCollectConfigList(uint32_t collectType) {
  RowList<BianShenCollectConfig> steps;
  for (const auto& row : m_tables->Steps.RawList()) {
    if (row->CollectType == collectType) steps.push_back(row);
  }
  // The table need not be in order: steps with SortID 3, 1, 2 come out as 1, 2, 3. Equal SortIDs
  // keep their order in the table.
  std::stable_sort(steps.begin(), steps.end(), [](auto& a, auto& b) { return a->SortID < b->SortID; });
  return steps;
}
List<uint32_t> BianShenConfigMgr::GetAllBianShenCollectType() {
  List<uint32_t> types;
  for (const auto& row : m_tables->Steps.RawList()) {
    // A collection has a row for each step, so its type is added only once: rows of types 2, 1, 2
    // give 2, 1 here and 1, 2 after the sort.
    if (std::find(types.begin(), types.end(), row->CollectType) == types.end()) types.push_back(row->CollectType);
  }
  std::sort(types.begin(), types.end());
  return types;
}
