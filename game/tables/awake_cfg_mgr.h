// What it costs to awaken a function by another level, and what that gives (config/rows/attribute.h).
#pragma once

#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct AwakeConfig;
}

class AwakeCfgMgr : public Singleton<AwakeCfgMgr> {
 public:
  AwakeCfgMgr();
  // None, silently, above the last level: so callers find the end.
  Ptr<const ResDef::AwakeConfig> GetAwakeConfig(int32_t funcType, uint32_t level);

 private:
  ResDictionary2<uint32_t, uint32_t, ResDef::AwakeConfig> m_dicAwakeConfigs;
};
