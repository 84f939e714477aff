#include "ui/gift/activity_gifts.h"

#include <algorithm>

#include "game/advert/ad_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/limited_gift.h"

void ShowGifts(GiftList& list, ResDef::ActivityType activity, const std::function<void(GiftTile&)>& style) {
  const WelfareDataMgr& data = WelfareData();
  const auto place = [&](const WelfareDataMgr::Offer& gift) {
    return std::pair(data.GetLimitGiftBuyCnt(activity, gift->DangWei) >= gift->MaxBuyCnt, gift->DangWei);
  };
  List<WelfareDataMgr::Offer> gifts = data.GetLimitGiftCfgListByType(activity);
  // Where there are no adverts, offers for adverts are left out.
  std::erase_if(gifts, [](const WelfareDataMgr::Offer& gift) {
    return static_cast<net::BuyType>(gift->BuyType) == net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_AD &&
           !AdData().CheckADIsOpen();
  });
  std::stable_sort(gifts.begin(), gifts.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  list.ShowAll(std::move(gifts), [activity, style](GiftTile& tile, const WelfareDataMgr::Offer& gift) {
    if (style) style(tile);
    tile.ShowGift(activity, *gift);
  });
}
