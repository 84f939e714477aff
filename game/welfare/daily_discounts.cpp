/*
 * Keeps the packs on offer and how often they were bought, and answers whether the packs may be
 * taken together and whether a red point is due. The server's two notices, one with offers and one
 * with purchases, each replace what was stored and then tell the interface, which can read the new
 * state at once. The checks join both parts by ShopID and hold the count against the pack's
 * LimitCnt.
 */
#include "game/welfare/daily_discounts.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/grow_fund.h"
#include "proto/limited_gift.h"

using net::DailyTehuiShopType;

void DailyDiscounts::NotifyDailyTeHuiActCfg(const Ref<net::CSNotifyDailyTehuiActConfig>& notify) {
  DailyTeHuiActCfgList = Entries(notify->DailyTehuiCfgList, notify->DailyTehuiCfgCnt);
  GameEvent::Get<IWelfareUI>().OnDailyTeHuiActDataChange();
}
void DailyDiscounts::NotifyDailyTeHuiActData(const Ref<net::CSNotifyDailyTehuiActData>& notify) {
  // The notice replaces the old counts, so a pack that it leaves out is no longer recorded as
  // bought. That matters to CheckDailyTeHuiActCanBuyAll, which asks whether a record exists.
  m_dailyTeHuiBought.Clear();
  for (const auto& bought : Entries(notify->DailyTehuiDataList, notify->DailyTehuiDataCnt)) {
    m_dailyTeHuiBought[bought->ShopID] = bought->BuyCnt;
  }
  GameEvent::Get<IWelfareUI>().OnDailyTeHuiActDataChange();
}
// Nothing is kept from this notice; it is only a signal to refresh.
void DailyDiscounts::UpdateDailyBuyData(const Ref<net::CSNotifyDailyBuyActData>&) {
  GameEvent::Get<IWelfareUI>().DailyBuyGiftDataChange();
}

DailyDiscounts::Pack DailyDiscounts::GetDailyTeHuiActCfgByType(DailyTehuiShopType type) const {
  for (const Pack& pack : DailyTeHuiActCfgList) {
    if (pack->ShopType == static_cast<int32_t>(type)) return pack;
  }
  return nullptr;
}

// A single pack counts as bought as soon as the server has a record of it, whatever count that says.
bool DailyDiscounts::CheckDailyTeHuiActCanBuyAll() const {
  const bool hasBoughtOne = std::any_of(DailyTeHuiActCfgList.begin(), DailyTeHuiActCfgList.end(), [&](auto& pack) {
    return pack->ShopType == static_cast<int32_t>(DailyTehuiShopType::DT_SHOP_TYPE_NORMAL) &&
           m_dailyTeHuiBought.Contains(pack->ShopID);
  });
  const Pack all = GetDailyTeHuiActCfgByType(DailyTehuiShopType::DT_SHOP_TYPE_YIJIAN);
  // The pointer is tested before its fields are read, since the list may hold no such pack. With a
  // LimitCnt of 1, a count of 0 allows the purchase and a count of 1 ends it.
  return !hasBoughtOne && all && GetDailyTeHuiBuyCnt(all->ShopID) < all->LimitCnt;
}

bool DailyDiscounts::CheckDailyTeHuiActRed() const {
  if (!IsOffered(ResDef::FuncType::FUNC_TYPE_DAILY_TEHUI_ACT,
                 ResDef::ActivityType::ACTIVITY_TYPE_DAILY_TEHUI_ACT)) {
    return false;
  }
  // Only free packs light the point; those for an advert or for money don't.
  return std::any_of(DailyTeHuiActCfgList.begin(), DailyTeHuiActCfgList.end(), [&](const Pack& pack) {
    return pack->ShopType == static_cast<int32_t>(DailyTehuiShopType::DT_SHOP_TYPE_FREE) &&
           GetDailyTeHuiBuyCnt(pack->ShopID) < pack->LimitCnt;
  });
}

void DailyDiscounts::ForgetDailyDiscounts() {
  DailyTeHuiActCfgList.clear();
  m_dailyTeHuiBought.Clear();
}
