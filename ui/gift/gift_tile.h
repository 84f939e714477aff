// An offer: what it holds, what it costs, how often it can still be bought.
//
//   tile.OnBuy = Delegate<void()>::Fn(this, [id] { ShopNetMgr::Instance().BuyGoldReq(id); });
//   tile.Show({.How = GiftOffer::Currency, .PayId = 3, .Price = 50, .Rewards = row->BootyList});
//
//   tile.ShowGift(ActivityType::ACTIVITY_TYPE_DAY_GIFT, *entry);       an offer of an activity needs no more
//
// What costs money or an advert it sells by itself: the server's notices tell what was bought. As a row it has the
// layout GiftTile, as a card of a grid GoodsTile.
#pragma once

#include "game/text/text_config_mgr.h"
#include "ui/gift/gift_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSBootyAwardList;
struct CSLevelLimitGiftCfgEntry;
}  // namespace net

struct GiftOffer {
  enum Pay { Free, Currency, Item, Money, Advert };
  Pay How = Free;
  uint32_t PayId = 0, Price = 0;   // which currency, item, goods or advert (AdType)
  uint32_t Bought = 0, Limit = 0;  // a limit of 0: as often as the player likes
  uint32_t Former = 0;             // what it cost before, 0: nobody tells
  float Discount = 0;              // in tenths of the price, 0: none
  std::string Title{}, Locked{};   // Locked: why it can't be bought yet
  std::string Left{};   // how often it can still be bought; empty: in the usual words, until it is sold out
  std::string Badge{};  // what the offer brings beside
  ResDef::ActivityType Activity{};  // the offer can be bought while that one is open; 0: always
  ResDef::ActivityType Shop{};      // the activity whose shop sells it, perhaps beyond its end
  Ref<net::CSBootyAwardList> Rewards{};
  Ref<BootyBaseShowData> Shown{};  // one thing, shown in place of Rewards
  bool MovingFrame = false;        // around purple and better rewards, while the offer can be bought

  uint32_t Rest() const { return Limit > Bought ? Limit - Bought : 0; }
  // For what is sold at most `limit` times. Where the server's limit is 0, the offer is sold out.
  void SellAtMost(int64_t limit, int64_t bought) {
    const bool isSoldOut = bought >= limit;
    Limit = isSoldOut ? 1 : static_cast<uint32_t>(limit);
    Bought = isSoldOut ? 1 : static_cast<uint32_t>(bought);
  }
  bool IsSoldOut() const { return Limit != 0 && Bought >= Limit; }
  bool IsFree() const { return How == Free || (How == Currency && Price == 0); }
};

// The button of an offer: gold for what is precious, green for gifts, blue for everyday money.
const char* ButtonOf(const GiftOffer& offer);

constexpr TextId kGoodsSoldOut(21001245), kGiftSoldOut(21001029);  // for WhenSoldOut

struct GiftTile : Bound<GiftTile, GiftTileView, UILoopItemWidget<GiftTile>> {
  using UIWindowBase::Show;
  // For what is free or costs items, after all checks: its activity is open, it isn't sold out, the player can
  // pay.
  Delegate<void()> OnBuy;
  // Called in place of OnBuy, without its checks: the server decides whether the player may pay, and with what.
  Delegate<void()> OnAsk;
  // Where the discount reads as "20% off": in every area but China's, or only where another language is spoken.
  bool PercentOnlyInOtherLanguages = false;
  bool AdvertsGiveRedPoint = true;
  TextId WhenSoldOut{21001070};  // what a tap says then

  void RegisterEvent() override;
  void Show(GiftOffer offer);
  // The moving frames of the rewards that are shown now come in softly.
  void FadeFramesIn(float seconds) {
    for (const auto& reward : m_rewards) reward->DelayShowQualityEffect(seconds);
  }
  // One of WelfareDataMgr::GetLimitGiftCfgListByType.
  void ShowGift(ResDef::ActivityType activity, const net::CSLevelLimitGiftCfgEntry& entry);
  void OnClickBuyBtn();
  void OnClickWhyNotBtn() { OnClickBuyBtn(); }

 private:
  bool CanPay() const;
  void FitPlate();
  void ShowContent();
  void ShowPrice();
  void ShowSum();
  void ShowDiscount();
  void ShowRedPoint();

  GiftOffer m_offer;
  std::vector<Handle<RewardItem>> m_rewards;
};
using GiftList = UILoopListViewWidget<GiftTile>;

// The offers that the server describes (CSNotifyLevelLimitGiftCfg).
GiftOffer OfferOf(const net::CSLevelLimitGiftCfgEntry& entry, uint32_t bought, ResDef::ActivityType activity);
