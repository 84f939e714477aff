// The tables of divine beasts, which are called ShengWu there (config/rows/divine_beast.h).
//
// The row of a level, star, refine or resonance level holds what it gives, and what the next one costs.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct ShengWuBaseConfig;
struct ShengWuRefineConfig;
struct ShengWuResonanceConfig;
struct ShengWuUpLevelConfig;
struct ShengWuUpLevelLimitConfig;
struct ShengWuUpStarConfig;
struct ShengWuUpTuJianConfig;
}  // namespace ResDef

class ShengWuConfigMgr : public Singleton<ShengWuConfigMgr> {
 public:
  ShengWuConfigMgr();
  ~ShengWuConfigMgr();

  // None when there is no such row. Most of them are silent then.
  Ptr<const ResDef::ShengWuBaseConfig> GetBaseConfig(uint32_t id);  // logs
  RowList<ResDef::ShengWuBaseConfig> GetAllBaseConfig();            // without those that nobody may know of
  Ptr<const ResDef::ShengWuUpTuJianConfig> GetShengWuTuJianConfig(int32_t id);  // logs

  Ptr<const ResDef::ShengWuUpStarConfig> GetShengWuStarConfig(int32_t id, int32_t star);
  const RowList<ResDef::ShengWuUpStarConfig>& GetStarConfigList(int32_t id);
  Ptr<const ResDef::ShengWuUpStarConfig> GetMaxShengWuUpStarConfig(int32_t id);
  Ptr<const ResDef::ShengWuUpLevelConfig> GetShengWuLevelConfig(int32_t quality, int32_t level);
  Ptr<const ResDef::ShengWuUpLevelConfig> GetShengWuMaxLevelConfig(int32_t quality);
  // How far the levels go with so many stars.
  Ptr<const ResDef::ShengWuUpLevelLimitConfig> GetLimitConfig(uint8_t quality, uint8_t star);  // logs

  Ptr<const ResDef::ShengWuRefineConfig> GetShengWuRefineConfig(uint32_t scheme, int32_t level);  // logs
  Ptr<const ResDef::ShengWuRefineConfig> GetShengWuMaxRefineLvConfig(uint32_t scheme);
  // What all refine levels together give.
  Ptr<const ResDef::ShengWuResonanceConfig> GetShengWuResonanceConfig(int32_t level);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline ShengWuConfigMgr& ShengWuTables() { return ShengWuConfigMgr::Instance(); }
