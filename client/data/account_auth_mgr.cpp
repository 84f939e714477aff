#include "client/data/account_auth_mgr.h"

#include "base/text.h"
#include "client/data/data_center_sys.h"
#include "client/event/ILoginUI.h"
#include "client/event/game_event.h"
#include "core/service/msg_result.h"
#include "core/time/game_runtime.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"

void AccountAuthMgr::RequestAuth(const std::string& user, const std::string& pwd) {
  auto account = MakeRef<AuthAccountObject>();
  account->loginkey = pwd;
  if (!ParseNumber(user, account->uin)) {
    GameEvent::Get<ILoginUI>().OnAuthResult(CSMsgResult::InternalError, nullptr);
    return GameEvent::Get<ILoginUI>().OnAuthFailed();
  }
  m_currObj = account;
  GameEvent::Get<ILoginUI>().OnAuthResult(CSMsgResult::NoError, account);
  GameEvent::Get<ILoginUI>().OnAuthSuccess();
}

// The server hears of it and may answer; if it doesn't, the client leaves all the same.
void AccountAuthMgr::StartLogout(bool changeAccount) {
  if (!IsAuthSuccess() || GameRuntime::IsSkillEditor()) return;
  if (GameClient::Instance().IsEntered()) GameClient::Instance().SendCSMsg(ProtoUtil::BuildCSMsg(2007));
  constexpr float kPatience = 0.5f;
  GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
  m_autoTimer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "Auth auto logout", kPatience,
      GameTimerAction::Fn(this, [this, changeAccount] { OnLogoutSuccess(changeAccount); }));
}

void AccountAuthMgr::OnLogoutSuccess(bool changeAccount) {
  GameClient::Instance().SetWatchReconnect(false);
  GameTimerMgr::Instance().DestroyTimer(m_autoTimer);
  DataCenterSys& center = DataCenterSys::Instance();
  center.IsLogout = true;
  center.CleanClientData();
  if (changeAccount) center.CurrAccount = {};
  m_currObj = nullptr;
  GameClient::Instance().Shutdown();
  GameEvent::Get<ILoginUI>().OnAuthLogout();
}
