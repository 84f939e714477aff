// The goods that cost money, and what the player has paid so far.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGoodsInfoEntry;
struct CSKJDataEntry;
struct CSKJDataRes;
struct CSQueryGoodsInfoRes;
}  // namespace net

class ShopDataMgr : public DataCenterModule<ShopDataMgr> {
 public:
  using Goods = Ref<net::CSGoodsInfoEntry>;

  void OnRoleLogout() override;

  void UpdateGoodsInfo(const Ref<net::CSQueryGoodsInfoRes>& goods);
  void UpdateChargeData(const Ref<net::CSKJDataRes>& data);

  Goods GetGoodInfo(uint32_t goodsId) const { return m_svrGoodsInfo.Get(goodsId); }
  bool CheckGoodsData() const { return !m_svrGoodsInfo.Empty(); }

  Ref<net::CSKJDataEntry> GetChargeDataEntry(uint32_t goodId) const;
  bool IsFirstBuy(uint32_t goodId) const;
  bool CheckIsYHaveCharge() const;  // for anything

  // For rich texts. Other areas have prices of their own.
  static std::string GetCurrencyPriceCnt(int32_t price, const std::string& showPrice1,
                                         const std::string& showPrice2);

  bool m_KJReturn = false;  // something was paid since the login

 private:
  Dict<uint32_t, Goods> m_svrGoodsInfo;
  Ref<net::CSKJDataRes> m_srvKJData;
};
