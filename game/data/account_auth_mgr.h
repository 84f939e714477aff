// Who plays: the account that the account service lets in. Nobody gets to a game server without one.
#pragma once

#include <string>

#include "base/machine_clock.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/time/game_timer.h"

class VqJsonData;

// The service's answer.
struct AuthAccountObject : RefCounted {
  int32_t ret = 0;  // 0: let in; above: the service's reason; below: its answer makes no sense
  uint32_t uin = 0;
  uint32_t authtime = 0;
  std::string loginkey;
  std::string channelname;
  int32_t channeltype = 0;
  uint32_t createtime = 0;
  bool isbind = false;  // a guest's account that was bound to somebody
  int32_t regionid = 0;
  uint32_t accountname = 0;   // the name as a number, or 0
  std::string thirdpartyuid;  // the name as a text
  double Since = machine_clock::Seconds();
  bool IsAskedAnew = false;  // the service was asked for a new one, which hasn't come yet
};

// What stays of the account after the login.
struct AccountData {
  uint32_t m_uin = 0;
  uint32_t m_authtime = 0;
  std::string m_loginkey;
  std::string m_channelname;
  int32_t m_channeltype = 0;
  bool m_isbind = false;
  bool m_actLogined = false;
};

class AccountAuthMgr {
 public:
  // Ask the service: with a name and a password, or with what the platform's SDK said of its own login. The result
  // comes as ILoginUI events; the player reads why he isn't let in.
  void RequestAuth(const std::string& user, const std::string& pwd);
  void RequestAuth(Ref<VqJsonData> jdata);
  bool IsAuthSuccess() const { return m_currObj && m_currObj->ret == 0; }
  // Whether he has to be let in before he may go to a server. These take no key from yesterday, so who has left
  // the login open for so long is let in anew. If that fails, or nobody answers, his next try begins with the old
  // key.
  bool MustRenewKey();
  uint32_t Uin() const { return m_currObj ? m_currObj->uin : 0; }

  // The player goes back to the list of servers, or the platform has logged the account out.
  void LogoutToSelectServer() { StartLogout(false); }
  void OnPlatformLogout() { StartLogout(true); }
  // The logout is over. An account that only changes its server isn't forgotten, whoever ends the logout first.
  void OnLogoutSuccess(bool changeAccount);

  // None when the text is no JSON.
  static Ref<AuthAccountObject> ParseAuthResult(const std::string& result);

  Ref<AuthAccountObject> m_currObj;  // none without an account
  std::string ThirdPartyUID;
  std::string OpenID;
  std::string AppID;
  std::string ChannelExtraParam;

 private:
  void Send(const std::string& url);
  void HandleAuthRes(CSMsgResult result, const std::string& text);
  void StartLogout(bool changeAccount);

  uint32_t m_asked = 0;  // how often the service was asked
  Handle<GameTimer> m_autoTimer;
  bool m_changesAccount = true;  // what the pending logout is for
};
