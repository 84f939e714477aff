// Who plays: the account that the account service let in. A stand-in takes the account from the settings, until
// the service is asked.
#pragma once

#include <string>

#include "base/ref.h"
#include "core/time/game_timer.h"

struct AuthAccountObject : RefCounted {
  int32_t ret = 0;  // 0: let in
  uint32_t uin = 0;
  uint32_t authtime = 0;
  std::string loginkey;
  std::string channelname;
  int32_t channeltype = 0;
  bool isbind = false;
  uint32_t accountname = 0;
  std::string thirdpartyuid;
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
  // Tells the result as ILoginUI events.
  void RequestAuth(const std::string& user, const std::string& pwd);
  bool IsAuthSuccess() const { return m_currObj && m_currObj->ret == 0; }
  uint32_t Uin() const { return m_currObj ? m_currObj->uin : 0; }

  // The player goes back to the list of servers, or the platform has logged the account out.
  void LogoutToSelectServer() { StartLogout(false); }
  void OnPlatformLogout() { StartLogout(true); }
  void OnLogoutSuccess(bool changeAccount);

  Ref<AuthAccountObject> m_currObj;  // none without an account
  std::string ThirdPartyUID;
  std::string OpenID;
  std::string ChannelExtraParam;

 private:
  void StartLogout(bool changeAccount);
  Handle<GameTimer> m_autoTimer;
};
