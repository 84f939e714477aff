#include "ui/growth/growth_price.h"

#include "config/rows/goods.h"
#include "game/player/actor_helper.h"
#include "game/tables/item_config_mgr.h"

void ShowPrice(UIWindowBase& owner, std::vector<Handle<PlantUpLvCostItem>>& cells, Handle<Node> row,
               Item<PlantUpLvCostItemView> cell, const GrowthPrice& price) {
  ItemConfigMgr& items = ItemConfigMgr::Instance();
  auto currency = price.Currency != 0 ? items.GetCurrencyTypeCfg(price.Currency) : nullptr;
  owner.AdjustIconNum(cells, (price.Item != 0 ? 1 : 0) + (currency ? 1 : 0), row, cell);
  if (price.Item != 0)
    cells.front()->InitItem(items.GetGoodsConfig(price.Item), static_cast<int32_t>(price.Items));
  if (currency)
    cells.back()->InitItem(items.GetGoodsConfig(currency->ItemId), static_cast<int32_t>(price.Money),
                           static_cast<ResDef::CurrencyType>(price.Currency));
}
bool CanPay(const GrowthPrice& price) {
  return (price.Item == 0 || ActorHelper::CheckItemEnough(price.Item, price.Items, true)) &&
         (price.Currency == 0 ||
          ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(price.Currency), price.Money, true));
}
