// Effects and animations that code shows by their number.
#pragma once

#include "config/rows/effect.h"
#include "config/tables/res_dictionary.h"
#include "core/log/vq_logger.h"
#include "core/singleton/singleton.h"

// Effects and animations are numbered apart, so the same number may exist in both tables.
class CommonEffectConfigMgr : public Singleton<CommonEffectConfigMgr> {
 public:
  CommonEffectConfigMgr();
  // Logs when there is no such row.
  Ptr<const ResDef::CommonEffectConfig> GetCommonEffectConfig(uint32_t effectID) {
    Ptr<const ResDef::CommonEffectConfig> row = m_dictCommonEffectConfig.TryGetValue(effectID);
    // Names the table and the number that failed; the caller still gets none and must check.
    if (!row) VqLogger::Error("get config CommonEffectConfig fail id {0}!", effectID);
    return row;
  }
  // Adds no log line of its own, but can return none just the same.
  Ptr<const ResDef::CommonSpineConfig> GetCommonSpineCfg(uint32_t id) {
    return m_dictCommonSpineCfg.TryGetValue(id);
  }

 private:
  ResDictionary<uint32_t, ResDef::CommonEffectConfig> m_dictCommonEffectConfig;
  ResDictionary<uint32_t, ResDef::CommonSpineConfig> m_dictCommonSpineCfg;
};
