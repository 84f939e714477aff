// Runes, which the tables call FuWen (config/rows/rune.h). None when there is no such row.
#pragma once

#include <memory>

#include "base/ref.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct FuWenBaseConfig;
}

class FuWenConfigMgr : public Singleton<FuWenConfigMgr> {
 public:
  FuWenConfigMgr();
  ~FuWenConfigMgr();
  Ptr<const ResDef::FuWenBaseConfig> GetFuWenBaseCfg(uint32_t id);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
