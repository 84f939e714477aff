/*
 * Keeps what the server has told about shops and answers questions from it. Each notice or reply
 * lands in an update method, which replaces or merges one store and then, except for ladder prices
 * and quick-buy offers, raises an IShopLogicEvent. Listeners can read the new state through the
 * getters, so a store must be filled before its event. Looking up something that hasn't been told
 * yet gives null, 0 or an empty list.
 */
#include "game/shop/shop_data_mgr.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "config/rows/shop.h"
#include "core/language/localization_manager.h"
#include "core/package/mini_game_lib.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/advert.h"
#include "proto/chain_gift.h"
#include "proto/recharge.h"
#include "proto/role_data.h"
#include "proto/shop.h"

namespace {
enum GoodType : uint8_t { kDiamonds = 1, kTargetGift = 5, kSevenDayBattle = 14 };

// The braces fill DiamondGoodsData by position, so this order must follow its fields. They also
// refuse narrowing, hence the cast of Param3.
DiamondGoodsData DiamondsOf(const net::CSGoodsInfoEntry& goods) {
  return {goods.GoodsID, goods.SortID, goods.Name,   goods.FirstTimeDesc,
          goods.Icon,    goods.Param1, goods.Param2, static_cast<uint32_t>(goods.Param3)};
}

// Diamonds for an advert, before all others.
void AddAdvert(List<DiamondGoodsData>& diamonds) {
  constexpr auto kAdvert = ResDef::AdType::AD_TYPE_DIAMOND;
  // An advert that can't be watched and one without a config row both end as null, so one test
  // covers them.
  const auto row = AdData().IsCanWatchAD(kAdvert) ? AdData().GetAdCfg(kAdvert) : nullptr;
  if (!row) return;
  constexpr int32_t kName = 20360021;
  constexpr uint32_t kGlow = 481;
  DiamondGoodsData advert;
  advert.Name = G::R(kName);
  advert.IconName = "shop_icon_zs_01";
  advert.DiamondNum = row->BootyParam[1];
  advert.EffectID = kGlow;
  advert.isFromAd = true;
  diamonds.push_back(advert);
}

void AddOnce(List<uint32_t>& list, uint32_t value) {
  if (!list.Contains(value)) list.push_back(value);
}
}  // namespace

// Both counts are unsigned, so a limit of 5 with 7 bought would wrap to a huge number; the
// comparison gives 0 instead, and 5 with 2 bought gives 3. Offer must be set, which
// GetQuickBuyItemData makes sure of.
uint32_t QuickBuyItemData::Left() const { return Offer->limitCnt > m_buyedCnt ? Offer->limitCnt - m_buyedCnt : 0; }

// Gold, quick purchases and the next refresh stay until the next login tells them anew.
void ShopDataMgr::OnRoleLogout() {
  m_svrGoodsInfo.Clear();
  m_srvKJData = nullptr;
  m_buyBoxData = nullptr;
  m_srvShopItemDatas.Clear();
  m_refreshNumDataDic.Clear();
  m_actitvityShopCfgDic.Clear();
  m_activityShopDatas.Clear();
  m_KJReturn = false;
  // These prices lie in another singleton, which clearing the members doesn't reach, so an empty
  // list is handed over in place of the server's.
  LadderPriceCfgMgr::Instance().SetServerPrices({});
}

void ShopDataMgr::UpdateBuyBoxData(const net::CSBuyBoxData& data) {
  m_buyBoxData = nullptr;  // whoever holds the old one keeps it
  data.CopyTo(m_buyBoxData);
  GameEvent::Get<IShopLogicEvent>().OnBuyBoxSrvDataChange();
}

void ShopDataMgr::UpdateLadderPriceConfig(const net::CSNotifyLadderPriceConfig& notify) {
  std::vector<ResDef::LadderPriceConfig> prices(notify.Cnt);
  for (uint32_t i = 0; i < notify.Cnt; ++i) {
    const net::CSLadderPriceCfgEntry& told = *notify.List[i];
    prices[i].PriceID = told.PriceID;
    prices[i].Num = told.Num;
    prices[i].CurrencyType = told.CurrencyType;
    prices[i].CurrencyNum = told.CurrencyNum;
  }
  LadderPriceCfgMgr::Instance().SetServerPrices(prices);
}

// --- what costs money

void ShopDataMgr::UpdateGoodsInfo(const Ref<net::CSQueryGoodsInfoRes>& goods) {
  // A full answer replaces the store, a partial one is merged. With goods 1 and 2 held, an answer
  // of 2 and 3 leaves all three, or just 2 and 3 if IsAll is 1.
  if (goods->IsAll == 1) m_svrGoodsInfo.Clear();
  for (const auto& entry : Entries(goods->GoodsList, goods->GoodsCount)) {
    m_svrGoodsInfo[entry->GoodsID] = entry;
  }
  GameEvent::Get<IShopLogicEvent>().OnShopDataChange();
}
void ShopDataMgr::UpdateChargeData(const Ref<net::CSKJDataRes>& data) {
  m_srvKJData = data;
  GameEvent::Get<IShopLogicEvent>().OnChargeDataChange();
}

ShopDataMgr::Goods ShopDataMgr::GetTargetGiftBagDatas(uint32_t goodsId) const {
  const Goods goods = GetGoodInfo(goodsId);
  return goods && goods->GoodType == kTargetGift ? goods : nullptr;
}
ShopDataMgr::Goods ShopDataMgr::GetSevenDayBattleGoodsInfo() const {
  for (const auto& [id, goods] : m_svrGoodsInfo) {
    if (goods->GoodType == kSevenDayBattle) return goods;
  }
  return nullptr;
}

List<DiamondGoodsData> ShopDataMgr::GetCurDiamondGoodsDatas(bool hasAd) const {
  List<DiamondGoodsData> diamonds;
  if (hasAd) AddAdvert(diamonds);
  for (const auto& [id, goods] : m_svrGoodsInfo) {
    if (goods->GoodType == kDiamonds) diamonds.push_back(DiamondsOf(*goods));
  }
  // Stable, so that goods with equal SortVal keep their order: a with 3, b with 1 and c with 3
  // become b, a, c. The advert was added first and so stays ahead of goods that share its SortVal.
  std::stable_sort(diamonds.begin(), diamonds.end(), [](auto& a, auto& b) { return a.SortVal < b.SortVal; });
  return diamonds;
}

Ref<net::CSKJDataEntry> ShopDataMgr::GetChargeDataEntry(uint32_t goodId) const {
  for (int32_t i = 0; m_srvKJData && i < m_srvKJData->DataNum; ++i) {
    const Ref<net::CSKJDataEntry>& entry = m_srvKJData->KJData[static_cast<size_t>(i)];
    if (static_cast<uint32_t>(entry->GoodID) == goodId) return entry;
  }
  return nullptr;
}
bool ShopDataMgr::IsFirstBuy(uint32_t goodId) const {
  const Ref<net::CSKJDataEntry> entry = GetChargeDataEntry(goodId);
  // No entry counts as never bought, and that includes the time before the charge data arrives.
  // CheckIsYHaveCharge takes missing data the same way: nothing has been paid.
  return !entry || entry->BuyNum == 0;
}
bool ShopDataMgr::CheckIsYHaveCharge() const { return m_srvKJData && m_srvKJData->Rmb > 0; }

std::string ShopDataMgr::GetCurrencyPriceCnt(int32_t price, const std::string& showPrice1,
                                             const std::string& showPrice2) {
  constexpr int32_t kCoinsEach = 10;
  // In this case a price of 6 shows as 60 behind the coin image, and the two price texts passed in
  // aren't used.
  if (MiniGameLib::IsDouZuanPay()) return Format("<img=hb_douzuan>{0}", price * kCoinsEach);
  std::string text = G::R(20190007, price);
  LocalizationManager::GetMoneyShowText(text, showPrice1, showPrice2);
  return text;
}

// --- the lists of shops

void ShopDataMgr::UpdateShopItemData(const Ref<net::CSGetShopItemRes>& shop) {
  m_srvShopItemDatas[shop->ShopType] = shop;
  GameEvent::Get<IShopLogicEvent>().OnShopItemChange(shop);
}
void ShopDataMgr::ShopRefreshItemNumNotify(const Ref<net::CSShopRefreshItemNumNotify>& notify) {
  m_refreshNumDataDic[notify->ShopType] = notify;
  GameEvent::Get<IShopLogicEvent>().OnRefreshDataChange();
}
bool ShopDataMgr::CheckShopHasFreeGoods(int32_t shopType) const {
  const Ref<net::CSGetShopItemRes> shop = GetShopItemDataByShoptype(shopType);
  for (int32_t i = 0; shop && i < shop->ShopItemCount; ++i) {
    const net::CSOneShopItemData& item = *shop->ShopItemList[static_cast<size_t>(i)];
    // Free and still to be had: an item at price 0 that was already taken doesn't count.
    if (item.CurrencyNum < 1 && item.IsBuy == 0) return true;
  }
  return false;
}

// --- gold

void ShopDataMgr::HandShopGoldDatas(const net::CSNotifyGoldShopData& notify) {
  NextRefreshShopChipTime = notify.NextRefreshTime;
  for (const auto& item : Entries(notify.ShopItemList, notify.ShopItemCount)) {
    // Items are filed by the currency in their config row; one without a row has no place and is
    // skipped.
    const auto row = ShopConfigMgr::Instance().GetShopConfig(static_cast<int32_t>(item->GoldID));
    if (!row) continue;
    List<GoldItem>& items = m_shopCurrencyDic[row->ShopCurrencyType];
    const auto known =
        std::find_if(items.begin(), items.end(), [&](auto& each) { return each->GoldID == item->GoldID; });
    // A known item is replaced where it stands, so the order of the list stays; a new one goes to
    // the end. The cast to void gives both branches the same type as push_back.
    known == items.end() ? items.push_back(item) : void(*known = item);
  }
  GameEvent::Get<IShopLogicEvent>().OnNotifyShopCurrency();
}
const List<ShopDataMgr::GoldItem>& ShopDataMgr::GetGoldShopItemDatas(int32_t currencyType) const {
  static const List<GoldItem> kNone;
  const List<GoldItem>* items = m_shopCurrencyDic.Find(currencyType);
  return items ? *items : kNone;
}
ShopDataMgr::GoldItem ShopDataMgr::GetGoldShopItemData(int32_t currencyType, uint32_t goldId) const {
  for (const GoldItem& item : GetGoldShopItemDatas(currencyType)) {
    if (item->GoldID == goldId) return item;
  }
  return nullptr;
}

// --- bought on the spot

void ShopDataMgr::UpdateQuickBuyCfg(const net::CSQuickBuyConfigNotify& notify) {
  for (const auto& entry : Entries(notify.ConfigList, notify.CfgNum)) {
    // Only Offer changes, so the counts survive, and offers and counts may arrive in either order.
    m_quickBuyItemDataDic[entry->ItemID].Offer = entry;
  }
}
// What isn't listed wasn't bought today.
void ShopDataMgr::UpdateQuickBuyData(const net::CSQuickBuyData& data) {
  for (auto& [id, item] : m_quickBuyItemDataDic) item.m_buyedCnt = 0;
  for (const auto& entry : Entries(data.BuyedItemList, data.Num)) {
    // A count that comes before its offer makes an entry without Offer, which GetQuickBuyItemData
    // hides until UpdateQuickBuyCfg fills it in.
    m_quickBuyItemDataDic[entry->ItemID].m_buyedCnt = entry->BuyedCnt;
  }
  GameEvent::Get<IShopLogicEvent>().OnQuickShopBuyItemChange();
}
Ptr<const QuickBuyItemData> ShopDataMgr::GetQuickBuyItemData(uint32_t itemId) const {
  const QuickBuyItemData* item = m_quickBuyItemDataDic.Find(itemId);
  return item && item->Offer ? item : nullptr;
}

// --- shops of activities

void ShopDataMgr::UpdateActivityShopCfg(const net::CSNotifyActivityShopCfg& notify) {
  ActivityGoods& goods = m_actitvityShopCfgDic[notify.ActivityType];
  goods = Entries(notify.ShopCfgList, notify.ShopCfgCnt);
  GameEvent::Get<IShopLogicEvent>().UpdateActivityShopCfg();
}
void ShopDataMgr::UpdateActivityShopData(const net::CSNotifyActivityShopData& notify) {
  Dict<uint32_t, uint32_t>& bought = m_activityShopDatas[notify.ActivityType];
  // Goods missing from the notice go back to not bought, while other activities keep their counts.
  bought.Clear();
  for (const auto& entry : Entries(notify.ShopDataList, notify.ShopDataCnt)) {
    bought[entry->GoodID] = entry->BuyCnt;
  }
  GameEvent::Get<IShopLogicEvent>().UpdateActivityShopData();
}
const ShopDataMgr::ActivityGoods& ShopDataMgr::GetActivityShopCfg(int32_t activityType) const {
  static const ActivityGoods kNone;
  const ActivityGoods* goods = m_actitvityShopCfgDic.Find(activityType);
  return goods ? *goods : kNone;
}
uint32_t ShopDataMgr::GetActivityShopGoodBuyCnt(int32_t activityType, uint32_t goodsId) const {
  const Dict<uint32_t, uint32_t>* bought = m_activityShopDatas.Find(activityType);
  return bought ? bought->Get(goodsId) : 0;
}
List<uint32_t> ShopDataMgr::GetActivityShopCfgCostItemIdList(int32_t activityType) const {
  List<uint32_t> costs;
  for (const auto& goods : GetActivityShopCfg(activityType)) {
    // Items and money types share one list, each number once, in the order first met: goods
    // costing item 5 with money 2 and item 5 with money 3 give 5, 2, 3.
    AddOnce(costs, goods->CostItemID);
    AddOnce(costs, goods->CostMoneyType);
  }
  return costs;
}
