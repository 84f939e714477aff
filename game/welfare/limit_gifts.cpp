/*
 * Stores gift offers and purchase counts by activity and decides which gifts light a red point. A
 * constant table gives each supported activity its advert, its rule for the red point and the
 * events to raise, so the notice handlers and checks share one path. Offers and purchases arrive
 * in separate notices and meet in CheckLimitGiftRed, by tier. The check for a whole activity adds
 * conditions of its own before it looks at single offers.
 */
#include "game/welfare/limit_gifts.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICatacombsTreasureUI.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/limited_gift.h"

using ResDef::ActivityType;
using ResDef::AdType;
using ResDef::FuncType;

namespace {
constexpr auto kDailyGifts = ActivityType::ACTIVITY_TYPE_DAY_GIFT;
constexpr auto kWeeklyGifts = ActivityType::ACTIVITY_TYPE_WEEK_GIFT;
constexpr auto kMonthlyGifts = ActivityType::ACTIVITY_TYPE_MONTH_GIFT;

// These are plain functions so that the table below can hold their addresses. TellRankings has a
// second use: CheckLimitGiftRedByType recognizes the ranking activities by it.
void TellWelfare() { GameEvent::Get<IWelfareUI>().UpdataLevelLimitGift(); }
void TellNewPlayers() { GameEvent::Get<IWelfareUI>().UpdateNewWelfareGift(); }
void TellPeak() { GameEvent::Get<IWelfareUI>().UpdateYongPanGiftData(); }
void TellUpPoolOffers() { GameEvent::Get<IWelfareUI>().UpdateUpPoolGiftCfg(); }
void TellUpPoolBought() { GameEvent::Get<IWelfareUI>().UpdateUpPoolGiftData(); }
void TellFestival() { GameEvent::Get<IHolidayActUI>().UpdataLimitChargeData(); }
void TellRankings() { GameEvent::Get<IWelfareUI>().UpdateActRankGiftData(); }
void TellStars() { GameEvent::Get<IStarSkyWishUI>().NotifyStarSkyWishMarketCfg(); }
void TellGrotto() { GameEvent::Get<ICatacombsTreasureUI>().UpdateGrottoLimitGift(); }

// What lights the red point of an activity's gifts. All of them: what costs nothing.
enum Lights { kFree, kFreeOrAdvert, kFreeOrWithoutCurrency };

// What sets one activity's gifts apart from another's. Offers and purchases have their own
// callbacks because some interfaces refresh them separately.
struct Family {
  ActivityType Activity;
  AdType Advert;
  Lights RedPoint;
  void (*OnOffers)();
  void (*OnBought)();
  FuncType Function{};  // 0: the red point asks neither for it nor for the activity
};
// An activity needs a row here to work at all. Without one its notices are dropped, its advert is
// the zero value and its red point stays dark. Rows that end before the last field get function 0.
constexpr Family kFamilies[] = {
    {kDailyGifts, AdType::AD_TYPE_AD_BUY_GIFT_DAILY, kFree, &TellWelfare, &TellWelfare},
    {kWeeklyGifts, AdType::AD_TYPE_AD_BUY_GIFT_WEEKLY, kFree, &TellWelfare, &TellWelfare},
    {kMonthlyGifts, AdType::AD_TYPE_AD_BUY_GIFT_MONTHLY, kFree, &TellWelfare, &TellWelfare},
    {ActivityType::ACTIVITY_TYPE_NEW_GIFT, AdType::AD_TYPE_NEW_GIFT, kFree, &TellNewPlayers, &TellNewPlayers,
     FuncType::FUNC_TYPE_NEW_GIFT},
    {ActivityType::ACTIVITY_TYPE_PEAK_ACT, AdType::AD_TYPE_PEAK_ACT, kFreeOrAdvert, &TellPeak, &TellPeak,
     FuncType::FUNC_TYPE_PEAK_ACT},
    {ActivityType::ACTIVITY_TYPE_ZHUANSHU_TEHUI, AdType::AD_TYPE_UP_POOL, kFreeOrAdvert, &TellUpPoolOffers,
     &TellUpPoolBought},
    {ActivityType::ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT, AdType::AD_TYPE_FESTIVAL_GIFT, kFreeOrWithoutCurrency,
     &TellWelfare, &TellFestival},
    {ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_GIFT, AdType::AD_TYPE_WISH_LIMIT_GIFT, kFree, &TellStars,
     &TellStars},
    {ActivityType::ACTIVITY_TYPE_GROTTO_LIMIT_GIFT, AdType::AD_TYPE_GROTTO_LIMIT_GIFT, kFreeOrWithoutCurrency,
     &TellGrotto, &TellGrotto},
    {ActivityType::ACTIVITY_TYPE_SVR_OPEN_CHAPTER_LIMIT_GIFT, AdType::AD_TYPE_OPEN_SVR_CHAPTER_GIFT, kFreeOrAdvert,
     &TellRankings, &TellRankings},
    {ActivityType::ACTIVITY_TYPE_SVR_OPEN_LEVEL_LIMIT_GIFT, AdType::AD_TYPE_OPEN_SVR_LEVEL_GIFT, kFreeOrAdvert,
     &TellRankings, &TellRankings},
    {ActivityType::ACTIVITY_TYPE_SVR_OPEN_PLANT_COLLECT_LIMIT_GIFT, AdType::AD_TYPE_OPEN_SVR_PLANT_COLLECT_GIFT,
     kFreeOrAdvert, &TellRankings, &TellRankings},
    {ActivityType::ACTIVITY_TYPE_SVR_OPEN_THREE_STAR_LIMIT_GIFT, AdType::AD_TYPE_OPEN_SVR_THREE_STAR_GIFT,
     kFreeOrAdvert, &TellRankings, &TellRankings},
    {ActivityType::ACTIVITY_TYPE_SVR_OPEN_ELEMENT_TOWER_LIMIT_GIFT, AdType::AD_TYPE_OPEN_SVR_ELEMENT_TOWER_GIFT,
     kFreeOrAdvert, &TellRankings, &TellRankings},
    {ActivityType::ACTIVITY_TYPE_SVR_OPEN_SHENG_WU_FIGHTVAL_LIMIT_GIFT,
     AdType::AD_TYPE_OPEN_SVR_SHENG_WU_FIGHTVAL_GIFT, kFreeOrAdvert, &TellRankings, &TellRankings},
};

// Null for an activity without a row; callers test for it. Otherwise the pointer leads into the
// constant table and stays valid.
const Family* FamilyOf(ActivityType activity) {
  const auto* found = std::find_if(std::begin(kFamilies), std::end(kFamilies),
                                   [&](const Family& family) { return family.Activity == activity; });
  return found == std::end(kFamilies) ? nullptr : found;
}

// Judges the price alone; whether purchases are left is up to CheckLimitGiftRed.
bool CostsNothing(const net::CSLevelLimitGiftCfgEntry& offer, Lights rule) {
  switch (static_cast<net::BuyType>(offer.BuyType)) {
    case net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_CURRENCY:
      // A price of 0 is free under each rule. An offer with a CurrencyCnt of 100 and a
      // CurrencyType of 0 counts as free only under kFreeOrWithoutCurrency.
      return offer.CurrencyCnt == 0 || (rule == kFreeOrWithoutCurrency && offer.CurrencyType == 0);
    // An advert counts only where the rule admits it and while adverts are open, so the same offer
    // can light up at one time and not at another.
    case net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_AD: return rule == kFreeOrAdvert && AdData().CheckADIsOpen();
    // Offers for money don't light the point, whatever the rule; an unknown buy type ends in the
    // same false.
    case net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_RMB: break;
  }
  return false;
}
}  // namespace

// A tier that comes twice counts as it came last.
void LimitGifts::UpdataLevelLimitGiftRes(const Ref<net::CSNotifyLevelLimitGiftCfg>& notify) {
  const auto activity = static_cast<ActivityType>(notify->ActivityType);
  const Family* family = FamilyOf(activity);
  if (!family) return;
  // Gathering by tier first removes duplicates: if tier 2 comes twice, the second offer replaces
  // the first and the list gets one entry for it.
  Dict<uint32_t, Offer> offers;
  for (const auto& offer : Entries(notify->GiftDataList, notify->GiftCnt)) {
    offers[offer->DangWei] = offer;
  }
  // Only the offers are replaced. The counts in Bought stay, since they have a notice of their own
  // that may have come earlier.
  List<Offer>& known = m_limitGifts[activity].Offers;
  known.clear();
  for (const auto& [tier, offer] : offers) known.push_back(offer);
  family->OnOffers();
}
void LimitGifts::HandLevelLimitGiftData(const Ref<net::CSNotifyLevelLimitGiftData>& notify) {
  const auto activity = static_cast<ActivityType>(notify->ActivityType);
  const Family* family = FamilyOf(activity);
  if (!family) return;
  Gifts& gifts = m_limitGifts[activity];
  // Set even when the list is empty: a player who has bought nothing is then known to have bought
  // nothing, which differs from not having heard yet.
  gifts.IsBoughtKnown = true;
  // The notice replaces the counts of this activity, so tiers that it leaves out lose theirs.
  gifts.Bought.Clear();
  for (const auto& bought : Entries(notify->LevelLimitGiftList, notify->GiftCnt)) {
    gifts.Bought[bought->DangWei] = bought->BuyCnt;
  }
  family->OnBought();
}

const List<LimitGifts::Offer>& LimitGifts::GetLimitGiftCfgListByType(ActivityType type) const {
  // The function returns a reference, so an activity without data needs an empty list that
  // outlives the call.
  static const List<Offer> kNone;
  // Find is used here rather than the index operator, so a mere question adds no entry.
  const Gifts* gifts = m_limitGifts.Find(type);
  return gifts ? gifts->Offers : kNone;
}
uint32_t LimitGifts::GetLimitGiftBuyCnt(ActivityType type, uint32_t tier) const {
  const Gifts* gifts = m_limitGifts.Find(type);
  return gifts ? gifts->Bought.Get(tier) : 0;
}
AdType LimitGifts::GetAdType(ActivityType type) {
  const Family* family = FamilyOf(type);
  return family ? family->Advert : AdType{};
}

// Looks at one offer only: the function, the activity and IsBoughtKnown are not asked, in contrast
// to CheckLimitGiftRedByType. A free offer with a MaxBuyCnt of 2 stays lit after one purchase and
// goes dark after the second.
bool LimitGifts::CheckLimitGiftRed(ActivityType type, const net::CSLevelLimitGiftCfgEntry& offer) const {
  const Family* family = FamilyOf(type);
  return family && CostsNothing(offer, family->RedPoint) &&
         GetLimitGiftBuyCnt(type, offer.DangWei) < offer.MaxBuyCnt;
}
bool LimitGifts::CheckLimitGiftRedByType(ActivityType type) const {
  const Family* family = FamilyOf(type);
  const Gifts* gifts = m_limitGifts.Find(type);
  // No entry means that neither notice has come for this activity, so there is nothing to light.
  if (!family || !gifts) return false;
  // Only rows that name a function are held to this; for the others the stored offers decide.
  if (family->Function != FuncType{} && !IsOffered(family->Function, type)) return false;
  // Beside a ranking nothing is lit before the server has told what was bought.
  if (family->OnBought == &TellRankings && !gifts->IsBoughtKnown) return false;
  return std::any_of(gifts->Offers.begin(), gifts->Offers.end(),
                     [&](const Offer& offer) { return CheckLimitGiftRed(type, *offer); });
}
// Covers the three periodic activities alone. Others, such as those beside rankings, have to be
// asked for by type.
bool LimitGifts::CheckLimitGiftRedAll() const {
  return CheckLimitGiftRedByType(kDailyGifts) || CheckLimitGiftRedByType(kWeeklyGifts) ||
         CheckLimitGiftRedByType(kMonthlyGifts);
}

// The others stay until the next login tells them anew.
void LimitGifts::ForgetLimitGifts() {
  for (ActivityType activity :
       {kDailyGifts, kWeeklyGifts, kMonthlyGifts, ActivityType::ACTIVITY_TYPE_ZHUANSHU_TEHUI}) {
    // Removes the whole entry, with offers, counts and IsBoughtKnown, so the activity is back to
    // the state before its first notice.
    m_limitGifts.Remove(activity);
  }
}
