/*
 * Sets up the tables by ActivityID and finds a celebration's row where only activity and kind are
 * known.
 */
#include "features/events/celebrations/celebration_config_mgr.h"

CelebrationConfigMgr::CelebrationConfigMgr() : m_entries(&ResDef::QingDianActConfig::ActivityID) {}
Ptr<const ResDef::QingDianActConfig> CelebrationConfigMgr::GetQingDianActConfig(uint32_t activityType,
                                                                                uint32_t kind) {
  // The table's key doesn't help here, so all rows are searched.
  for (const auto& [id, row] : m_entries.Data()) {
    if (row->ActivityType == activityType && row->Type == kind) return row;
  }
  return nullptr;
}

CobrandConfigMgr::CobrandConfigMgr() : m_entries(&ResDef::CobrandActIconConfig::ActivityID) {}
