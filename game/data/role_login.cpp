// The way into the game: connect, log the account in, take the role, show the first screen; and the same way back
// in after a lost connection.
#include "base/text.h"
#include "base/words.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/sdk_event.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_bugly.h"
#include "core/service/vq_event_log_report.h"
#include "core/service/vq_platform.h"
#include "core/settings/settings.h"
#include "core/strings/string_utility.h"
#include "core/time/game_tick_watcher.h"
#include "core/time/game_time.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/owed_answers.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/login.h"
#include "proto/role.h"

namespace {
int32_t NumberOf(const std::string& text) {
  int32_t number = 0;
  ParseNumber(text, number);
  return number;
}

std::string PackageName() {
  std::string name = VqQexLib::GetSdkCfg("PkgName");
  return name.empty() ? PlatformConfigMgr::Instance().DirChannelName() : name;
}

// Who the player is for a third party, such as the app that the game runs in.
std::string ThirdPartyUID(const AccountAuthMgr& auth) {
  if (MiniGameLib::IsMiniGame() && !MiniGameLib::IsDyGame() && !auth.OpenID.empty()) {
    VqLogger::Warning("AuthMgr: the open id is used");
    return auth.OpenID;
  }
  return auth.m_currObj->thirdpartyuid.empty() ? auth.ThirdPartyUID : auth.m_currObj->thirdpartyuid;
}
}  // namespace

void DataCenterSys::StartLoginGame() {
  Ptr<const WorldInfo> world = m_dirMgr.GetWorldInfo(m_dirMgr.SelectWorldId());
  if (!world) return VqLogger::Error("invalid server to login");
  if (!m_authMgr.IsAuthSuccess()) return VqLogger::Fatal("account has not author");
  std::string tip;
  if (!world->CanEnter(tip)) return ShowTip(tip);

  auto& record = Saved<LoginSaveData>();
  record.m_lastLoginSvrId = world->world_id;
  record.Save();
  GameClient::Instance().SetEncryptKey(PlatformConfigMgr::Instance().EncryptKey());
  int32_t worldId = world->world_id;
  ClientConnectWatcher::CheckClientVersion(Delegate<void()>::Fn(this, [this, worldId] { Connect(worldId); }),
                                           true);
}

void DataCenterSys::Connect(int32_t worldId) {
  constexpr int32_t kLoading = 21002037;
  // While the version was checked he may have left, or chosen another server, and the directory may have been read
  // again.
  if (!m_authMgr.IsAuthSuccess() || m_dirMgr.SelectWorldId() != worldId) return;
  Ptr<const WorldInfo> world = m_dirMgr.GetWorldInfo(worldId);
  if (!world) return VqLogger::Error("invalid server to login");
  if (IsLoggingIn()) {
    ShowNote(kLoading);  // a busy server takes seconds, and nothing else shows that he is on his way
    return VqLogger::Error("client is logined");
  }
  VqBugly::AddSceneData("server", Format("serverName:{0}", world->name));
  m_dirMgr.SetLoginWorldId(worldId);
  OwedAnswers::Instance().BeginRole(0);
  GameClient::Instance().Connect(world->host, world->port, false);
}

// A busy server takes its time: who taps again meanwhile would begin anew each time, and never get in. An account
// whose role was refused, or doesn't come though it was asked for twice, does begin anew.
bool DataCenterSys::IsLoggingIn() const {
  const GameClient& client = GameClient::Instance();
  const bool isRoleDue = m_roleAskedAt && GameTime::unscaledTime <= *m_roleAskedAt + 2 * client.MsgTimeout();
  return client.AwaitsLogin() || (client.IsEntered() && (CurPlayer() || isRoleDue));
}

// The server that he was about to enter lets him in no more, also when he can't get into the other one.
void DataCenterSys::OnServerChosen() {
  if (CurPlayer() || m_dirMgr.SelectWorldId() == m_dirMgr.LoginWorldId()) return;
  m_roleAskedAt.reset();
  GameClient::Instance().SetWatchReconnect(false);
  GameClient::Instance().EndSession();
}

void DataCenterSys::OnServerConnected(bool isReconnect) {
  if (!m_authMgr.m_currObj) return;
  const AuthAccountObject& account = *m_authMgr.m_currObj;
  Request<net::CSActLoginReq> login;
  login->Uin = account.uin;
  login->AuthTime = static_cast<int32_t>(account.authtime);
  login->ChannelName = account.channelname;
  login->LoginKey = account.loginkey;
  login->Reconnect = isReconnect;
  login->SvrID = m_dirMgr.LoginWorldId();
  login->BattleVersion = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleVersion);
  login->NetworkType = GameClient::GetNetworkType();
  constexpr int32_t kDeviceText = 128;
  login->PhoneModel = StringUtility::CutForField(VqQexLib::GetSystemModel(), kDeviceText);
  login->PhoneOS = StringUtility::CutForField(VqQexLib::GetSystemVersion(), kDeviceText);
  login->Device = StringUtility::CutForField(VqQexLib::GetDeviceID(), kDeviceText);
  login->AbVersion = BaseConfigInfo::AppVer + "." + BaseConfigInfo::AbVersion;
  login->Area = static_cast<uint8_t>(BaseConfigInfo::Area);
  login->PkgName = PackageName();
  login->LoginExtraParam->GameID = NumberOf(VqQexLib::GetSdkCfg("GameID"));
  login->LoginExtraParam->ChannelParam = m_authMgr.ChannelExtraParam;
  login->LoginExtraParam->PlatformType = VqPlatform::IsWebGLPlatform();
  login->LoginExtraParam->UserID = static_cast<int32_t>(account.accountname);
  constexpr int32_t kNameText = 64;  // his account may have a longer one
  login->LoginExtraParam->ThirdPartyUID = StringUtility::CutForField(ThirdPartyUID(m_authMgr), kNameText);
  m_haveAd_str = VqQexLib::GetSdkCfg("HaveAd");
  login.SendFor<net::CSActLoginRes>();
}

void DataCenterSys::HandleActLoginRes(const Ref<net::CSActLoginRes>& reply) {
  GameClient& client = GameClient::Instance();
  client.SetStatus(GameClientStatus::StatusEnter);
  client.SetWatchReconnect(true);
  client.ResetReconnectCnt();
  client.SetSimpleEncKey(reply->SimpleEncKey);
  if (Ptr<const WorldInfo> world = m_dirMgr.GetWorldInfo(m_dirMgr.LoginWorldId())) {
    VqQexLib::DealMessage(1, NumberText(world->world_id));
    VqQexLib::DealMessage(2, world->name);
    VqEventLogReport::EndEnterServer(AccountUin());
  }
  if (Ref<AuthAccountObject> account = m_authMgr.m_currObj) {
    CurrAccount.m_uin = account->uin;
    CurrAccount.m_authtime = account->authtime;
    CurrAccount.m_channelname = account->channelname;
    CurrAccount.m_channeltype = account->channeltype;
    CurrAccount.m_isbind = account->isbind;
  }

  if (reply->Reconnect != 0 && CurPlayer()) return OnAccountReturned();
  if (reply->QuickLogin == 1) return;
  if (CurPlayer()) return RequestRoleLogin(reply->UinInfo->RoleID);
  SvrOpenTime = reply->SvrOpenTime;
  m_roleAskedAt.reset();  // what was asked for on the last line, maybe by another account, is lost
  GameEvent::Get<ILoginUI>().OnAccountLoginOK(reply->IsHaveRole == 1, reply->UinInfo->RoleID);
}

// The server kept the role in play.
void DataCenterSys::OnAccountReturned() {
  ShowDone(20020001);
  if (BaseConfigInfo::LocalAreaType == LocalAreaType::TW) ReportToSdk("reconnect");
  if (MiniGameLib::IsHWGame()) Features().ResendWatchedAdvert();
  GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
}

void DataCenterSys::RequestRoleLogin(uint64_t roleID) {
  m_roleAskedAt = GameTime::unscaledTime;
  OwedAnswers::Instance().BeginRole(roleID);
  Request<net::CSRoleLoginReq> request;
  request->RoleID = roleID;
  AskUntilAnswered<net::CSRoleLoginRes>(request, this, [](CSMsgResult result, const auto&) {
    if (result != CSMsgResult::NoError) ShowTip(result);
  });
}

// The server may tell a role anew at any time. Whoever is in the game stays where he is.
void DataCenterSys::HandleRoleLoginRes(CSMsgResult result, const Ref<net::CSRoleLoginRes>& reply) {
  GameTickWatcher watch;
  m_roleAskedAt.reset();
  if (QexUtil::CheckHaveError<net::CSRoleLoginRes>(result, reply)) return;
  OwedAnswers::Instance().Forget(net::CSRoleLoginRes::kCommand);
  if (IsRefused(*reply->Result)) {
    if (!CurPlayer()) GameEvent::Get<ILoginUI>().CloseCreateRoleUI();  // it covers the way to try again
    return;
  }
  std::string name = reply->RoleData->HaveBaseData ? words::AsWritten(reply->RoleData->BaseData->RoleName) : "";
  VqEventLogReport::UpdatePlayerInfo(NumberText(reply->UinInfo->Uin), name, NumberText(m_dirMgr.LoginWorldId()));
  bool isFirstLogin = !CurPlayer();
  if (isFirstLogin) SetCurPlayer(MakeRef<PlayerData>());
  bool isWholeBag = reply->RoleData->HaveBagData && reply->RoleData->BagData->IsAll;
  if (!isFirstLogin && isWholeBag) CurPlayer()->EquipData->DropItemsMissingIn(*reply->RoleData->BagData);
  ProcessRoleData(*reply->RoleData, false);
  auto& record = Saved<LoginSaveData>();
  record.m_lastLoginTime = static_cast<int32_t>(reply->LastLogoutTime);
  record.Save();
  FuncOpenMgr::Instance().ReqFuncOpenData();
  Features().OnLoginData();
  VqLogger::Error("HandleRoleLogin used time: {0}", watch.ElapseTime());
  isFirstLogin ? EnterGame() : GameEvent::Get<ICommLogicEvent>().OnRoleReconnected();
}

void DataCenterSys::EnterGame() {
  const PlayerData& player = *CurPlayer();
  std::string roleId = NumberText(player.roleid);
  VqQexLib::DealMessage(4, words::AsWritten(player.roleName));
  VqQexLib::DealMessage(3, roleId);
  VqQexLib::DealMessage(17, PlatformConfigMgr::Instance().PPPUrl());
  VqQexLib::DealMessage(12, NumberText(player.CreateTime));
  VqEventLogReport::EndEnterGameScene(AccountUin());
  VqBugly::SetUserID(roleId);
  GameEvent::Get<ICommUI>().ShowLoadingUI(Delegate<void()>::Of<&DataCenterSys::ShowFirstScreen>(this));
}

// New players go straight into the battle that shows them the game.
void DataCenterSys::ShowFirstScreen() {
  GameEvent::Get<ILoginUI>().CloseCreateRoleUI();
  GameEvent::Get<ILoginUI>().CloseMainLogin();
  if (CurPlayer() && CurPlayer()->IsFinGuide) {
    VqResources::FreeCacheAndPool();
    auto tellLoaded = [] { GameEvent::Get<ICommUI>().OnLoadFinish(); };
    return GameEvent::Get<ICommUI>().ShowGameMainUI(Delegate<void()>::Fn(this, tellLoaded));
  }
  GameEvent::Get<ICommUI>().UpdateLoadingUIProgress(10, 100);
  int32_t chapter = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FirstGuideChapterID);
  if (chapter != 0) Features().StartChapter(chapter);
}
