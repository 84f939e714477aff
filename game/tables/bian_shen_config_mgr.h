// The tables of transformations, which are called BianShen there (config/rows/transformation.h): plants of legend
// that the player wakes, raises, and refines.
//
// The row of a level, star or refine level holds what it gives, and what the next one costs.
#pragma once

#include <memory>
#include <string>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct BianShenBaseConfig;
struct BianShenCollectConfig;
struct BianShenFightConfig;
struct BianShenLevelConfig;
struct BianShenSkillConfig;
struct BianShenSmeltConfig;
struct BianShenUpStarLvConfig;
}  // namespace ResDef

class BianShenConfigMgr : public Singleton<BianShenConfigMgr> {
 public:
  BianShenConfigMgr();
  ~BianShenConfigMgr();

  // None when there is no such row.
  Ptr<const ResDef::BianShenBaseConfig> GetBianShenBaseConfig(uint32_t type);
  const RowList<ResDef::BianShenBaseConfig>& GetBianShenBaseConfigs();
  Ptr<const ResDef::BianShenLevelConfig> GetBianShenLevelConfig(uint32_t level, uint32_t type);
  Ptr<const ResDef::BianShenUpStarLvConfig> GetBianShenUpStarLvConfig(uint32_t type, uint32_t starLv);
  Ptr<const ResDef::BianShenSmeltConfig> GetBianShenSmeltConfig(uint32_t type, int32_t smeltLevel);
  const RowList<ResDef::BianShenSkillConfig>& GetSkillConfigList(uint32_t type);

  std::string GetBuffDesc(int32_t buffId);  // what a star does in a battle; empty for an unknown one

  // The places in a line-up, from 1 on.
  Ptr<const ResDef::BianShenFightConfig> GetBianShenFightConfig(uint32_t index);
  const RowList<ResDef::BianShenFightConfig>& GetBianShenFightConfigList();

  // What the stars of a collection bring, step by step, and which collections there are.
  RowList<ResDef::BianShenCollectConfig> GetBianShenCollectConfigList(uint32_t collectType);
  List<uint32_t> GetAllBianShenCollectType();

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline BianShenConfigMgr& BianShenTables() { return BianShenConfigMgr::Instance(); }
