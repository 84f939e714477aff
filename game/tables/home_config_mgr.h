// The tables of the home farm (config/rows/farm.h, home_decoration.h). None when there is no such row.
#pragma once

#include <memory>

#include "base/ref.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct FarmSeedConfig;
struct HomeDecorationConfig;
}  // namespace ResDef

class HomeConfigMgr : public Singleton<HomeConfigMgr> {
 public:
  HomeConfigMgr();
  ~HomeConfigMgr();
  Ptr<const ResDef::HomeDecorationConfig> GetDecorationConfig(int32_t id);
  Ptr<const ResDef::FarmSeedConfig> GetSeedConfgiByItemID(int32_t itemId);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
