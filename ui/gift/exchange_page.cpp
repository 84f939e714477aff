#include "ui/gift/exchange_page.h"

#include <algorithm>

#include "base/number.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IShopLogicEvent.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/activity.h"
#include "proto/chain_gift.h"
#include "proto/result.h"
#include "ui/gift/activity_goods.h"
#include "ui/window/countdown.h"

void ExchangePage::RegisterEvent() {
  AddUIEvent<&ExchangePage::Refresh>(IADLogic_Event::OnADDataChange);
  AddUIEvent<&ExchangePage::Refresh>(IShopLogicEvent_Event::UpdateActivityShopCfg);
  AddUIEvent<&ExchangePage::Refresh>(IShopLogicEvent_Event::UpdateActivityShopData);
}
void ExchangePage::OnCreate() {
  constexpr int32_t kOver = 21001028;
  Refresh();
  const auto entry = ActivityDataMgr::Instance().GetActivityEntry(m_activity);
  Countdown::Show(m_textTimeLeft, entry ? entry->EndTime : 0, [this](int32_t seconds) {
    if (seconds <= 0) return G::R(kOver);
    const std::string left = TimeUtil::GetFormatTime(seconds, m_timeForm, " : ");
    return m_timeText == 0 ? left : G::R(m_timeText, left);
  });
}
void ExchangePage::Refresh() {
  auto goods = ShopDataMgr::Instance().GetActivityShopCfg(ToInt(m_activity));
  if (goods.empty()) return;
  std::stable_sort(goods.begin(), goods.end(), [](auto& a, auto& b) { return a->SortNum < b->SortNum; });
  AdjustIconNum(m_tiles, goods.Count(), m_tfContent, m_itemShop);
  for (size_t i = 0; i < goods.size(); ++i) {
    if (goods[i]->BootyAwardList->AwardItemCnt > 0) ShowGoods(*m_tiles[i], m_activity, *goods[i]);
  }
}

bool HasFreeGoods(ResDef::ActivityType activity) {
  const ShopDataMgr& shop = ShopDataMgr::Instance();
  const auto& goods = shop.GetActivityShopCfg(ToInt(activity));
  return std::any_of(goods.begin(), goods.end(), [&](const auto& each) {
    return each->CostMoneyCnt == 0 && each->CostItemNum == 0 &&
           shop.GetActivityShopGoodBuyCnt(ToInt(activity), each->GoodID) < each->BuyCntMax;
  });
}
