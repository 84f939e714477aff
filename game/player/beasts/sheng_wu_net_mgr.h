// What the player asks of the server for his divine beasts. They change only by what the server tells then.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyShengWuData;
struct CSNotyfyBuyBoxProgressConfig;
struct CSNotyfyBuyBoxProgressData;
struct CSShengWuSmeltTotalLevelRes;
struct CSShengwuUpStarLevelRes;
}  // namespace net

class ShengWuNetMgr : public DataCenterModule<ShengWuNetMgr> {
 public:
  void Init() override;

  // `isBreak`: the step is a breakthrough, which a window celebrates.
  void ShengWuUpLevelReq(int32_t shengWuId, int32_t oldLv, bool isBreak, int32_t quality);
  void ShengWuUpStarReq(int32_t shengWuId);
  void ShengWuSvrActiveReq(int32_t shengWuId);
  void ShengWuRefineReq(int32_t shengwuID, bool isFive, uint32_t itemID);
  void ShengWuRefineTuPoReq(int32_t shengwuID, int32_t oldLv);
  void ShengWuRefineTotalLevelReq(int32_t level);  // the resonance level to reach
  void ShengWuGetJifenRewardReq();                 // the boxes of the draws

 private:
  void OnBeasts(const Ref<net::CSNotifyShengWuData>& notify);
  void OnBoxes(const Ref<net::CSNotyfyBuyBoxProgressConfig>& notify);
  void OnBoxProgress(const Ref<net::CSNotyfyBuyBoxProgressData>& notify);
  void OnUpStar(const Ref<net::CSShengwuUpStarLevelRes>& reply);
  void OnResonance(const Ref<net::CSShengWuSmeltTotalLevelRes>& reply);
};
