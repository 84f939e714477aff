// Small packs, new every day: a free one, one for an advert, some for money, and all of these at once for less.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
enum class DailyTehuiShopType : int32_t;
struct CSDailyTehuiActCfgEntry;
struct CSNotifyDailyBuyActData;
struct CSNotifyDailyTehuiActConfig;
struct CSNotifyDailyTehuiActData;
}  // namespace net

class DailyDiscounts {
 public:
  using Pack = Ref<net::CSDailyTehuiActCfgEntry>;

  void NotifyDailyTeHuiActCfg(const Ref<net::CSNotifyDailyTehuiActConfig>& notify);
  void NotifyDailyTeHuiActData(const Ref<net::CSNotifyDailyTehuiActData>& notify);
  void UpdateDailyBuyData(const Ref<net::CSNotifyDailyBuyActData>& notify);

  List<Pack> DailyTeHuiActCfgList;
  int32_t GetDailyTeHuiBuyCnt(int32_t shopId) const { return m_dailyTeHuiBought.Get(shopId); }
  Pack GetDailyTeHuiActCfgByType(net::DailyTehuiShopType type) const;  // the first one, or none
  // All at once: only while none was bought alone.
  bool CheckDailyTeHuiActCanBuyAll() const;

  bool CheckDailyTeHuiActRed() const;

 protected:
  void ForgetDailyDiscounts();

 private:
  Dict<int32_t, int32_t> m_dailyTeHuiBought;  // by ShopID
};
