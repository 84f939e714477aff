// The realms and their levels (config/rows/realm.h). None when there is no such row.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct DuJieConfig;
struct JingJieExpConfig;
struct JingJieStateConfig;
}  // namespace ResDef

class JingJieConfigMgr : public Singleton<JingJieConfigMgr> {
 public:
  JingJieConfigMgr();
  ~JingJieConfigMgr();

  Ptr<const ResDef::JingJieExpConfig> GetExpConfigByLevel(uint32_t level);
  Ptr<const ResDef::DuJieConfig> GetDuJieConfigById(uint32_t realm);  // how one breaks through its end
  // The states of practice from 1 to `count`, also those that the realm hasn't got.
  RowList<ResDef::JingJieStateConfig> GetStateConfigsById(uint32_t realm, uint32_t count);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline JingJieConfigMgr& JingJieTables() { return JingJieConfigMgr::Instance(); }
