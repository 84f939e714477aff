// The great adventure, a game of dice that some servers offer: the board and its shop, tasks, gifts and prizes for
// each round. A later message replaces only the parts that it contains.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSEachAwardEntry;
struct CSJHActivityGiftEntry;
struct CSJHExchangeShopCommodityEntry;
struct CSJHExchangeShopFloosEntry;
struct CSJiangHuActivityGiftData;
struct CSJiangHuChessboardData;
struct CSJiangHuExchangeShopData;
struct CSJiangHuTaskData;
struct CSJiangHuTaskEntry;
struct CSNotifyEachAwardData;
struct CSSendJHActivityTaskCfg;
struct CSUseCurrencyBuyGiftRes;
}  // namespace net

class GreatAdventureDataMgr : public BaseLogicSys<GreatAdventureDataMgr> {
 public:
  void OnRoleLogout() override;

  void UpadateGreatAdventureData(const Ref<net::CSJiangHuChessboardData>& notify);
  void UpadateGreatAdventureShopData(const Ref<net::CSJiangHuExchangeShopData>& notify);
  void UpadateGreatAdventureTaskData(const Ref<net::CSJiangHuTaskData>& notify);
  void UpadateGreatAdventureGiftData(const Ref<net::CSJiangHuActivityGiftData>& notify);
  void UpadateGreatAdventureRoundAwardData(const Ref<net::CSNotifyEachAwardData>& notify);

  Ref<net::CSJiangHuChessboardData> m_JiangHuChessboardData;
  Dict<int32_t, Ref<net::CSJHExchangeShopCommodityEntry>> m_shopItemData;
  Dict<int32_t, Ref<net::CSJHExchangeShopFloosEntry>> m_shopUnlockTierData;  // open tiers of the shop
  int32_t lastUnlockTier = 0;                                                // the highest open tier
  List<int32_t> m_shopUnlockTierIsRed;  // tiers that the player hasn't looked at yet; saved on the device
  Dict<uint32_t, Ref<net::CSJiangHuTaskEntry>> m_allDayTaskData;
  List<Ref<net::CSJiangHuTaskEntry>> m_allActTaskData;
  Dict<int32_t, Ref<net::CSJHActivityGiftEntry>> m_actGiftData;
  Dict<uint32_t, Ref<net::CSEachAwardEntry>> m_allRoundData;  // by round
};

class GreatAdventureNetMgr : public DataCenterModule<GreatAdventureNetMgr> {
 public:
  void Init() override;

 private:
  void GreatAdventureActivityTaskCfg(const Ref<net::CSSendJHActivityTaskCfg>& rows);
  void GreatAdventureGetGiftAwardRes(const Ref<net::CSUseCurrencyBuyGiftRes>& reply);
};
