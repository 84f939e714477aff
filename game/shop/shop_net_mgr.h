// Asks the server whether something may be bought, before any payment begins.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSKJCheckRes;
struct CSKJDataRes;
struct CSQueryGoodsInfoRes;
struct CSUseCouponBuyGoodsRes;
}  // namespace net

class ShopNetMgr : public DataCenterModule<ShopNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { m_lastRequestTime = kLongAgo; }

  void QueryGoodsInfoReq();  // all goods
  // The first step of every purchase with money. Two taps are one.
  void ChargeCheckReq(uint32_t goodId, bool isUseCoupon);
  void CouponBuyGoodsReq(uint32_t goodsId);
  // Known once the player has tried to buy it.
  bool GetGoodsHasDiamond(uint32_t goodsId) const { return m_goodsHasDiamond.Get(goodsId); }

 private:
  static constexpr double kLongAgo = -1000;

  void OnGoods(const Ref<net::CSQueryGoodsInfoRes>& goods);
  void OnCharges(const Ref<net::CSKJDataRes>& data);
  void OnChecked(const Ref<net::CSKJCheckRes>& reply);
  void OnCouponUsed(const Ref<net::CSUseCouponBuyGoodsRes>& reply);
  void DoChargeCheckReq(uint32_t goodId, bool isUseCoupon);
  bool PayWithCoupon(uint32_t goodId);  // false: he can't
  void AskForCoupon(uint32_t goodId, uint32_t coupon, int32_t count);

  double m_lastRequestTime = kLongAgo;
  Dict<uint32_t, bool> m_goodsHasDiamond;
};
