// What players claim of the activities in UpPoolDataMgr. The reward is shown; the new state comes with a notice.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSPlantUpLevelActRecvRes;
}  // namespace net

class UpPoolNetMgr : public DataCenterModule<UpPoolNetMgr> {
 public:
  using ActivityType = ResDef::ActivityType;

  void Init() override;

  void LoginActSignReq(ActivityType activity, int32_t day);
  void OneKeyLoginActSignReq(ActivityType activity);
  void SendPlantUpLevelActRecvReq(ActivityType activity, uint32_t activityId, uint32_t level);
  void SendCommGodGiftAwardReq(ActivityType activity);
  void SendTaskStandardAwardReq(ActivityType activity, uint32_t taskId);
  void SendTaskStandardAllAwardReq(ActivityType activity);

 private:
  void OnPlantLevelReward(const Ref<net::CSPlantUpLevelActRecvRes>& reply);
};
