// Connects the steps of the login: the platform's account, the list of servers, notices and agreement, and the
// role. It also ends the game when the player wants to leave.
#pragma once

#include <string>

#include "base/routine.h"
#include "core/service/msg_result.h"
#include "core/service/upcalls.h"
#include "core/singleton/singleton.h"
#include "core/time/game_timer.h"
#include "net/packet/cs_pkg.h"

struct CommFlagSaveData;

class LoginSys : public Singleton<LoginSys>, public ILoginUpcalls {
 public:
  LoginSys();

  void OnPlatformLogout() override;
  bool NeedLogout() override { return m_needLogout; }

  // Notices come with ILoginUI.ShowNotifyUI. `isAsked`: the player wants them, and is told if there are none.
  void LoadNotify(bool isAsked = false);
  // Loads notices from the developers' own network, for testers.
  void LoadTestNotify();
  // `openType`: "user" (agreement) or "yinsi" (privacy policy). It comes with ILoginUI.ShowUserPrivacyUI.
  void LoadUserPrivacy(const std::string& openType);
  // Shows the player why the server is closed.
  void RequestServerStopReason(int32_t worldId);

  // Whether players of this package must agree before they play.
  bool CheckNeedUserPrivacy() const;
  bool IsFirstOpenUserPrivacy() const;
  void SetFirstOpenUserPrivacy(bool state);
  bool IsAgreeUserPrivacy() const;
  void SetAgreeUserPrivacy(bool state);

 private:
  void OnAuthSuccess();
  void OnAuthFailed();
  Routine ShowNoticeLater();
  void OnActLoginOK(bool haveRole, uint64_t roleID);
  void StartCheckSvrTimer();
  void StopCheckSvrTimer();

  void OnSDKLoginSuccess(const std::string& message);
  void OnSDKLoginCancel(const std::string& message);
  void OnGameLogout();
  void OnUpgrade();

  void OnNotify(CSMsgResult result, const std::string& text, bool isAsked);
  void OnUserPrivacy(CSMsgResult result, const std::string& text);
  void OnStopReason(CSMsgResult result, const std::string& text);

  void BackBtnOnClick();
  static bool CheckCloseCurTopUIWindow();
  void OnExit(bool showGameExit);
  void DoQuit();

  bool m_needLogout = false;
  bool m_hasFailed = false;  // since he was let in last
  Handle<GameTimer> m_refreshSvrTimer;
};
