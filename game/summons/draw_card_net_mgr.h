// What the player asks of the server for its boxes: draws, blessings, and likes for plants.
#pragma once

#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
enum class BuyBoxSelectDecompose : int32_t;
struct CSBuyPlantBoxRes;
}  // namespace net

class DrawCardNetMgr : public DataCenterModule<DrawCardNetMgr> {
 public:
  void Init() override;

  // One or ten. The result comes as IDrawCardUI.OnDrawCardRes, also when it is refused.
  void BuyShopBoxReq(int32_t boxID, int32_t buyCnt, net::BuyBoxSelectDecompose type = {});
  void SendSelectBlessHreo(int32_t boxId, uint32_t plantId);  // the plant that a full blessing will give
  void SendAwardBlessHreo(int32_t boxId);                     // the blessing is full: he takes that plant
  void UpPoolGiveLikeReq(uint32_t activityType, uint32_t plantID);

 private:
  void OnDrawCardRes(CSMsgResult result, const Ref<net::CSBuyPlantBoxRes>& reply);
};
