// What can be bought for diamonds, and the kinds of shops (config/rows/shop.h).
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class CurrencyType : int32_t;
struct ShopGoldConfig;
struct ShopTypeConfig;
}  // namespace ResDef

class ShopConfigMgr : public Singleton<ShopConfigMgr> {
 public:
  ShopConfigMgr();
  ~ShopConfigMgr();
  // What a player of this level can buy with diamonds, in the order of the table.
  RowList<ResDef::ShopGoldConfig> GetShopConfigs(ResDef::CurrencyType type, int32_t level);
  Ptr<const ResDef::ShopTypeConfig> GetShopTypeConfig(int32_t type);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
