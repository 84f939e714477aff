// Divine beasts, which the tables call ShengWu (config/rows/divine_beast.h). None when there is no such row.
#pragma once

#include <memory>

#include "base/ref.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct ShengWuBaseConfig;
}

class ShengWuConfigMgr : public Singleton<ShengWuConfigMgr> {
 public:
  ShengWuConfigMgr();
  ~ShengWuConfigMgr();
  Ptr<const ResDef::ShengWuBaseConfig> GetBaseConfig(uint32_t id);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
