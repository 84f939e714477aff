/*
 * Holds the wishing activity's settings, prize pool and odds, and carries the requests to choose a
 * prize and to wish. The net manager's handlers work in one order: they store a notice in
 * StarSkyWishDataMgr first and raise the window's event after it, so a listener that reads the
 * manager finds the new state. A wish's reply isn't stored; its prizes go straight to the window,
 * and the pool changes only with a data notice. The red points are worked out on demand from this
 * state, the shop's goods and the player's items.
 */
#include "game/summons/star_sky_wish.h"

#include "config/rows/activity.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/save/save_records.h"
#include "game/shop/shop_data_mgr.h"
#include "proto/chain_gift.h"
#include "proto/wishing_well.h"

void StarSkyWishDataMgr::Init() { SkipAnim = SavedSetting(SystemSaveData::SkipStarSkyWishAnim) > 0; }

void StarSkyWishDataMgr::UpdateWishingWellBigConfig(const net::CSNotifyWishingWellBigConfig& cfg) {
  StarSkyWishBigCfgs = Entries(cfg.BigPrizeList, cfg.BigPrizeCnt);
}
void StarSkyWishDataMgr::UpdateWishingWellProbability(const net::CSNotifyWishingWellProbability& cfg) {
  StarSkyWishProbabilityEntries = Entries(cfg.ProbabilityList, cfg.ProbabilityCount);
}
// Without a chosen prize among them he has to choose again.
void StarSkyWishDataMgr::UpdateWishingWellData(const Ref<net::CSNotifyWishingWellData>& data) {
  StarSkyWishData = data;
  // Both are emptied before the cells are sorted, or a prize from the last notice would outlive a
  // pool that has none chosen. Should two cells be marked as big, the later one stays.
  BigReward = nullptr;
  SmallRewardList.clear();
  for (const auto& cell : Entries(data->BootyList, data->BootyCnt)) {
    cell->IsBigPrize != 0 ? void(BigReward = cell) : SmallRewardList.push_back(cell);
  }
}

List<int32_t> StarSkyWishDataMgr::GetStarSkyWishCostItemId() const {
  // The place in the list matters: the item for one wish is first, the one for ten second. Before
  // the config has come the list is empty, so check it before taking either.
  return StarSkyWishCfg ? List<int32_t>{StarSkyWishCfg->CostItemID, StarSkyWishCfg->TenCostItemID}
                        : List<int32_t>();
}
Ref<net::CSWishingWellBigCfgEntry> StarSkyWishDataMgr::GetBigPrizeCfg(uint32_t bootyID) const {
  for (const auto& prize : StarSkyWishBigCfgs) {
    if (prize->BootyID == bootyID) return prize;
  }
  return nullptr;
}
bool StarSkyWishDataMgr::CheckStarSkyWishPageRedPoint() const {
  // Until the first data notice there is nothing to read, and the point stays off.
  return StarSkyWishData && StarSkyWishData->IsFree != 0;
}
bool StarSkyWishDataMgr::CheckStarSkyWishCollectWordsPageRedPoint() const {
  constexpr auto kWords = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_WISHING_WELL_ACT_SHOP);
  const ShopDataMgr& shop = ShopData();
  const ShopDataMgr::ActivityGoods& goods = shop.GetActivityShopCfg(kWords);
  // One good is enough to light the point. It must have a real price, be below its purchase limit
  // and be payable now: with a limit of 2 and 2 bought it no longer counts, however many words the
  // player holds.
  return std::any_of(goods.begin(), goods.end(), [&](const Ref<net::CSActivityShopCfgEntry>& entry) {
    return entry->CostItemID != 0 && entry->CostItemNum > 0 &&
           shop.GetActivityShopGoodBuyCnt(kWords, entry->GoodID) < entry->BuyCntMax &&
           ActorHelper::HasItems(entry->CostItemID, entry->CostItemNum);
  });
}

void StarSkyWishNetMgr::Init() {
  RegCmdHandle<&StarSkyWishNetMgr::OnConfig>(this);
  RegCmdHandle<&StarSkyWishNetMgr::OnParams>(this);
  RegCmdHandle<&StarSkyWishNetMgr::OnBigConfig>(this);
  RegCmdHandle<&StarSkyWishNetMgr::OnData>(this);
  RegCmdHandle<&StarSkyWishNetMgr::OnProbability>(this);
}
void StarSkyWishNetMgr::OnConfig(const Ref<net::CSNotifyWishingWellConfig>& notify) {
  StarWishes().UpdateWishingWellConfig(notify);
  GameEvent::Get<IStarSkyWishUI>().NotifyWishingWellConfig();
}
// Nobody asks for its texts.
void StarSkyWishNetMgr::OnParams(const Ref<net::CSNotifyWishingWellParamConfig>&) {
  // Only the event is passed on; the content of the notice is dropped, so listeners can't read it
  // from the data manager.
  GameEvent::Get<IStarSkyWishUI>().NotifyWishingWellParamConfig();
}
void StarSkyWishNetMgr::OnBigConfig(const Ref<net::CSNotifyWishingWellBigConfig>& notify) {
  StarWishes().UpdateWishingWellBigConfig(*notify);
  GameEvent::Get<IStarSkyWishUI>().NotifyWishingWellBigConfig();
}
void StarSkyWishNetMgr::OnData(const Ref<net::CSNotifyWishingWellData>& notify) {
  StarWishes().UpdateWishingWellData(notify);
  GameEvent::Get<IStarSkyWishUI>().NotifyWishingWellData();
}
void StarSkyWishNetMgr::OnProbability(const Ref<net::CSNotifyWishingWellProbability>& notify) {
  StarWishes().UpdateWishingWellProbability(*notify);
  GameEvent::Get<IStarSkyWishUI>().NotifyWishingWellProbability();
}

void StarSkyWishNetMgr::WishingWellChooseBigPrizeReq(uint32_t activityType, uint32_t bootyID) {
  Request<net::CSWishingWellChooseBigPrizeReq> request;
  request->ActivityType = activityType;
  request->BootyID = bootyID;
  request.Send<net::CSWishingWellChooseBigPrizeRes>();
}
void StarSkyWishNetMgr::WishingWellReq(uint32_t activityType, uint32_t buyCnt) {
  Request<net::CSWishingWellReq> request;
  request->ActivityType = activityType;
  request->BuyCnt = buyCnt;
  // OnWish is bound to this request, unlike the notices, which are registered once in Init.
  request.Send<&StarSkyWishNetMgr::OnWish>(this);
}
void StarSkyWishNetMgr::OnWish(const Ref<net::CSWishingWellRes>& reply) {
  GameEvent::Get<IStarSkyWishUI>().OnPickRes(reply->BootyList);
}
