/*
 * Two pages of the star wish event: an exchange of items for goods, each with a limit, and a
 * market of gifts. Both redraw when their data changes, and when they are shown under their own
 * page type. In the exchange a tap goes from OnClickGetBtn through the question of how many to
 * BuyFor, which sends the request. Nothing is counted up here: the progress changes when the page
 * redraws from the shop's data.
 */
#include "features/events/star_wish/market_pages.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "features/events/star_wish/page_type.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/chain_gift.h"
#include "proto/limited_gift.h"
#include "ui/gift/activity_goods.h"
#include "ui/gift/how_many.h"
#include "ui/item/booty_helper.h"
#include "ui/item/price.h"
#include "ui/tabs/time_left.h"

namespace {
// Exchange and market are separate activities, so each page shows the time left of its own.
constexpr auto kExchange = ResDef::ActivityType::ACTIVITY_TYPE_WISHING_WELL_ACT_SHOP;
constexpr auto kMarket = ResDef::ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_GIFT;

uint32_t BoughtOf(const net::CSActivityShopCfgEntry& entry) {
  // The entry holds only the limit; how many were bought is kept with the shop's data, under the
  // activity and the good.
  return ShopData().GetActivityShopGoodBuyCnt(ToInt(kExchange), entry.GoodID);
}
uint32_t OwnedOf(uint32_t item) { return static_cast<uint32_t>(ActorHelper::GetItemCountByItemId(item)); }

void BuyFor(const net::CSActivityShopCfgEntry& entry, int32_t count) {
  const auto times = static_cast<uint32_t>(count);
  if (TellIfGone(kExchange)) return;  // he may have thought about it until after the end
  // Asked again for the chosen number, since the bag may have changed while the question was open.
  // Four times a good that costs 3 needs 12.
  if (!ActorHelper::CheckItemEnough(entry.CostItemID, entry.CostItemNum * times, true)) return;
  ShopNetMgr::Instance().ActivityShopBuyReq(ToInt(kExchange), entry.GoodID, times);
}
}  // namespace

// --- the exchange

void StarSkyWishCollectWordsItem::BindMemberProperty() {
  m_cost = CreateWidget<RewardItem>(m_itemCost);
  m_reward = CreateWidget<RewardItem>(m_itemReward);
}
void StarSkyWishCollectWordsItem::Init(const Ref<net::CSActivityShopCfgEntry>& entry) {
  constexpr int32_t kProgress = 21102005;
  m_entry = entry;
  const uint32_t bought = BoughtOf(*entry);
  if (entry->BootyAwardList->AwardItemCnt > 0) {
    const auto reward = BootyHelper::GetBaseShowData(*entry->BootyAwardList->AwardItem[0]);
    m_textDesc->SetText(Format("{0}*{1}", reward->ItemName, reward->Num));
    m_reward->Show(reward, {.Count = RewardLook::Short});
  }
  m_textProgress->SetText(G::R(kProgress, bought, entry->BuyCntMax));
  m_cost->InitItem(entry->CostItemID, static_cast<int32_t>(entry->CostItemNum),
                   BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  m_textCost->SetText(
      Price{.Item = entry->CostItemID, .Needed = entry->CostItemNum, .InFull = true}.Write(*m_textCost));
  // Exactly one of the two is shown: with 4 of 5 bought the button, with 5 of 5 the mark.
  m_goFinish->SetActive(bought >= entry->BuyCntMax);
  m_btnGet->SetActive(bought < entry->BuyCntMax);
}
void StarSkyWishCollectWordsItem::OnClickGetBtn() {
  constexpr int32_t kTooFew = 21108047;
  if (!m_entry || TellIfGone(kExchange)) return;
  // Whole purchases only: 17 owned at 5 each allow 3. A price of 0 would divide by zero, so it
  // counts as none affordable and ends at the tip below.
  const uint32_t each = m_entry->CostItemNum, affordable = each == 0 ? 0 : OwnedOf(m_entry->CostItemID) / each;
  if (affordable == 0) {
    const auto item = ItemConfigDataMgr::GetItemConfig(m_entry->CostItemID);
    return ShowTip(kTooFew, item ? item->ItemName() : "");
  }
  const auto reward = BootyHelper::GetBaseShowData(*m_entry->BootyAwardList->AwardItem[0]);
  // The limit is the smaller of what the player can pay and what is left: with 3 affordable and 8
  // of 10 bought it is 2. The subtraction is unsigned and needs a good that isn't sold out, for
  // which Init hides the button. The callback keeps its own reference to the entry and is bound to
  // the shop's manager, so it doesn't depend on this item, which may show another entry by then.
  AskHowMany({.With = HowMany::Item,
              .ItemId = static_cast<uint32_t>(reward->ItemId),
              .ItemCount = static_cast<uint32_t>(reward->Num),
              .PayId = m_entry->CostItemID,
              .Price = each,
              .Limit = std::min(affordable, m_entry->BuyCntMax - BoughtOf(*m_entry)),
              .OnBuy = Delegate<void(int32_t)>::Fn(&ShopNetMgr::Instance(),
                                                   [entry = m_entry](int32_t count) { BuyFor(*entry, count); })});
}

void StarSkyWishCollectWordsPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<StarSkyWishCollectWordsItem>>(m_scrollRect->GetNode());
}
void StarSkyWishCollectWordsPage::RegisterEvent() {
  AddUIEvent<&StarSkyWishCollectWordsPage::Refresh>(IShopLogicEvent_Event::UpdateActivityShopData);
  // The cost is drawn against what the player owns, so a change in the bag matters as much as a
  // purchase.
  AddUIEvent<&StarSkyWishCollectWordsPage::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void StarSkyWishCollectWordsPage::OnPageShowed(int32_t, int32_t newShowType) {
  // The page is told the type that is now shown, and does nothing when that isn't its own.
  if (newShowType != static_cast<int32_t>(StarSkyWishPageType::MagicCrystalExchange)) return;
  Refresh();
  ShowTimeLeft(m_textTime, kExchange, texts::kTimeLeft, texts::kActivityIsOver);
}
void StarSkyWishCollectWordsPage::Refresh() {
  const auto& goods = ShopData().GetActivityShopCfg(ToInt(kExchange));
  // An empty list means that there is nothing to draw from, and what the page shows stays as it
  // is.
  if (!goods.empty()) m_list->ShowAll(goods, &StarSkyWishCollectWordsItem::Init);
}

// --- the market

void StarSkyWishMarketPage::RegisterEvent() {
  // Configuration and data have their own events, and either one redraws the whole market.
  AddUIEvent<&StarSkyWishMarketPage::Refresh>(IStarSkyWishUI_Event::NotifyStarSkyWishMarketCfg);
  AddUIEvent<&StarSkyWishMarketPage::Refresh>(IStarSkyWishUI_Event::NotifyStarSkyWishMarketData);
}
void StarSkyWishMarketPage::OnPageShowed(int32_t, int32_t newShowType) {
  if (newShowType != static_cast<int32_t>(StarSkyWishPageType::WishMarket)) return;
  Refresh();
  ShowTimeLeft(m_textTimeLeft, kMarket, texts::kTimeLeft, texts::kActivityIsOver);
}
void StarSkyWishMarketPage::Refresh() {
  const auto& gifts = WelfareData().GetLimitGiftCfgListByType(kMarket);
  if (gifts.empty()) return;
  ShowAll(m_gifts, gifts, m_tfContent, m_itemShopGroupSquareGoods, [&](auto& tile, auto& gift) {
    // Both calls below work with the prizes, so a gift without any is left out of them; its tile
    // isn't filled.
    if (gift->BootyAwardList->AwardItemCnt == 0) return;
    tile.ShowGift(kMarket, *gift);
    OpenFirstOnTap(tile, gift->BootyAwardList);
  });
}
