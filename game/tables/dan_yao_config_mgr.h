// Pills, which the player eats to grow stronger (config/rows/pill.h). None when there is no such row.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct DanYaoConfig;
struct DanYaoMaxUseCntConfig;
struct SameDanYaoAttrAddConfig;
}  // namespace ResDef

class DanYaoConfigMgr : public Singleton<DanYaoConfigMgr> {
 public:
  DanYaoConfigMgr();
  ~DanYaoConfigMgr();

  Ptr<const ResDef::DanYaoConfig> GetDanYaoCfg(uint32_t pill);
  const RowList<ResDef::DanYaoConfig>& GetDanYaoCfgList();
  // How many a player of that level may have eaten.
  Ptr<const ResDef::DanYaoMaxUseCntConfig> GetDanYaoItemLimitCntCfg(uint32_t pill, uint32_t level);
  // What comes on top for eating many of them. A single step applies from the first pill on.
  Ptr<const ResDef::SameDanYaoAttrAddConfig> GetSameDanYaoAttrAddCfg(uint32_t pill, uint32_t eaten);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline DanYaoConfigMgr& DanYaoTables() { return DanYaoConfigMgr::Instance(); }
