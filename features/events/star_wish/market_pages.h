// What surrounds the wishes: an exchange for what they bring beside, and gifts.
#pragma once

#include "features/events/star_wish/star_wish_ui.h"
#include "ui/gift/gift_tile.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_loop_list.h"

namespace net {
struct CSActivityShopCfgEntry;
}

// One row of the exchange list, tied to a single shop entry with one widget for its cost and one
// for its reward.
struct StarSkyWishCollectWordsItem : Bound<StarSkyWishCollectWordsItem, StarSkyWishCollectWordsItemView,
                                           UILoopItemWidget<StarSkyWishCollectWordsItem>> {
  void BindMemberProperty() override;
  void Init(const Ref<net::CSActivityShopCfgEntry>& entry);
  void OnClickGetBtn();

 private:
  // Init hands the entry over and OnClickGetBtn gets no argument, so the row can learn what was
  // tapped only from here.
  Ref<net::CSActivityShopCfgEntry> m_entry;
  Handle<RewardItem> m_cost;
  Handle<RewardItem> m_reward;
};

// Stands behind the MagicCrystalExchange tab, to which kTabs in star_wish_windows.cpp binds it.
struct StarSkyWishCollectWordsPage
    : Bound<StarSkyWishCollectWordsPage, StarSkyWishCollectWordsPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;

 private:
  void Refresh();
  Handle<UILoopListViewWidget<StarSkyWishCollectWordsItem>> m_list;
};

// Stands behind the WishMarket tab, whose row in kTabs sets no red-point check, unlike the other
// two.
struct StarSkyWishMarketPage : Bound<StarSkyWishMarketPage, StarSkyWishMarketPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;

 private:
  void Refresh();
  std::vector<Handle<GiftTile>> m_gifts;
};
