// What the shops are asked: lists, purchases with the game's own currencies, and whether something may be paid
// with money. New values come with the server's notices (ShopDataMgr); what was bought is shown as rewards.
#pragma once

#include "base/delegate.h"
#include "base/dict.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"
#include "game/net/open_request.h"

struct FuncOpenTypeList;
namespace net {
struct CSBuyPlantBoxRes;
struct CSBuyStmaRes;
struct CSBuyTargetGiftRes;
struct CSKJCheckRes;
struct CSKJDataRes;
struct CSSetTargetGiftRes;
struct CSTargetGiftEntry;
struct CSUseCouponBuyGoodsRes;
}  // namespace net

class ShopNetMgr : public DataCenterModule<ShopNetMgr> {
 public:
  void Init() override;
  void OnUpdate() override;
  void OnRoleLogout() override;
  void OnLoginData();

  // --- Lists, by ShopType
  void GetShopItemReq(uint32_t shopType);
  void ReflashShopItemReq(uint32_t shopType);  // for a price

  // --- For currencies and items
  void BuyShopItemReq(int32_t shopId, int32_t count);
  void BuyGoldReq(int32_t goldId);
  void QuickBuyGoldReq(int32_t diamonds, Delegate<void()> onSuccess);  // gold for so many diamonds
  void QuickBuyReq(uint32_t itemId, uint32_t count);
  void BuyStmaReq();
  // Buys from a box, also from those of plants and beasts. Nothing happens while the last draw has no answer.
  void BuyBoxReq(uint32_t boxId, uint32_t count, int32_t decompose);
  bool IsBoxAwaited() const { return m_box.IsOpen(); }
  bool TellIfBoxIsAwaited() const;  // for who taps again: nothing else shows that a draw is under way
  void ActivityShopBuyReq(int32_t activityType, uint32_t goodsId, uint32_t count);
  // A gift for a goal that was reached, for money or for a currency.
  void BuyTargetGiftReq(const Ref<net::CSTargetGiftEntry>& gift);
  uint32_t LastMoneyBuyGiftID = 0;  // the last one for money; 0: none

  // --- For money
  void QueryGoodsInfoReq();  // all goods
  // The first step of every purchase with money. Two taps are one.
  void ChargeCheckReq(uint32_t goodId, bool isUseCoupon);
  void CouponBuyGoodsReq(uint32_t goodsId);
  // Whether these goods give diamonds. Known once the player has tried to buy them.
  bool GetGoodsHasDiamond(uint32_t goodsId) const { return m_goodsHasDiamond.Get(goodsId); }

 private:
  static constexpr double kLongAgo = -1000;

  void AskForShops();
  void OnFuncOpen(Ref<FuncOpenTypeList> opened);

  void OnCharges(const Ref<net::CSKJDataRes>& data);
  void OnBoxBought(CSMsgResult result, const Ref<net::CSBuyPlantBoxRes>& bought);

  void OnStaminaBought(const Ref<net::CSBuyStmaRes>& reply);
  void OnGiftBought(const Ref<net::CSBuyTargetGiftRes>& reply);
  void OnGiftChosen(CSMsgResult result, const Ref<net::CSSetTargetGiftRes>& reply);

  void OnChecked(CSMsgResult result, const Ref<net::CSKJCheckRes>& reply);
  void OnCouponUsed(CSMsgResult result, const Ref<net::CSUseCouponBuyGoodsRes>& reply);
  void BeginPause();
  void OnAnswered(CSMsgResult result);
  void DoChargeCheckReq(uint32_t goodId, bool isUseCoupon);
  bool PayWithCoupon(uint32_t goodId);  // false: he can't
  void AskForCoupon(uint32_t goodId, uint32_t coupon, int32_t count);

  double m_lastRequestTime = kLongAgo;
  bool m_isChecking = false;  // a purchase waits for the server, however late it answers
  Dict<uint32_t, bool> m_goodsHasDiamond;
  bool m_asksForShops = false;  // in the next frame: many functions may open at once
  OpenRequest m_box;
  uint32_t m_targetGiftGoodsID = 0;  // of the gift that is being chosen; 0: none
};
