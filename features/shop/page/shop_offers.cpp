/*
 * Turns shop data into lists of offers and lays them out as tiles. The three list functions read
 * the shop data and pass each entry to an OfferOf overload, which fills in picture, payment, badge
 * or discount and, where needed, a Buy callback. Such a callback asks before diamonds are spent
 * and ends in a request through ShopNetMgr; the farm's shops may first ask for a number.
 * ShopTiles::Show then matches offers and tiles by position and keeps running effects where it
 * can.
 */
#include "features/shop/page/shop_offers.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "config/rows/shop.h"
#include "core/package/base_config_info.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/shop.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::AdType;
using ResDef::CurrencyType;

namespace {
ShopNetMgr& Net() { return ShopNetMgr::Instance(); }
constexpr auto kDiamond = CurrencyType::CURRENCY_DIAMOND;

// Binds the callable to the ShopNetMgr instance, because the free functions here have no object of
// their own to bind it to.
Delegate<void()> Do(auto what) { return Delegate<void()>::Fn(&Net(), what); }

// Asks before a purchase with diamonds, so that nobody spends them by mistake.
void AfterQuestion(CurrencyType type, uint32_t price, const Delegate<void()>& buy) {
  // Other currencies and a price of 0 go straight to the purchase. Only a real cost in diamonds
  // opens the question.
  if (type != kDiamond || price == 0) return buy();
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(20360098);
  question->m_content = G::R(20360099, price, UICommonCfg::GetCurrencyName(kDiamond));
  question->LetSkip("ShopPage");
  // Index 1 is the confirming button. It is the only one given an action, so any other answer buys
  // nothing.
  question->SetClickAction(1, buy);
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}

// A price of 0 or less makes the offer free. Negative values are raised to 0 before the
// conversion, so -5 is stored as 0 and not as a huge unsigned number.
void PayWith(GiftOffer& offer, int32_t currency, int32_t price) {
  offer.How = price > 0 ? GiftOffer::Currency : GiftOffer::Free;
  offer.PayId = static_cast<uint32_t>(currency);
  offer.Price = static_cast<uint32_t>(std::max(price, 0));
}

// --- why something can't be bought yet

std::string WhyLocked(const net::CSOneShopNotBuyItemData& needs) {
  // Before the player's data exists he counts as level 1, so a higher required level is still
  // named as the reason.
  const auto level = static_cast<int32_t>(CurPlayer() ? CurPlayer()->Level() : 1);
  // The checks run in a fixed order and the first that applies gives the text. A player of level
  // 12 facing a need for level 20 reads about the level, even if a chapter is also missing.
  if (needs.RequiredLevel > level) return G::R(21108040, needs.RequiredLevel);
  if (needs.RequiredChapterGroup > 0) {
    const auto chapter = LevelTables().GetChapterCfg(needs.RequiredChapterGroup);
    const int32_t newest = ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                              ResDef::ChapterType::CHAPTER_TYPE_NORMAL, 0);
    // Without a row for the chapter its name can't be built, so the search for a reason goes on
    // below.
    if (chapter && newest < needs.RequiredChapterGroup) {
      // Group 2 and number 3 give "2-3".
      return G::R(21108041, Format("{0}-{1}", chapter->ChapterGroupID, chapter->ChapterNum));
    }
  }
  // No age is compared here. The server has already listed the item as not for sale, so a
  // requirement of one day or more is reported once level and chapter gave no reason.
  if (needs.RequiredCreateRoleDays >= 1) return G::R(21108042, needs.RequiredCreateRoleDays);
  if (needs.RequiredFarmLevel > HomeData().FarmLevel) return G::R(21108043, needs.RequiredFarmLevel);
  // The general text, used if nothing above applies. It must not be empty, because LockOf returns
  // an empty text for goods that aren't locked.
  return G::R(21108044);
}
// Looks the item up in the server's list of goods that can't be bought. An item that isn't in it
// gets an empty text.
std::string LockOf(const net::CSGetShopItemRes& shop, uint32_t shopId) {
  for (int32_t i = 0; i < shop.NotBuyShopItemCount; ++i) {
    const net::CSOneShopNotBuyItemData& needs = *shop.NotBuyShopItemList[static_cast<size_t>(i)];
    if (needs.ShopID == shopId) return WhyLocked(needs);
  }
  return "";
}

// In the farm's shops the player says how many he buys, unless only one is left.
bool CanBuySeveral(const net::CSOneShopItemData& item, int32_t shopType) {
  const auto shop = static_cast<net::ShopType>(shopType);
  const bool isFarms =
      shop == net::ShopType::SHOP_TYPE_HOME_FARM_SHOP || shop == net::ShopType::SHOP_TYPE_HOME_DECORATION_SHOP;
  // With a limit of 5 and 4 bought, 1 is left and the normal purchase of one piece is used. Free
  // goods never ask for a number.
  return isFarms && item.CurrencyNum > 0 && item.limitCnt - item.BuyCount > 1;
}
// The event opens the window in which the player chooses a number, and that number comes back to
// the callback. The sum is checked first, so nobody confirms a purchase that he can't pay: 4
// pieces at 30 need 120. After the question the request goes out and the window is closed, as it
// doesn't close by itself.
void AskAndBuy(const Ref<net::CSOneShopItemData>& item) {
  const auto buy = [id = static_cast<int32_t>(item->ShopID), type = static_cast<CurrencyType>(item->CurrencyType),
                    price = static_cast<uint32_t>(item->CurrencyNum)](int32_t count) {
    const uint32_t cost = price * static_cast<uint32_t>(count);
    if (!ActorHelper::CheckCurrencyEnough(type, cost, true)) return;
    AfterQuestion(type, cost, Do([id, count] {
                    Net().BuyShopItemReq(id, count);
                    GameEvent::Get<IShopUI>().CloseShopBuyGoodsUI();
                  }));
  };
  GameEvent::Get<IShopUI>().ShowShopBuyGoodsUI(item, 0, Delegate<void(int32_t)>::Fn(&Net(), buy));
}

ShopOffer OfferOf(const Ref<net::CSOneShopItemData>& data, const net::CSGetShopItemRes& shop, uint32_t adType) {
  const net::CSOneShopItemData& item = *data;
  ShopOffer offer;
  offer.What.Shown = BootyHelper::GetBaseShowData(*item.BootyItem);
  offer.What.Title = offer.What.Shown->ItemName;
  PayWith(offer.What, item.CurrencyType, item.CurrencyNum);
  // Has to follow PayWith, whose way of paying it replaces. If the caller passes no advert type,
  // the item keeps its currency price even when it is marked for adverts.
  if (item.IsAd == 1 && adType != 0) {
    offer.What.How = GiftOffer::Advert;
    offer.What.PayId = adType;
  }
  constexpr int32_t kToday = 21001246, kLeft = 21001243;
  const auto type = static_cast<net::ShopType>(shop.ShopType);
  const bool isDaily =
      type == net::ShopType::SHOP_TYPE_DAILY_JINGXUAN || type == net::ShopType::SHOP_TYPE_HOME_FARM_SHOP;
  offer.What.SellAtMost(item.limitCnt, item.BuyCount);
  // Raised to 0, so a count above the limit never shows as negative. The two shops that count by
  // day get a different text around the number.
  offer.What.Left = G::R(isDaily ? kToday : kLeft, std::max(item.limitCnt - item.BuyCount, 0));
  offer.What.Discount = static_cast<float>(item.Discount);
  offer.What.Locked = LockOf(shop, item.ShopID);
  offer.Place = item.SortID;
  if (CanBuySeveral(item, shop.ShopType)) {
    // Holds the item itself and not just its id, because AskAndBuy and its window need the full
    // data.
    offer.Buy = Do([data] { AskAndBuy(data); });
    return offer;
  }
  const auto id = static_cast<int32_t>(item.ShopID);
  // Copies what the purchase needs when the offer is built. A later change of price reaches it
  // only when the list is built again.
  offer.Buy = Do([id, type = static_cast<CurrencyType>(item.CurrencyType), price = offer.What.Price] {
    AfterQuestion(type, price, Do([id] { Net().BuyShopItemReq(id, 1); }));
  });
  return offer;
}

Ref<BootyBaseShowData> Money(BootyItemType type, const std::string& icon, int32_t count) {
  Ref<BootyBaseShowData> money = BootyHelper::GetBaseShowData(0, count, type);
  // An empty icon name keeps the picture that BootyHelper chose.
  if (!icon.empty()) money->Icon = icon;
  return money;
}

// Buy stays empty on purpose: the tile itself sells for money or an advert.
ShopOffer OfferOf(const DiamondGoodsData& diamonds) {
  ShopOffer offer;
  offer.What.Shown = Money(BootyItemType::BOOTY_ITEM_TYPE_DIAMOND, diamonds.IconName, diamonds.DiamondNum);
  offer.What.Title = diamonds.Name;
  offer.What.How = diamonds.isFromAd ? GiftOffer::Advert : GiftOffer::Money;
  // The meaning of PayId depends on How: an advert type for adverts, the id of the goods for
  // money.
  offer.What.PayId = diamonds.isFromAd ? static_cast<uint32_t>(AdType::AD_TYPE_DIAMOND) : diamonds.GoodsID;
  // The extra diamonds are promised only for the first purchase of these goods with money. An
  // extra of 60 gives the badge "+60".
  const bool hasBonus =
      !diamonds.isFromAd && diamonds.FirstTimeExtraDiamond > 0 && ShopData().IsFirstBuy(diamonds.GoodsID);
  if (hasBonus) offer.What.Badge = Format("+{0}", diamonds.FirstTimeExtraDiamond);
  offer.Effect = diamonds.EffectID;
  return offer;
}

// Only the first purchase of a day may be cheaper and bring something extra.
ShopOffer OfferOf(const ResDef::ShopGoldConfig& row, const net::CsGoldShopItemData& item, bool isFirst) {
  constexpr int32_t kExtra = 21003008, kAdvertBonus = 60;
  ShopOffer offer;
  offer.What.Shown = Money(BootyItemType::BOOTY_ITEM_TYPE_GOLD, row.Icon, row.ShopCurrencyNum);
  offer.What.Title = row.Name;
  // While an advert can be watched, it replaces the price, and the early return leaves Buy empty
  // so that the tile handles it. Once none is left, the next rebuild gives this row its normal
  // price.
  if (isFirst && AdData().IsCanWatchAD(AdType::AD_TYPE_GOLD)) {
    offer.What.How = GiftOffer::Advert;
    offer.What.PayId = static_cast<uint32_t>(AdType::AD_TYPE_GOLD);
    offer.What.Badge = Format("{0}{1}", G::R(kExtra), kAdvertBonus);
    return offer;
  }
  const bool isNewToday = item.DailyBuyCount == 0;
  // A first price of 0 means that there is none. With 50 for the first purchase and 100 normally,
  // the first of the day costs 50 and later ones 100.
  const int32_t price = isNewToday && row.FirstBuyCurrencyNum != 0 ? row.FirstBuyCurrencyNum : row.CurrencyNum;
  PayWith(offer.What, row.CurrencyType, price);
  // Also keeps the division below from a normal price of 0.
  if (price != row.CurrencyNum && row.CurrencyNum > 0) {
    // The discount in tenths of the price. Outside China it tells how much less one pays, and is rounded.
    const float tenths = 10 * static_cast<float>(price) / static_cast<float>(row.CurrencyNum);
    // For 68 instead of 100 tenths is 6.8. Inside China it is cut to 6. Elsewhere the saving of
    // 3.2 is rounded to 3, which gives 7.
    offer.What.Discount =
        BaseConfigInfo::IsOtherLanguageAreaType() ? 10 - std::nearbyint(10 - tenths) : std::floor(tenths);
  }
  if (isNewToday && row.FirstBuyEraNum > 0) {
    offer.What.Badge = Format("{0}{1}", G::R(kExtra), row.FirstBuyEraNum);
  }
  // The price, already lowered where that applies, serves only the question. The request carries
  // just the row's id.
  offer.Buy = Do([id = row.GoldID, type = static_cast<CurrencyType>(row.CurrencyType), price] {
    AfterQuestion(type, static_cast<uint32_t>(price), Do([id] { Net().BuyGoldReq(id); }));
  });
  return offer;
}
}  // namespace

ShopOffers DiamondOffers(bool hasAd) {
  ShopOffers offers;
  for (const DiamondGoodsData& diamonds : ShopData().GetCurDiamondGoodsDatas(hasAd))
    offers.push_back(OfferOf(diamonds));
  return offers;
}

// Rows of which the server hasn't told can't be bought, so they are left out.
ShopOffers GoldOffers() {
  ShopOffers offers;
  for (const auto& row : ShopConfigMgr::Instance().GetShopCfg()) {
    const auto item =
        ShopData().GetGoldShopItemData(ToInt(CurrencyType::CURRENCY_GOLD), static_cast<uint32_t>(row->GoldID));
    // The list is still empty until one row is accepted, so the advert goes to the first row that
    // the server knows, even if earlier rows of the table were skipped.
    if (item) offers.push_back(OfferOf(*row, *item, offers.empty()));
  }
  return offers;
}

ShopOffers GoodsOffers(int32_t shopType, uint32_t adType) {
  ShopOffers offers;
  const auto shop = ShopData().GetShopItemDataByShoptype(shopType);
  // No data for this shop gives an empty list, which callers can't tell from a shop without goods.
  if (!shop) return offers;
  auto items = Entries(shop->ShopItemList, shop->ShopItemCount);
  if (shopType == ToInt(net::ShopType::SHOP_TYPE_LEAGUE)) {
    // The sort is stable, so goods with the same SortID stay in the order in which they were
    // listed.
    std::stable_sort(items.begin(), items.end(), [](auto& a, auto& b) { return a->SortID < b->SortID; });
  } else if (adType == 0) {
    // BootyID 7, 3, 7 becomes 3, 7, 7, with the two equal ones in their former order. With an
    // advert type neither sort runs, and the server's order remains.
    std::stable_sort(items.begin(), items.end(), [](auto& a, auto& b) { return a->BootyID < b->BootyID; });
  }
  for (const auto& item : items) offers.push_back(OfferOf(item, *shop, adType));
  return offers;
}

void ShopTiles::Show(UIWindowBase& owner, const ShopOffers& offers, Handle<Node> place, Item<GoodsTileView> tile) {
  // Tiles and effect records must both match the number of offers before the loop, which uses one
  // index for all three.
  owner.AdjustIconNum(m_tiles, static_cast<int32_t>(offers.size()), place, tile);
  m_effects.resize(offers.size());
  for (size_t i = 0; i < offers.size(); ++i) {
    GiftTile& shown = *m_tiles[i];
    shown.PercentOnlyInOtherLanguages = true;
    shown.AdvertsGiveRedPoint = false;
    shown.WhenSoldOut = kGoodsSoldOut;
    shown.OnBuy = offers[i].Buy;
    shown.Show(offers[i].What);
    // An unchanged effect is left running, so redrawing after an event doesn't start it anew.
    if (m_effects[i].Id == offers[i].Effect) continue;
    // The old effect goes before its handle is overwritten. If the new id is 0, a null handle is
    // stored and the tile stays without an effect.
    shown.DestroyUIEffect(m_effects[i].Effect);
    m_effects[i] = {offers[i].Effect != 0 ? shown.CreateUIEffect(offers[i].Effect, shown.m_tfRewards) : nullptr,
                    offers[i].Effect};
  }
}
