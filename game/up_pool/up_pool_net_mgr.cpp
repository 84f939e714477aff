/*
 * Sends claims for an activity's rewards and leads the server's notices to UpPoolDataMgr. Requests
 * start from About and part in how the reply is treated: most use Claim, the plant level one
 * relies on a handler registered in Init, and the one for all tasks brings its own callback.
 * Sending leaves the kept state as it is.
 */
#include "game/up_pool/up_pool_net_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "proto/god_gift.h"
#include "proto/login_activity.h"
#include "proto/second_week.h"

namespace {
// T can't be deduced from the argument, so callers name it, as in
// About<net::CSLoginActSignReq>(activity). It needs a message with an ActivityType field; further
// fields are filled in by the caller before sending.
template <class T>
Request<T> About(ResDef::ActivityType activity) {
  Request<T> request;
  request->ActivityType = static_cast<uint32_t>(activity);
  return request;
}
}  // namespace

void UpPoolNetMgr::Init() {
  UpPoolDataMgr* data = &UpPoolData();
  // An update method of UpPoolDataMgr gets its message through its line here; a new one needs a
  // line as well.
  RegCmdHandle<&UpPoolDataMgr::UpdateLoginActCfg>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdateLoginActData>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdatePlantUpLevelActCfg>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdatePlantUpLevelActData>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdateCommGodGiftCfg>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdateCommGodGiftData>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdateTaskStandardCfg>(data);
  RegCmdHandle<&UpPoolDataMgr::UpdateTaskStandardData>(data);
  RegCmdHandle<&UpPoolNetMgr::OnPlantLevelReward>(this);
}

void UpPoolNetMgr::LoginActSignReq(ActivityType activity, int32_t day) {
  auto request = About<net::CSLoginActSignReq>(activity);
  request->LoginDay = day;
  request.Claim<net::CSLoginActSignRes>();
}
void UpPoolNetMgr::OneKeyLoginActSignReq(ActivityType activity) {
  auto request = About<net::CSOneKeyLoginActSignReq>(activity);
  request.Claim<net::CSOneKeyLoginActSignRes>();
}
void UpPoolNetMgr::SendPlantUpLevelActRecvReq(ActivityType activity, uint32_t activityId, uint32_t level) {
  auto request = About<net::CSPlantUpLevelActRecvReq>(activity);
  request->ActivityID = activityId;
  request->Level = level;
  // Names just the type of the reply. The reward is shown by OnPlantLevelReward, which depends on
  // its registration in Init.
  request.SendOnceFor<net::CSPlantUpLevelActRecvRes>();
}
void UpPoolNetMgr::OnPlantLevelReward(const Ref<net::CSPlantUpLevelActRecvRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}
void UpPoolNetMgr::SendCommGodGiftAwardReq(ActivityType activity) {
  auto request = About<net::CSCommGodGiftAwardReq>(activity);
  request.Claim<net::CSCommGodGiftAwardRes>();
}
void UpPoolNetMgr::SendTaskStandardAwardReq(ActivityType activity, uint32_t taskId) {
  auto request = About<net::CSTaskStandardAwardReq>(activity);
  request->TaskID = taskId;
  request.Claim<net::CSTaskStandardAwardRes>();
}
void UpPoolNetMgr::SendTaskStandardAllAwardReq(ActivityType activity) {
  auto request = About<net::CSTaskStandardAllAwardReq>(activity);
  // One reply holds the rewards of several tasks, so they go to ShowRewardsAtOnce. The callback
  // captures nothing; the module is passed to Send beside it.
  request.Send<net::CSTaskStandardAllAwardRes>(
      this, [](const auto& reply) { GameEvent::Get<ICommUI>().ShowRewardsAtOnce(reply->BootyAwardList); });
}

void InGame_game_up_pool() { AddModule<UpPoolDataMgr, UpPoolNetMgr>(); }
