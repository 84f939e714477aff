// What comes of a video: the platform tells how it went, the server is told of it, and grants the reward.
#include "base/number.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/sdk_event.h"
#include "core/service/vq_event_log_report.h"
#include "core/service/vq_platform.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/tips.h"
#include "proto/advert.h"
#include "proto/login.h"
#include "proto/result.h"

using net::WatchAdActionType;

namespace {
struct Watched {
  int32_t Type = 0;
  std::string How{};  // empty: to its end
};

// {"ret":"0","msg":"{\"Extra\":\"8\"}","watchType":""}: the game's own text comes back in "msg". Nothing, and the
// player knows, when it isn't there.
std::optional<Watched> ReadWatched(const std::string& param, bool needsRet) {
  const Ref<VqJsonData> json = VqJson::Deserialize(param);
  if (!json) {
    VqLogger::Error("parse json failed: {0}", param);
    ShowTip(20030002);
    return {};
  }
  if (needsRet && !json->ContainsKey("ret")) {
    VqLogger::Error("parse json failed no ret key {0}", param);
    return {};
  }
  auto missing = [](const char* name) -> std::optional<Watched> {
    ShowTip(20010145, name);
    return {};
  };
  try {
    const std::string text = json->GetStringDataByKey("msg").value_or("");
    if (text.empty()) return missing("msg");
    const std::string extra = VqJson::Deserialize(text)->GetStringDataByKey("Extra").value_or("");
    if (extra.empty()) return missing("Extra");
    Watched watched{.How = json->GetStringDataByKey("watchType").value_or("")};
    if (!ParseNumber(extra, watched.Type)) throw GameError("no type of adverts: " + extra);
    return watched;
  } catch (const GameError& error) {
    VqLogger::Warning("parse json failed no ret key:{0} {1}", param, error.what());
    return {};
  }
}
}  // namespace

void AdDataMgr::PauseBattle(bool isPaused) {
  if (MiniGameLib::IsMiniGame() && Features().IsRunningBattle())
    Features().PauseBattle(BattleHold::Advert, isPaused);
}
void AdDataMgr::FinishWait() {
  m_isPlaying = false;
  GameEvent::Get<ICommUI>().FinWaitUI(kVideoWait);
  PauseBattle(false);
}
void AdDataMgr::Log(int32_t adType, WatchAdActionType action, const std::string& sdkText) {
  Request<net::CSWatchAdLogReq> log;
  log->AdType = adType;
  log->ActionType = ToInt(action);
  log->SDKExtraParam = sdkText;
  log.Send();
}

// --- the platform's answers

void AdDataMgr::OnSuccess(const std::string& param) {
  FinishWait();
  const std::optional<Watched> watched = ReadWatched(param, true);
  if (!watched) return;
  if (!m_hasGetAdAward) m_reward.Begin();  // the server may have been faster than the platform
  if (watched->How.empty()) Log(watched->Type, WatchAdActionType::WATCH_AD_TYPE_FIN);
  if (watched->How == "vipSkip") Log(watched->Type, WatchAdActionType::WATCH_AD_TYPE_TEQUAN);

  // In all other cases the platform that shows the advert tells the server.
  const bool tellsItself =
      MiniGameLib::IsMiniGame() || BaseConfigInfo::IsOtherAreaType() || IsHasPassAdPrivilege() || m_useTicket;
  tellsItself ? ReqFinWatchAD(watched->Type) : StartServerAdRewardTimer();
  ReportToSdk("ADView");
}

void AdDataMgr::OnError(int32_t errCode, const std::string& error) {
  constexpr int32_t kClosedByPlayer = -4;
  FinishWait();
  m_reward.End();
  GameEvent::Get<IADLogic>().AdPlayFail(m_curShowAdType);
  if (errCode < 0 && errCode != kClosedByPlayer) ShowTip(20360012);
  std::string what = Format("code:{0}, msg:{1}", errCode, error);
  std::erase_if(what, [](char letter) { return letter == '{' || letter == '}'; });
  VqLogger::Warning("play ad failed{0}", what);
  if (errCode <= 0) VqEventLogReport::ReportAdErrorInfo({{"errCode", NumberText(errCode)}, {"errMsg", what}});
}
void AdDataMgr::OnAdRequest(int32_t code, const std::string& requestContent) {
  GameEvent::Get<ICommUI>().FinWaitUI(kVideoWait);
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("code", code);
  json->AddDictData("msg", requestContent);
  VqEventLogReport::ReportAdRequestInfo({{"Msg", VqJson::Serialize(json).value_or("")}});
}

void AdDataMgr::OnClickAd(const std::string& param) {
  if (ToInt(m_curShowAdType) > 0) Log(ToInt(m_curShowAdType), WatchAdActionType::WATCH_AD_TYPE_BEGIN, param);
}
// Left early or not: whoever offered the advert hears only of rewards and errors, but the battle goes on.
void AdDataMgr::OnCloseAd(const std::string& param) {
  FinishWait();
  if (ToInt(m_curShowAdType) > 0) Log(ToInt(m_curShowAdType), WatchAdActionType::WATCH_AD_TYPE_CLOSE, param);
}
void AdDataMgr::ShowVideoAdReport(const std::string& param) {
  if (const std::optional<Watched> watched = ReadWatched(param, false)) {
    Log(watched->Type, WatchAdActionType::WATCH_AD_TYPE_SHARE_PAGE_REPORT);
  }
}

// --- the server is told

void AdDataMgr::ReqFinWatchAD(int32_t adType) {
  Request<net::CSFinWatchAdReq> request;
  request->AdType = adType;
  request->IsUseTicket = m_useTicket;
  if (SendFinish(request.Packet())) return;
  m_offlineAdPkg = request.Packet();
  m_offlineAdRole = CurPlayer() ? CurPlayer()->roleid : 0;
}
bool AdDataMgr::SendFinish(const Ref<net::CSPkg>& packet) {
  // The reward comes in a message of its own.
  return GameClient::Instance().SendCSMsg(
      packet, net::CSFinWatchAdRes::kCommand,
      CSMsgDelegate::Of<&request::Receive<&AdDataMgr::OnFinished, AdDataMgr>>(this));
}
void AdDataMgr::OnFinished(CSMsgResult result, const Ref<net::CSFinWatchAdRes>& reply) {
  if (!HasSucceeded(result, reply)) m_reward.End();
}
void AdDataMgr::DoResendFinWatchAD() {
  if (!m_offlineAdPkg || !CurPlayer() || CurPlayer()->roleid != m_offlineAdRole) return;
  SendFinish(std::exchange(m_offlineAdPkg, nullptr));
}

void AdDataMgr::StartServerAdRewardTimer() {
  if (m_hasGetAdAward || m_adRewardTimer) return;
  m_adRewardTimer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "AdDataMgr.Reward", 2, GameTimerAction::Of<&AdDataMgr::ReqLastWatchAD>(this));
}
void AdDataMgr::StopRewardTimer() {
  GameTimerMgr::Instance().DestroyTimer(m_adRewardTimer);
  m_adRewardTimer = nullptr;
}
void AdDataMgr::ReqLastWatchAD() {
  const auto hear = [this](CSMsgResult result, const Ref<net::CSGetLastWatchAdRes>& reply) {
    if (!HasSucceeded(result, reply)) reSendReqLastWatchAD |= result == CSMsgResult::InternalError;
  };
  Request<net::CSGetLastWatchAdReq>().Send<net::CSGetLastWatchAdRes>(this, hear);
  StopRewardTimer();
  m_hasGetAdAward = false;
}
void AdDataMgr::OnAccountLogin(CSMsgResult result, const Ref<net::CSActLoginRes>& reply) {
  if (result != CSMsgResult::NoError || !reply || !reSendReqLastWatchAD) return;
  reSendReqLastWatchAD = false;
  ReqLastWatchAD();
}

// --- the server grants it

void AdDataMgr::OnAward(const Ref<net::CSNotifyWatchAd>& award) {
  const auto type = static_cast<AdType>(award->AdType);
  if (award->GID == AdGID || type != m_curShowAdType) return;
  if (award->BootyList->AwardItemCnt > 0) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(award->BootyList, true);
  }
  if (type == AdType::AD_TYPE_BATTLE_RANDOM_BAG && VqPlatform::IsIosPlatform())
    Features().PauseBattle(BattleHold::Advert, false);
  AdGID = award->GID;
  m_reward.End();
  ShowDone(CanPassAd(type) ? 20360014 : m_useTicket ? 20360015 : 20360013);
  GameEvent::Get<IADLogic>().AdWatchNotify(type);
  StopRewardTimer();
  m_hasGetAdAward = true;
}
