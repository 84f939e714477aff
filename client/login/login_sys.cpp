#include "client/login/login_sys.h"

#include "client/login/login_share_data.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/vq_qex_lib.h"
#include "core/routine/coroutine_mgr.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_bugly.h"
#include "core/service/vq_platform.h"
#include "core/settings/settings.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "net/http/http_request.h"
#include "net/http/http_request_url.h"

namespace {
AccountAuthMgr& Auth() { return DataCenterSys::Instance().AuthMgr(); }

// Null when the request has failed, or, with a line in the log, when the answer is no JSON.
Ref<VqJsonData> ReadAnswer(CSMsgResult result, const std::string& text) {
  if (result != CSMsgResult::NoError) return nullptr;
  Ref<VqJsonData> json = VqJson::Deserialize(text);
  if (!json) VqLogger::Error("parse json failed: {0}", text);
  return json;
}

std::string TextOf(const VqJsonData& json, std::string_view key) {
  return AssetBundleUtil::ReadJsonKey<std::string>(json, key);
}
}  // namespace

LoginSys::LoginSys() {
  BaseClsTemplate<ILoginUpcalls>::RegistImp(this);
  GameEvent::AddListener<&LoginSys::OnAuthSuccess>(ILoginUI_Event::OnAuthSuccess, this);
  GameEvent::AddListener<&LoginSys::OnAuthFailed>(ILoginUI_Event::OnAuthFailed, this);
  GameEvent::AddListener<&LoginSys::StopCheckSvrTimer>(ILoginUI_Event::OnAuthLogout, this);
  GameEvent::AddListener<&LoginSys::OnActLoginOK>(ILoginUI_Event::OnAccountLoginOK, this);
  SDKCallback::LoginSuccessAction.Add<&LoginSys::OnSDKLoginSuccess>(this);
  SDKCallback::LoginCancelAction.Add<&LoginSys::OnSDKLoginCancel>(this);
  SDKCallback::GameLogoutAction.Add<&LoginSys::OnGameLogout>(this);
  SDKCallback::ExitAction.Add<&LoginSys::OnExit>(this);
  SDKCallback::BackBtnClickAction.Add<&LoginSys::BackBtnOnClick>(this);
  SDKCallback::UpgradeAction.Add<&LoginSys::OnUpgrade>(this);
}

void LoginSys::OnPlatformLogout() { Auth().OnPlatformLogout(); }

void LoginSys::OnAuthSuccess() {
  m_hasFailed = false;
  if (CurPlayer()) return;  // the platform has only told his login again
  if (IsFirstOpenUserPrivacy() && CheckNeedUserPrivacy()) {
    LoadUserPrivacy("user");
  } else if (!MiniGameLib::IsMiniGame()) {
    LoadNotify();
  }
  WorldDir().LoadDir(true);
  StartCheckSvrTimer();
}

void LoginSys::OnAuthFailed() {
  StopCheckSvrTimer();
  // Once is enough, however often he mistypes his password.
  if (!std::exchange(m_hasFailed, true))
    CoroutineMgr::Instance().StartGlobalCoroutine("OnAuthFailed", ShowNoticeLater());
}

Routine LoginSys::ShowNoticeLater() {
  co_await WaitSeconds(4);
  if (m_hasFailed) LoadNotify();
}

void LoginSys::OnActLoginOK(bool haveRole, uint64_t roleID) {
  StopCheckSvrTimer();
  haveRole ? LoginShareData::Instance().ReqRoleLogin(roleID) : GameEvent::Get<ILoginUI>().ShowCreateRoleUI();
}

void LoginSys::StartCheckSvrTimer() {
  constexpr float kInterval = 120;
  StopCheckSvrTimer();
  const auto refresh = [this] { CurPlayer() ? StopCheckSvrTimer() : WorldDir().LoadDir(false); };
  m_refreshSvrTimer =
      GameTimerMgr::Instance().CreateLoopTimer("loginSys", kInterval, GameTimerAction::Fn(this, refresh));
}

void LoginSys::StopCheckSvrTimer() {
  GameTimerMgr::Instance().DestroyTimer(m_refreshSvrTimer);
  m_refreshSvrTimer = nullptr;
}

void LoginSys::OnSDKLoginSuccess(const std::string& message) {
  m_needLogout = false;
  if (Ref<VqJsonData> json = VqJson::Deserialize(message)) return Auth().RequestAuth(json);
  // The log doesn't quote the message, because it holds the player's key.
  VqLogger::Warning("the login message of the SDK is not valid JSON");
  VqBugly::ReportException("AuthFailed", "the login message of the SDK is not valid JSON", StackTrace().Text());
}

void LoginSys::OnSDKLoginCancel(const std::string& message) {
  if (MiniGameLib::IsMiniGame()) GameEvent::Get<ICommUI>().RemoveAsyncWaitRecord("account success");
  ShowTip(20020021, message);
  StopCheckSvrTimer();
}

void LoginSys::OnGameLogout() {
  m_needLogout = true;
  Auth().OnPlatformLogout();
  StopCheckSvrTimer();
}

void LoginSys::OnUpgrade() { VqQexLib::DealMessage(22, ""); }

void LoginSys::LoadNotify(bool isAsked) {
  const PlatformConfigMgr& platform = PlatformConfigMgr::Instance();
  HttpRequestUrl url(platform.NoticeUrl());
  url.AddParam("cid", VqQexLib::GetStatisticsName());
  url.AddParam("ver", BaseConfigInfo::Version());
  url.AddParam("channelname", platform.DirChannelName());
  url.AddParam("pkg_name", platform.DirChannelName());
  // One that comes late would lie over the first battle, below the hand of the tutorial, and couldn't be closed.
  const bool isAskedInGame = isAsked && CurPlayer();
  auto hear = [this, isAsked, isAskedInGame](CSMsgResult result, const std::string& text) {
    if (isAskedInGame || !CurPlayer()) OnNotify(result, text, isAsked);
  };
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Fn(this, hear), 0, true);
}

void LoginSys::LoadTestNotify() {
  HttpRequestUrl url(Settings::Get("test_notice_host") + "/r3game/notice/get_notice.php");
  url.AddParam("cid", "");
  url.AddParam("ver", "1.0");
  url.AddParam("channelname", "test");
  auto hear = [this](CSMsgResult result, const std::string& text) {
    if (result == CSMsgResult::NoError) OnNotify(result, text, false);
  };
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Fn(this, hear), 0, false);
}

void LoginSys::OnNotify(CSMsgResult result, const std::string& text, bool isAsked) {
  Ref<VqJsonData> json = ReadAnswer(result, text);
  auto list = json ? AssetBundleUtil::ReadJsonKey<Ref<VqJsonData>>(*json, "list") : nullptr;
  if (!list) {
    VqLogger::Error("no list");
    return ShowTip(20020070);
  }
  if (list->ArrayCount() > 0) return GameEvent::Get<ILoginUI>().ShowNotifyUI(text);
  VqLogger::Error("公告数组为空");
  if (isAsked) ShowNote(20020071);
}

void LoginSys::LoadUserPrivacy(const std::string& openType) {
  const PlatformConfigMgr& platform = PlatformConfigMgr::Instance();
  HttpRequestUrl url(platform.UserPrivacyPath());
  url.AddParam("openType", openType + "_" + VqPlatform::GetCurPlatformName());
  url.AddParam("channelname", platform.DirChannelName());
  url.AddParam("cid", VqQexLib::GetStatisticsName());
  url.AddParam("pkg_name", platform.DirChannelName());
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Of<&LoginSys::OnUserPrivacy>(this), 0, true);
}

void LoginSys::OnUserPrivacy(CSMsgResult result, const std::string& text) {
  if (CurPlayer()) return;  // as with the notices
  Ref<VqJsonData> json = ReadAnswer(result, text);
  bool isText = MiniGameLib::IsMiniGame();
  std::string content = json ? TextOf(*json, isText ? "content" : "content_url") : "";
  if (!json || (content.empty() && !isText)) {
    VqLogger::Error("url is null ");
    return ShowTip(20020072);
  }
  GameEvent::Get<ILoginUI>().ShowUserPrivacyUI(TextOf(*json, "title"), content);
}

void LoginSys::RequestServerStopReason(int32_t worldId) {
  HttpRequestUrl url(PlatformConfigMgr::Instance().StopReasonPath());
  url.AddParam("worldid", NumberText(worldId));
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Of<&LoginSys::OnStopReason>(this), 0, true);
}

void LoginSys::OnStopReason(CSMsgResult result, const std::string& text) {
  Ref<VqJsonData> json = ReadAnswer(result, text);
  std::string reason = json ? TextOf(*json, "stop_reason") : "";
  ShowTip(reason.empty() ? G::R(20020028) : reason);
}

bool LoginSys::CheckNeedUserPrivacy() const {
  LocalAreaType area = BaseConfigInfo::LocalAreaType;
  if (area == LocalAreaType::JP || area == LocalAreaType::VN) return false;
  return VqPlatform::IsIosPlatform() || VqPlatform::IsPcOrEditorPlatform() || VqQexLib::IsSDKVersion();
}

bool LoginSys::IsFirstOpenUserPrivacy() const {
  return !MiniGameLib::IsMiniGame() && !BaseConfigInfo::IsOtherAreaType() &&
         Saved<CommFlagSaveData>().Login_IsFirstOpenUserPrivacy == 0;
}

void LoginSys::SetFirstOpenUserPrivacy(bool state) {
  Saved<CommFlagSaveData>().Login_IsFirstOpenUserPrivacy = state ? 0 : 1;
  Saved<CommFlagSaveData>().Save();
}

bool LoginSys::IsAgreeUserPrivacy() const {
  return MiniGameLib::IsMiniGame() ? WorldDir().GetPrivacyState()
                                   : Saved<CommFlagSaveData>().Login_SetAgreeUserPrivacy == 1;
}

void LoginSys::SetAgreeUserPrivacy(bool state) {
  Saved<CommFlagSaveData>().Login_SetAgreeUserPrivacy = state ? 1 : 0;
  Saved<CommFlagSaveData>().Save();
}
