#include "game/tables/home_config_mgr.h"

#include "config/rows/farm.h"
#include "config/rows/home_decoration.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct HomeConfigMgr::Tables {
  ResDictionary<int32_t, HomeDecorationConfig> Decorations{&HomeDecorationConfig::ID};
  ResDictionary<int32_t, FarmSeedConfig> Seeds{&FarmSeedConfig::ItemID};
};

HomeConfigMgr::HomeConfigMgr() : m_tables(std::make_unique<Tables>()) {}
HomeConfigMgr::~HomeConfigMgr() = default;

Ptr<const HomeDecorationConfig> HomeConfigMgr::GetDecorationConfig(int32_t id) {
  return m_tables->Decorations.TryGetValue(id, true);
}
Ptr<const FarmSeedConfig> HomeConfigMgr::GetSeedConfgiByItemID(int32_t itemId) {
  return m_tables->Seeds.TryGetValue(itemId, true);
}
