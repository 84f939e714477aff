// The tables of shops (config/rows/shop.h): what can be bought for diamonds, the kinds of shops, and where gifts
// for goals are shown.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class CurrencyType : int32_t;
struct ShopGoldConfig;
struct ShopTypeConfig;
struct TargetGiftShowLogicConfig;
}  // namespace ResDef

class ShopConfigMgr : public Singleton<ShopConfigMgr> {
 public:
  static constexpr int32_t kAnyLevel = -1;

  ShopConfigMgr();
  ~ShopConfigMgr();
  // What a player of this level can buy with diamonds, in the order of the table.
  RowList<ResDef::ShopGoldConfig> GetShopConfigs(ResDef::CurrencyType type, int32_t level = kAnyLevel);
  Ptr<const ResDef::ShopGoldConfig> GetShopConfig(int32_t goldId);
  const RowList<ResDef::ShopGoldConfig>& GetShopCfg();  // all of them

  const RowList<ResDef::ShopTypeConfig>& GetShopAllType();
  Ptr<const ResDef::ShopTypeConfig> GetShopTypeConfig(int32_t type);
  Ptr<const ResDef::TargetGiftShowLogicConfig> GetTargetGiftShowLogicConfig(uint32_t giftType);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
