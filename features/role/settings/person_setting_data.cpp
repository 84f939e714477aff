/*
 * Keeps the server's counts of name and body changes, and sends the requests of the settings
 * windows. A notice from the server enters through PersonSettingNetMgr, which passes the
 * invitation flag on as an event and hands the counts to PersonSettingDataMgr. Gift codes and name
 * changes travel over the game connection, feedback over HTTP; their outcomes come back in
 * separate handlers.
 */
#include "features/role/settings/person_setting_data.h"

#include "base/words.h"
#include "core/log/vq_logger.h"
#include "core/package/vq_qex_lib.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "net/http/http_request.h"
#include "net/http/http_request_url.h"
#include "proto/role_data.h"

void PersonSettingDataMgr::HandleNotifySettingData(const net::CSSettingData& data) {
  ChangeNameCnt = data.ChangeNameCnt;
  DailyChangeNameCnt = data.DailyChangeNameCnt;
  ChangeBodyTypeCnt = data.ChangeBodyTypeCnt;
  DailyChangeBodyTypeCnt = data.DailyChangeBodyTypeCnt;
  ChangePlayerInfoCnt = data.ChangePlayerInfoCnt;
  DailyChangePlayerInfoCnt = data.DailyChangePlayerInfoCnt;
}
// Runs a fresh message through the normal handler, so a count that is added there is also reset at
// logout and can't pass to the next player.
void PersonSettingDataMgr::OnRoleLogout() { HandleNotifySettingData(net::CSSettingData()); }
// The limit itself is already too many: with a limit of 2, counts of 0 and 1 allow a change and 2
// doesn't.
bool PersonSettingDataMgr::CheckCanChangePlayerInfo() const {
  const int32_t most = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::ChangeNameDailyCnt);
  return static_cast<int32_t>(DailyChangePlayerInfoCnt) < most;
}

void PersonSettingNetMgr::Init() { RegCmdHandle<&PersonSettingNetMgr::HandleNotifySettingData>(this); }
void PersonSettingNetMgr::HandleNotifySettingData(const Ref<net::CSSettingData>& notify) {
  GameEvent::Get<ITeamUI>().CloseInviteShock(notify->IsCloseInviteShock == 1);
  PersonSettingDataMgr::Instance().HandleNotifySettingData(*notify);
}

// Both fields are filled every time, so a caller who changes only one has to supply the other as
// well.
void PersonSettingNetMgr::ChangeRoleNameAndSexReq(const std::string& roleName, uint8_t sex) {
  Request<net::CSChangePlayerInfoReq> request;
  request->RoleName = roleName;
  request->Sex = sex;
  request.Send<&PersonSettingNetMgr::ChangeRoleNameAndSexRes>(this);
}

void PersonSettingNetMgr::ExchangeGiftReq(const std::string& code) {
  Request<net::CSGetChannelGiftReq> request;
  request->Seq = code;
  request.Send<&PersonSettingNetMgr::OnExchangeGift>(this);
}
void PersonSettingNetMgr::OnExchangeGift(CSMsgResult result, const Ref<net::CSGetChannelGiftRes>& reply) {
  constexpr int32_t kFailed = 20050001;
  // A failed call or an empty reply ends here; only after that may the reply's own result be read.
  // Rewards are shown when neither check objects.
  if (result != CSMsgResult::NoError || !reply) return ShowTip(kFailed, result);
  if (!IsRefused(*reply->Result)) GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}

void PersonSettingNetMgr::SendReflectionReq(const std::string& content) {
  const std::string& address = PlatformConfigMgr::Instance().FeedBackUrl();
  // Without a configured address nothing is sent, and OnReflection isn't called either.
  if (address.empty()) return VqLogger::Error("FeedBack url is null");
  HttpRequestUrl url(address);
  url.AddParam("Uin", std::to_string(DataCenterSys::Instance().AuthMgr().Uin()));
  url.AddParam("RoleName", CurPlayer() ? words::AsWritten(CurPlayer()->roleName) : "");
  url.AddParam("ChannelName", VqQexLib::GetChannelName());
  url.AddParam("Content", content);
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Of<&PersonSettingNetMgr::OnReflection>(this),
                         0, false);
}
// The feedback time is set only after success, so a failed attempt leaves it as it was.
void PersonSettingNetMgr::OnReflection(CSMsgResult result, const std::string&) {
  constexpr int32_t kThanks = 20170006, kFailed = 20170005;
  if (result != CSMsgResult::NoError) return ShowTip(kFailed, result);
  ShowDone(kThanks);
  TimeUtil::SetFeedBackTime();
}
