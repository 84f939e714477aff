/*
 * Groups reward rows by BootyID, so one number can stand for several rows, and logs a number that
 * yields none.
 */
#include "game/tables/booty_config_mgr.h"

#include "config/rows/reward.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct BootyConfigMgr::Tables {
  ResDictionaryList<uint32_t, BootyConfig> Rewards{&BootyConfig::BootyID};
};

BootyConfigMgr::BootyConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Stays here because unique_ptr needs the full Tables to delete it.
BootyConfigMgr::~BootyConfigMgr() = default;

const RowList<BootyConfig>& BootyConfigMgr::GetBootyConfigByBootyID(uint32_t bootyID) {
  const RowList<BootyConfig>& rows = m_tables->Rewards.Rows(bootyID);
  if (rows.empty()) VqLogger::Error("get config ResDef.BootyConfig fail id {0}!", bootyID);
  return rows;
}
