/*
 * Asks a mini game's player, right after a tap, whether the host may send him messages, and passes
 * his answer on. OnTouch decides whether to ask, OnAnswer keeps the result and Report tells the
 * service. A question needs template ids, which the server sends through MiniSubscribeNetMgr to
 * TakeChannels, so that notice has to come first. Two managers share this path and differ in their
 * SubscribeHost; the Douyin one also follows the feed and its reward.
 */
#include "game/share/subscribe_data_mgr.h"

#include "base/text.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/settings/settings.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IMiniGameUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "net/http/http_request.h"
#include "net/http/http_request_url.h"
#include "proto/share_host.h"
#include "proto/shortcut.h"

namespace {
using Results = Dict<std::string, std::string>;  // "accept", "reject", "ban" or "filter" for each template

AccountAuthMgr& Auth() { return DataCenterSys::Instance().AuthMgr(); }

std::string KzpAddress() {
  const char* const kName = "subscribe_address";
  return Settings::Has(kName) ? Settings::Get(kName) + "/subscribeMessage/subscribeMessage.php" : "";
}
// The service lies beside the one that lets accounts in.
std::string DouyinAddress() {
  // The cut falls where "auth" first occurs, in any case: x/Auth/y becomes
  // x/subscribeMessage/subscribeDouyinMessage.php. Only the search uses the lowered copy, so what
  // is kept has its own spelling.
  const std::string& auth = PlatformConfigMgr::Instance().AuthUrl();
  return auth.substr(0, ToLower(auth).find("auth")) + "subscribeMessage/subscribeDouyinMessage.php";
}

// Both hosts hold functions instead of texts, so that settings and account are read when a report
// is made and not when these constants are set up, before anybody has logged in.
constexpr SubscribeHost kKzp{"WX", &KzpAddress, [] { return Auth().OpenID; }};
constexpr SubscribeHost kDouyin{"DY", &DouyinAddress, [] { return Auth().ThirdPartyUID; }};
}  // namespace

// --- taps

void SubscribeDataMgr::ListenToTouches(SubscribeType type) {
  MiniGameLib::Host().OnTouchSubscribe(IMiniGameLib::Then<int64_t, int32_t>::Of<&SubscribeDataMgr::OnTouch>(this),
                                       static_cast<int32_t>(type));
}

void SubscribeDataMgr::StopListening() {
  MiniGameLib::Host().OffTouchSubscribe(
      IMiniGameLib::Then<int64_t, int32_t>::Of<&SubscribeDataMgr::OnTouch>(this));
}

void SubscribeDataMgr::OnTouch(int64_t timeStamp, int32_t kind) {
  auto type = static_cast<SubscribeType>(kind);
  if (m_granted.contains(type)) return;
  // Unless the main switch is on, three things stop a question: no time stamp, too short a pause
  // since the last answer, or subscribing being closed. With the switch on none of them counts,
  // and a type not yet answered is asked for at once.
  if (!m_mainSwitch && (timeStamp == 0 || !CheckCanSubscribe(type) || GetIsSubscribeClose())) return;
  List<std::string> ids = GetSubscripeIDs(BaseConfigInfo::PlatformName, type);
  if (ids.empty()) {
    return VqLogger::Warning(
        "[{0} Log] On{0}Touch Error: subscripeIDs.Length is 0, subscribeType:{1}   channelName:{2}", m_host.Name,
        kind, BaseConfigInfo::PlatformName);
  }
  auto hear = [this, type](const std::string& error, const Results& results) { OnAnswer(type, error, results); };
  MiniGameLib::Host().RequestSubscribeMessage(
      ids, IMiniGameLib::Then<const std::string&, const Results&>::Fn(this, hear));
}

bool SubscribeDataMgr::CheckCanSubscribe(SubscribeType type) const {
  int64_t last = Saved<MiniGameSaveData>().GetLastSubscribeTime(static_cast<int32_t>(type));
  // With a range of 3600 seconds and the clock at 10000, a last answer at 6400 allows a new
  // question, one at 6401 doesn't. The clock is widened to signed 64 bits first, because the range
  // is unsigned and a 32-bit difference could wrap instead of going below zero.
  return int64_t{TimeUtil::GetServerSeconds()} - m_allowAuthTimeRange >= last;
}

bool SubscribeDataMgr::GetIsSubscribeClose() { return !DataCenterSys::Instance().DirMgr().IsOpenSubscribe(); }

List<std::string> SubscribeDataMgr::GetSubscripeIDs(const std::string& channelName, SubscribeType type) const {
  List<std::string> ids;
  for (const Template& each : m_templates.Get(channelName)) {
    if (each.Type == type) ids.push_back(each.Id);
  }
  return ids;
}

void SubscribeDataMgr::OnAnswer(SubscribeType type, const std::string& error, const Results& results) {
  // An error leaves everything as it was: the type isn't marked and no time is saved, so the next
  // tap may ask again.
  if (!error.empty()) {
    std::string lines;
    for (const auto& [id, result] : results) lines += Format(" code:{0}  msg:{1}\n", id, result);
    return VqLogger::Warning("[{0} Log] On{0}Subscripe Error:{1}", m_host.Name, lines);
  }
  // The results aren't looked at here, so a "reject" marks the type just as an "accept" does.
  m_granted.insert(type);
  // The player may have changed the general setting along with his answer, so it is read anew.
  // Until the host replies, OnTouch goes by the old value.
  MiniGameLib::Host().GetSubscribeSetting(
      IMiniGameLib::Then<bool>::Fn(this, [this](bool isOn) { m_mainSwitch = isOn; }));
  MiniGameSaveData& record = Saved<MiniGameSaveData>();
  record.SaveLastSubscribeTime(static_cast<int32_t>(type), TimeUtil::GetServerSeconds());
  if (type == SubscribeType::BattleResult) record.HaveFirstSubscribe = 1;
  record.Save();
  Report(results);
}

void SubscribeDataMgr::Report(const Results& results) {
  std::string address = m_host.ReportAddress();
  if (address.empty()) return;
  HttpRequestUrl url(address);
  url.AddParam("isNotSubscripe", "1");
  url.AddParam("channalName", BaseConfigInfo::PlatformName);
  url.AddParam("uin", std::to_string(Auth().Uin()));
  url.AddParam("openID", m_host.OpenId());
  // One parameter for each outcome, with the ids joined by commas: a and c accepted and b rejected
  // give accept=a,c and reject=b, while ban and filter are sent empty. An id with another result
  // isn't reported.
  for (const char* kind : {"accept", "reject", "ban", "filter"}) {
    std::string ids;
    for (const auto& [id, result] : results) {
      if (result == kind) ids += (ids.empty() ? "" : ",") + id;
    }
    url.AddParam(kind, ids);
  }
  auto hear = [](CSMsgResult result, const std::string& text) {
    if (result != CSMsgResult::NoError) VqLogger::Warning("ErrCode:{0}ErrMsg:{1}", result, text);
  };
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Fn(this, hear), 0, false);
}

KZPSubscribeDataMgr::KZPSubscribeDataMgr() : SubscribeDataMgr(kKzp) {}

static bool HasMessages() { return MiniGameLib::IsMiniGame() && !MiniGameLib::IsHWGame(); }

// Only while their activity is open.
void MiniGameSubScribeHelper::SubScribeTouch(SubscribeType type) {
  const bool isOpen = ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_KZP_SUBSCRIBE);
  if (isOpen && HasMessages()) KZPSubscribeDataMgr::Instance().ListenToTouches(type);
}
// The activity may have ended while the window was open.
void MiniGameSubScribeHelper::RmvSubScribe() {
  if (HasMessages()) KZPSubscribeDataMgr::Instance().StopListening();
}

// --- the feed

DYSubscribeDataMgr::DYSubscribeDataMgr() : SubscribeDataMgr(kDouyin) {}

bool DYSubscribeDataMgr::OnInit() {
  if (MiniGameLib::IsDyGame()) CheckFeedSubscribeStatus();
  return true;
}

void DYSubscribeDataMgr::OnRoleLogout() {
  // Templates and reward belong to the role that leaves. IsFeedSubscribe is the host's word and
  // stays.
  ForgetChannels();
  IsGetDyFeedSubscribeAward = false;
}

void DYSubscribeDataMgr::SetFeedSubscribe(bool isOn) {
  IsFeedSubscribe = isOn;
  GameEvent::Get<IMiniGameUI>().ChangeDyFeedSubscribeState();
}

void DYSubscribeDataMgr::CheckFeedSubscribeStatus() {
  // Each way out ends in SetFeedSubscribe, so the windows hear of a result even if the host has no
  // feed or the query fails; both count as not subscribed.
  if (!MiniGameLib::Host().GetCanIUseFeedSubscribe()) return SetFeedSubscribe(false);
  auto fail = [this](int32_t code, const std::string& text) {
    VqLogger::Warning("查询订阅失败, errNo: {0}.  errMsg: {1}", code, text);
    SetFeedSubscribe(false);
  };
  MiniGameLib::Host().CheckFeedSubscribeStatus(
      IMiniGameLib::Then<bool>::Of<&DYSubscribeDataMgr::SetFeedSubscribe>(this),
      IMiniGameLib::Then<int32_t, const std::string&>::Fn(this, fail));
}

bool DYSubscribeDataMgr::GetCanShowFeedSubscribe() const {
  // On a host with a feed, the offer goes away only when both are done: a subscriber without his
  // reward must still be able to collect it.
  return MiniGameLib::IsDyGame() && MiniGameLib::Host().GetCanIUseFeedSubscribe() &&
         !(IsFeedSubscribe && IsGetDyFeedSubscribeAward);
}

// --- the server

void MiniSubscribeNetMgr::Init() {
  RegCmdHandle<&MiniSubscribeNetMgr::OnKzpCfg>(this);
  RegCmdHandle<&MiniSubscribeNetMgr::OnDouyinCfg>(this);
}

void MiniSubscribeNetMgr::OnKzpCfg(const Ref<net::CSNotifyKZPSubscribeCfg>& notify) {
  KZPSubscribeDataMgr::Instance().TakeChannels(*notify);
}

void MiniSubscribeNetMgr::OnDouyinCfg(const Ref<net::CSNotifyDouyinSubscribeCfg>& notify) {
  DYSubscribeDataMgr::Instance().TakeChannels(*notify);
  GameEvent::Get<IMiniGameUI>().UpdateDySubscribeCfg();
}

void MiniSubscribeNetMgr::SendDouyinSubscribeSucReq(int32_t type) {
  Request<net::CSDouyinSubscribeSucReq> request;
  request->Type = type;
  request.Send<net::CSDouyinSubscribeSucRes>();
}

void MiniSubscribeNetMgr::SendDouyinSubscribeAwardReq(int32_t type) {
  Request<net::CSDouyinSubscribeAwardReq> request;
  request->Type = type;
  request.Send<&MiniSubscribeNetMgr::OnAward>(this);
}

void MiniSubscribeNetMgr::OnAward(const Ref<net::CSDouyinSubscribeAwardRes>& reply) {
  DYSubscribeDataMgr& feed = DYSubscribeDataMgr::Instance();
  // Set before the events, because GetCanShowFeedSubscribe reads it and a listener may ask right
  // away.
  feed.IsGetDyFeedSubscribeAward = true;
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  GameEvent::Get<IMiniGameUI>().ChangeDyFeedSubscribeState();
}
