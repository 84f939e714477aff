#include "game/data/account_auth_mgr.h"

#include "base/text.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/mini_game_lib.h"
#include "core/package/mini_game_share.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/service/vq_event_log_report.h"
#include "core/service/vq_platform.h"
#include "core/time/game_runtime.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "net/http/http_request.h"
#include "net/http/http_request_url.h"
#include "proto/login.h"

namespace {
constexpr uint32_t kWaitForAccount = 1000002;
constexpr int32_t kTimeout = 10;  // over a slow line; so long he sees that he waits

// Types of messages to the platform's SDK.
constexpr int32_t kAuthSucceeded = 20;
constexpr int32_t kAuthFailed = 23;

std::string TextIfText(const VqJsonData& json, std::string_view key) {
  const JsonValue* value = json.m_dictData ? json.m_dictData->Find(key) : nullptr;
  const std::string* text = value ? std::get_if<std::string>(value) : nullptr;
  return text ? *text : "";
}

int32_t MissingKey(const VqJsonData& json) {
  constexpr std::pair<const char*, int32_t> kRequired[] = {{"uin", -3},         {"authtime", -3},
                                                           {"loginkey", -3},    {"channelname", -4},
                                                           {"channeltype", -5}, {"accountname", -6}};
  for (const auto& [key, code] : kRequired) {
    if (!json.ContainsKey(key)) return code;
  }
  return 0;
}

void ReadAccount(const VqJsonData& json, AuthAccountObject& account) {
  account.uin = static_cast<uint32_t>(json.GetInt64DataByKey("uin"));
  account.authtime = static_cast<uint32_t>(json.GetInt64DataByKey("authtime"));
  account.loginkey = json.GetStringDataByKey("loginkey").value_or("");
  account.channelname = json.GetStringDataByKey("channelname").value_or("");
  account.channeltype = json.GetIntDataByKey("channeltype");
  ParseNumber(json.GetStringDataByKey("createtime").value_or(""), account.createtime);
  account.isbind = json.GetIntDataByKey("is_bind_guest") == 1;
  account.regionid = json.GetIntDataByKey("regionid");
  account.thirdpartyuid = json.GetStringDataByKey("accountname").value_or("");
  ParseNumber(account.thirdpartyuid, account.accountname);
}

// Who invited the player, as the service knows it.
void TakeInvitation(const VqJsonData& json) {
  Dict<std::string, std::string> query;
  for (const auto& [name, ignored] : MiniGameShareInfo::Query()) {
    if (!json.ContainsKey(name)) continue;
    const JsonValue& value = *json.m_dictData->Find(name);
    const int64_t* number = std::get_if<int64_t>(&value);
    query[name] = number ? NumberText(*number) : TextIfText(json, name);
  }
  MiniGameShareInfo::Take(query);
}

std::string ErrorText(const AuthAccountObject* account) {
  if (!account) return "auth login failed, Ret:-2";
  switch (account->ret) {
    case 6: return G::R(20020023);
    case 7: return G::R(20020024);
    case 8: return G::R(20020025);
    case 9: return G::R(20020026);
    case 10: return G::R(20020058);
    default: return G::R(20020027, account->ret);
  }
}
}  // namespace

void AccountAuthMgr::RequestAuth(const std::string& user, const std::string& pwd) {
  HttpRequestUrl url(PlatformConfigMgr::Instance().AuthUrl());
  url.AddParam("uuid", user);
  url.AddParam("passwd", pwd);
  Send(url.UrlFullPath());
}

void AccountAuthMgr::RequestAuth(Ref<VqJsonData> jdata) {
  HttpRequestUrl url(PlatformConfigMgr::Instance().AuthUrl());
  for (const std::string& key : jdata->GetDictKeyList()) url.AddParam(key, TextIfText(*jdata, key));
  AppID = TextIfText(*jdata, "wx_mg_appid");
  OpenID = TextIfText(*jdata, "open_id");
  if (OpenID.empty()) OpenID = TextIfText(*jdata, "channel_openid");
  ThirdPartyUID = OpenID;
  ChannelExtraParam = TextIfText(*jdata, "game");
  MiniGameAuthDefine::IsFromAd = TextIfText(*jdata, "isFromAd") == "1";

  std::string package = VqQexLib::GetSdkCfg("PkgName");
  url.AddParam("device_id", VqQexLib::GetDeviceID());
  url.AddParam("distinct_id", VqEventLogReport::GetClientGuid());
  url.AddParam("channel_type", VqQexLib::GetChannelName());
  url.AddParam("statistics_name", VqQexLib::GetStatisticsName());
  url.AddParam("pkg_name", package.empty() ? PlatformConfigMgr::Instance().DirChannelName() : package);
  if (VqPlatform::IsAndroidPlatform()) url.AddParam("device_id_type", "imei");
  if (VqPlatform::IsIosPlatform()) url.AddParam("device_id_type", "idfa");
  if (MiniGameLib::IsMiniGame()) {
    for (const auto& [name, value] : MiniGameShareInfo::Query()) url.AddParam(name, value);
  }
  Send(url.UrlFullPath());
}

void AccountAuthMgr::Send(const std::string& url) {
  auto ask = [this, url] {
    auto hear = [this, number = ++m_asked](CSMsgResult result, const std::string& text) {
      if (number == m_asked) HandleAuthRes(result, text);  // else he has chosen another account since
    };
    VqHttpRequest::Request(url, VqHttpRequest::CallBack::Fn(&DataCenterSys::Instance(), hear), kTimeout, true);
  };
  GameEvent::Get<ICommUI>().ShowWaitUITip(kWaitForAccount, "", Delegate<void()>::Fn(this, ask));
}

Ref<AuthAccountObject> AccountAuthMgr::ParseAuthResult(const std::string& result) {
  Ref<VqJsonData> json = VqJson::Deserialize(result);
  if (!json) {
    VqLogger::Error("the answer of the account service is no JSON");
    return nullptr;
  }
  auto account = MakeRef<AuthAccountObject>();
  try {
    if (!json->ContainsKey("ret") || !json->ContainsKey("info")) {
      account->ret = -2;
    } else if (json->GetIntDataByKey("ret") != 0) {
      account->ret = json->GetIntDataByKey("ret");
      VqLogger::Error("auth server failed, Ret[{0}] Info[{1}]", account->ret,
                      json->GetStringDataByKey("info").value_or(""));
      return account;
    } else {
      account->ret = MissingKey(*json);
      if (account->ret == 0) ReadAccount(*json, *account);
      if (account->ret == 0 && MiniGameLib::IsMiniGame()) TakeInvitation(*json);
    }
  } catch (const GameError&) {
    // A member of another kind.
    account = MakeRef<AuthAccountObject>();
    account->ret = -2;
  }
  if (account->ret != 0) VqLogger::Error("the answer of the account service lacks required keys");
  return account;
}

void AccountAuthMgr::HandleAuthRes(CSMsgResult result, const std::string& text) {
  if (MiniGameLib::IsMiniGame()) GameEvent::Get<ICommUI>().RemoveAsyncWaitRecord("account success");
  GameEvent::Get<ICommUI>().FinWaitUI(kWaitForAccount);
  if (Upcall<ILoginUpcalls>().NeedLogout() || !QexUtil::CheckValidClient()) return;
  const ILoginUI& loginUI = GameEvent::Get<ILoginUI>();
  if (result != CSMsgResult::NoError) {
    VqLogger::Error("auth request failed, error: {0}", EnumName(result));
    loginUI.OnAuthResult(result, nullptr);
    loginUI.OnAuthFailed();
    VqQexLib::DealMessage(kAuthFailed, "");
    return ShowTip(Format("{0}[{1}]", G::R(20020016), EnumName(result)));
  }
  const Ref<AuthAccountObject> account = ParseAuthResult(text);
  if (account && account->ret == 0) {
    // In the platform's own menu he can change his account at any time: the last one may still play, or be
    // leaving.
    if (m_autoTimer || (IsAuthSuccess() && account->uin != Uin())) OnLogoutSuccess(true);
    m_currObj = account;
    loginUI.OnAuthResult(CSMsgResult::NoError, m_currObj);
    loginUI.OnAuthSuccess();
    return VqQexLib::DealMessage(kAuthSucceeded, text);
  }
  // Who is on a server already, or has lost his line, needs his own for the next one.
  if (GameClient::Instance().Status() == GameClientStatus::StatusInit) m_currObj = account;
  ShowTip(ErrorText(account.Get()));
  VqLogger::Error("auth login failed, Ret:{0}", account ? account->ret : -2);
  loginUI.OnAuthResult(CSMsgResult::InternalError, nullptr);
  loginUI.OnAuthFailed();
  VqQexLib::DealMessage(kAuthFailed, "");
}

bool AccountAuthMgr::MustRenewKey() {
  constexpr double kHour = 3600;
  if (!IsAuthSuccess()) return true;
  const bool isOld = machine_clock::Seconds() >= m_currObj->Since + kHour;
  m_currObj->IsAskedAnew = isOld && !m_currObj->IsAskedAnew;
  return m_currObj->IsAskedAnew;
}

// The server hears of it and may answer; if it doesn't, the client leaves all the same.
void AccountAuthMgr::StartLogout(bool changeAccount) {
  if (!IsAuthSuccess() || GameRuntime::IsSkillEditor()) return;
  if (GameClient::Instance().IsEntered()) Request<net::CSActLogoutReq>().Send();
  constexpr float kPatience = 0.5f;
  m_changesAccount = changeAccount;
  GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
  m_autoTimer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "Auth auto logout", kPatience,
      GameTimerAction::Fn(this, [this, changeAccount] { OnLogoutSuccess(changeAccount); }));
}

void AccountAuthMgr::OnLogoutSuccess(bool changeAccount) {
  changeAccount &= std::exchange(m_changesAccount, true);
  GameClient::Instance().SetWatchReconnect(false);
  GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
  DataCenterSys& center = DataCenterSys::Instance();
  center.IsLogout = true;
  GameClient::Instance().EndSession();  // first: whoever waits for an answer still shows the player's data
  center.CleanClientData();
  if (changeAccount) center.CurrAccount = {};
  m_currObj = nullptr;
  GameEvent::Get<ILoginUI>().OnAuthLogout();
}
