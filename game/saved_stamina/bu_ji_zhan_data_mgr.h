// The supply station keeps the stamina that the player had no room for, and sells it back to him.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBuySavedStmaRes;
struct CSNotifyStmaSaveData;
}  // namespace net

// All 0 until the server's first notice.
struct BuJiZhanDataMgr : DataCenterModule<BuJiZhanDataMgr> {
  void OnRoleLogout() override { SaveCnt = MaxSaveCnt = BuyMoneyType = BuyMoneyCnt = 0; }

  int32_t SaveCnt = 0;     // how much can be bought back now
  int32_t MaxSaveCnt = 0;  // how much the station holds
  int32_t BuyMoneyType = 0;
  int32_t BuyMoneyCnt = 0;  // what one costs

  // Raises IBuJiZhanUI.UpdateStmaSaveInfo.
  void UpdateStmaSaveData(const Ref<net::CSNotifyStmaSaveData>& datas);
};

class BuJiZhanNetMgr : public DataCenterModule<BuJiZhanNetMgr> {
 public:
  void Init() override;
  void SendBuySavedStmaReq(int32_t count);

 private:
  void OnBought(const Ref<net::CSBuySavedStmaRes>& reply);
};
