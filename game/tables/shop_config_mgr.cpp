#include "game/tables/shop_config_mgr.h"

#include "base/number.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct ShopConfigMgr::Tables {
  ResDictionary<int32_t, ShopTypeConfig> Types{&ShopTypeConfig::ShopType};
  ResList<ShopGoldConfig> Gold;
};

ShopConfigMgr::ShopConfigMgr() : m_tables(std::make_unique<Tables>()) {}
ShopConfigMgr::~ShopConfigMgr() = default;

RowList<ShopGoldConfig> ShopConfigMgr::GetShopConfigs(CurrencyType type, int32_t level) {
  RowList<ShopGoldConfig> found;
  for (Ptr<const ShopGoldConfig> row : m_tables->Gold.RawList()) {
    bool fits = row->ShopCurrencyType == ToInt(type) && row->LevelMin <= level && level <= row->LevelMax;
    if (fits) found.push_back(row);
  }
  return found;
}
Ptr<const ShopTypeConfig> ShopConfigMgr::GetShopTypeConfig(int32_t type) {
  return m_tables->Types.TryGetValue(type, true);
}
