/*
 * Serves shop goods, kinds of shops and the places of goal gifts from three dictionaries. Goods
 * for a currency and a level are filtered anew from the whole table at each call; the other
 * getters return single rows or the tables' own lists.
 */
#include "game/tables/shop_config_mgr.h"

#include "base/number.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct ShopConfigMgr::Tables {
  ResDictionary<int32_t, ShopTypeConfig> Types{&ShopTypeConfig::ShopType};
  ResDictionary<int32_t, ShopGoldConfig> Gold{&ShopGoldConfig::GoldID};
  ResDictionary<uint8_t, TargetGiftShowLogicConfig> TargetGifts{&TargetGiftShowLogicConfig::GiftType};
};

ShopConfigMgr::ShopConfigMgr() : m_tables(std::make_unique<Tables>()) {}
ShopConfigMgr::~ShopConfigMgr() = default;

RowList<ShopGoldConfig> ShopConfigMgr::GetShopConfigs(CurrencyType type, int32_t level) {
  RowList<ShopGoldConfig> found;
  for (Ptr<const ShopGoldConfig> row : GetShopCfg()) {
    // Both bounds belong to the range: with LevelMin 10 and LevelMax 20, levels 10 and 20 fit and
    // 21 doesn't. kAnyLevel, -1, skips the check of the range, not that of the currency.
    const bool fitsLevel = level == kAnyLevel || (row->LevelMin <= level && level <= row->LevelMax);
    if (row->ShopCurrencyType == ToInt(type) && fitsLevel) found.push_back(row);
  }
  return found;
}
Ptr<const ShopGoldConfig> ShopConfigMgr::GetShopConfig(int32_t goldId) {
  return m_tables->Gold.TryGetValue(goldId);
}
const RowList<ShopGoldConfig>& ShopConfigMgr::GetShopCfg() { return m_tables->Gold.RawList(); }

const RowList<ShopTypeConfig>& ShopConfigMgr::GetShopAllType() { return m_tables->Types.RawList(); }
Ptr<const ShopTypeConfig> ShopConfigMgr::GetShopTypeConfig(int32_t type) {
  return m_tables->Types.TryGetValue(type, true);
}
Ptr<const TargetGiftShowLogicConfig> ShopConfigMgr::GetTargetGiftShowLogicConfig(uint32_t giftType) {
  // The table's key is a single byte, so giftType has to be within 0 to 255 to name its own row.
  return m_tables->TargetGifts.TryGetValue(static_cast<uint8_t>(giftType));
}
