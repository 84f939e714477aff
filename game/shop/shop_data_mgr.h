// All that the shops sell, as the server tells it: what costs money, the lists of goods, quick purchases, gold,
// the shops of activities; and what the player has bought.
//
// What a shop type (ShopType) or activity (ActivityType) has not been told yet is none, 0 or false.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSActivityShopCfgEntry;
struct CSBuyBoxData;
struct CSGetShopItemRes;
struct CSGoodsInfoEntry;
struct CSKJDataEntry;
struct CSKJDataRes;
struct CSNotifyActivityShopCfg;
struct CSNotifyActivityShopData;
struct CSNotifyGoldShopData;
struct CSNotifyLadderPriceConfig;
struct CSQueryGoodsInfoRes;
struct CSQuickBuyConfigEntry;
struct CSQuickBuyConfigNotify;
struct CSQuickBuyData;
struct CSShopRefreshItemNumNotify;
struct CsGoldShopItemData;
}  // namespace net

// Diamonds for money, or for an advert.
struct DiamondGoodsData {
  uint32_t GoodsID = 0;
  int32_t SortVal = 0;
  std::string Name, FirstTimeDesc, IconName;
  int32_t DiamondNum = 0;
  int32_t FirstTimeExtraDiamond = 0;  // with the first purchase
  uint32_t EffectID = 0;              // on its picture; 0: none
  bool isFromAd = false;              // then there are no goods
};

// What is bought on the spot when it is missing.
struct QuickBuyItemData {
  Ref<net::CSQuickBuyConfigEntry> Offer;
  uint32_t m_buyedCnt = 0;
  uint32_t Left() const;
};

class ShopDataMgr : public DataCenterModule<ShopDataMgr> {
 public:
  using Goods = Ref<net::CSGoodsInfoEntry>;
  using GoldItem = Ref<net::CsGoldShopItemData>;
  using ActivityGoods = List<Ref<net::CSActivityShopCfgEntry>>;

  void OnRoleLogout() override;

  // --- What the server tells. ShopNetMgr hears it.
  void UpdateGoodsInfo(const Ref<net::CSQueryGoodsInfoRes>& goods);
  void UpdateChargeData(const Ref<net::CSKJDataRes>& data);
  void UpdateShopItemData(const Ref<net::CSGetShopItemRes>& shop);
  void ShopRefreshItemNumNotify(const Ref<net::CSShopRefreshItemNumNotify>& notify);
  void HandShopGoldDatas(const net::CSNotifyGoldShopData& notify);
  void UpdateQuickBuyCfg(const net::CSQuickBuyConfigNotify& notify);
  void UpdateQuickBuyData(const net::CSQuickBuyData& data);
  void UpdateLadderPriceConfig(const net::CSNotifyLadderPriceConfig& notify);  // LadderPriceCfgMgr answers with it
  void UpdateActivityShopCfg(const net::CSNotifyActivityShopCfg& notify);
  void UpdateActivityShopData(const net::CSNotifyActivityShopData& notify);
  void UpdateBuyBoxData(const net::CSBuyBoxData& data);

  // --- Goods that cost money
  Goods GetGoodInfo(uint32_t goodsId) const { return m_svrGoodsInfo.Get(goodsId); }
  bool CheckGoodsData() const { return !m_svrGoodsInfo.Empty(); }
  Goods GetTargetGiftBagDatas(uint32_t goodsId) const;  // none for other goods than target gifts
  Goods GetSevenDayBattleGoodsInfo() const;
  // `hasAd`: with the advert that gives diamonds, if there is one to watch now.
  List<DiamondGoodsData> GetCurDiamondGoodsDatas(bool hasAd) const;
  Ref<net::CSKJDataEntry> GetChargeDataEntry(uint32_t goodId) const;
  bool IsFirstBuy(uint32_t goodId) const;
  bool CheckIsYHaveCharge() const;  // for anything
  // For rich texts. Other areas have prices of their own.
  static std::string GetCurrencyPriceCnt(int32_t price, const std::string& showPrice1,
                                         const std::string& showPrice2);

  // --- The lists of shops, by ShopType
  Ref<net::CSGetShopItemRes> GetShopItemDataByShoptype(int32_t shopType) const {
    return m_srvShopItemDatas.Get(shopType);
  }
  Ref<net::CSShopRefreshItemNumNotify> GetRefreshItemNum(int32_t shopType) const {
    return m_refreshNumDataDic.Get(shopType);
  }
  bool CheckShopHasFreeGoods(int32_t shopType) const;

  // --- Gold and other currencies for diamonds, by CurrencyType
  const List<GoldItem>& GetGoldShopItemDatas(int32_t currencyType) const;
  GoldItem GetGoldShopItemData(int32_t currencyType, uint32_t goldId) const;
  uint32_t NextRefreshShopChipTime = 0;

  // None when it can't be bought on the spot.
  Ptr<const QuickBuyItemData> GetQuickBuyItemData(uint32_t itemId) const;

  // --- Shops of activities, by ActivityType
  const ActivityGoods& GetActivityShopCfg(int32_t activityType) const;
  uint32_t GetActivityShopGoodBuyCnt(int32_t activityType, uint32_t goodsId) const;
  // The items and currencies that they take, each once.
  List<uint32_t> GetActivityShopCfgCostItemIdList(int32_t activityType) const;

  // The chests that he has bought, and when the next free one comes.
  const Ref<net::CSBuyBoxData>& BuyBoxData() const { return m_buyBoxData; }

  bool m_KJReturn = false;  // something was paid since the login

 private:
  Dict<uint32_t, Goods> m_svrGoodsInfo;
  Ref<net::CSKJDataRes> m_srvKJData;
  Ref<net::CSBuyBoxData> m_buyBoxData;
  Dict<int32_t, Ref<net::CSGetShopItemRes>> m_srvShopItemDatas;
  Dict<int32_t, Ref<net::CSShopRefreshItemNumNotify>> m_refreshNumDataDic;
  Dict<int32_t, List<GoldItem>> m_shopCurrencyDic;
  Dict<uint32_t, QuickBuyItemData> m_quickBuyItemDataDic;
  Dict<int32_t, ActivityGoods> m_actitvityShopCfgDic;
  Dict<int32_t, Dict<uint32_t, uint32_t>> m_activityShopDatas;  // how often each was bought
};
inline ShopDataMgr& ShopData() { return ShopDataMgr::Instance(); }
