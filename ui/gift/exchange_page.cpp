#include "ui/gift/exchange_page.h"

#include <algorithm>

#include "base/number.h"
#include "game/event/IADLogic.h"
#include "game/event/IShopLogicEvent.h"
#include "game/shop/shop_data_mgr.h"
#include "proto/chain_gift.h"
#include "proto/result.h"
#include "ui/gift/activity_goods.h"
#include "ui/tabs/time_left.h"

void ExchangePage::RegisterEvent() {
  AddUIEvent<&ExchangePage::Refresh>(IADLogic_Event::OnADDataChange);
  AddUIEvent<&ExchangePage::Refresh>(IShopLogicEvent_Event::UpdateActivityShopCfg);
  AddUIEvent<&ExchangePage::Refresh>(IShopLogicEvent_Event::UpdateActivityShopData);
}
void ExchangePage::OnCreate() {
  constexpr int32_t kOver = 21001028;
  Refresh();
  ShowTimeLeft(m_textTimeLeft, m_activity, m_timeText, kOver, m_timeForm);
}
void ExchangePage::Refresh() {
  auto goods = ShopData().GetActivityShopCfg(ToInt(m_activity));
  if (goods.empty()) return;
  std::stable_sort(goods.begin(), goods.end(), [](auto& a, auto& b) { return a->SortNum < b->SortNum; });
  ShowAll(m_tiles, goods, m_tfContent, m_itemShop, [&](auto& tile, auto& good) {
    if (good->BootyAwardList->AwardItemCnt > 0) ShowGoods(tile, m_activity, *good);
  });
}

bool HasFreeGoods(ResDef::ActivityType activity) {
  const ShopDataMgr& shop = ShopData();
  const auto& goods = shop.GetActivityShopCfg(ToInt(activity));
  return std::any_of(goods.begin(), goods.end(), [&](const auto& each) {
    return each->CostMoneyCnt == 0 && each->CostItemNum == 0 &&
           shop.GetActivityShopGoodBuyCnt(ToInt(activity), each->GoodID) < each->BuyCntMax;
  });
}
