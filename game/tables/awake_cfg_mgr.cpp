/*
 * Looks up awakening rows by the pair of FuncID and Level.
 */
#include "game/tables/awake_cfg_mgr.h"

#include "config/rows/attribute.h"

using ResDef::AwakeConfig;

AwakeCfgMgr::AwakeCfgMgr() : m_dicAwakeConfigs(&AwakeConfig::FuncID, &AwakeConfig::Level) {}

Ptr<const AwakeConfig> AwakeCfgMgr::GetAwakeConfig(int32_t funcType, uint32_t level) {
  // The cast matches the key, since FuncID is indexed as unsigned.
  return m_dicAwakeConfigs.TryGetValue(static_cast<uint32_t>(funcType), level, true);
}
