// What players claim, sign, buy and exchange in activities. What they got is shown as rewards, or why they didn't
// as a tip; the new state comes with the server's next notice (WelfareDataMgr).
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSLevelLimitGiftBuyRes;
struct CSNotifyCustomBagBuySuccAward;
}  // namespace net

class WelfareNetMgr : public DataCenterModule<WelfareNetMgr> {
 public:
  using ActivityType = ResDef::ActivityType;

  void Init() override;

  void SendFirstChargeGiftAwardReq(uint32_t tier);
  // Offers for the game's own currencies, or for nothing.
  void SendLevelLimitGiftBuyReq(ActivityType activity, uint32_t tier, int32_t giftType);
  void ReqFreeDailyTeHuiActAward(int32_t shopId);

  // Sign-ins: of a festival, in cycles, every day, for many days
  void SendFestivalSignActSignReq(uint32_t day);
  void SignInDailyReq(int32_t day);
  void EveryDaySignInDailyReq(int32_t day);
  void EveryDayLeiJiSignInDailyReq(int32_t day);

  // Rewards for spending. The first ones ask for the state, which isn't told by itself.
  void SendGetCumuChargeConfReq();
  void SendGetCumuChargeDataReq();
  void SendGetCumuChargeAwardReq(int32_t money);
  void LianXuAwardReq(bool isDaily, int32_t day, int32_t tier);
  void BuQiLianChongGetAwardReq(ActivityType activity, int32_t day);
  void GetCumuConsumeConfReq();
  void GetCumuConsumeDataReq();
  void GetCumuConsumeAward(int32_t level);

  // The carnival of seven days
  void ReqDrawnCarnivalTaskAward(uint32_t taskId, uint32_t subId);
  void ReqDrawnCarnivalTaskCntAward(int32_t points);
  void ReqBuyCarnivalGift(uint32_t taskId, uint32_t subId, int32_t giftId);

  void WechatInviteDailyTaskAwardReq(uint32_t taskId);
  void WechatInviteProgressAwardReq(uint32_t progress);
  void HandleQuShuiDrawPrizeReq();  // IWelfareUI.OnDrawQushuiRewardRes tells what was drawn
  void ItemExchangeReq(ActivityType activity, uint32_t tier, uint32_t count);

 private:
  void OnLimitGiftBought(const Ref<net::CSLevelLimitGiftBuyRes>& reply);
  void OnOptionalGiftBought(const Ref<net::CSNotifyCustomBagBuySuccAward>& notify);
};
