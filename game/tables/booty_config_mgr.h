// What the rewards with a number hold (config/rows/reward.h).
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct BootyConfig;
}

class BootyConfigMgr : public Singleton<BootyConfigMgr> {
 public:
  BootyConfigMgr();
  ~BootyConfigMgr();
  // Empty, with a line in the log, when there is no such reward.
  const RowList<ResDef::BootyConfig>& GetBootyConfigByBootyID(uint32_t bootyID);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
