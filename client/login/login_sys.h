// Ties the steps of the login together: the platform's account, the directory of servers, the notices and the
// agreement that players read first, and the role. It also ends the game when the player wants to leave.
#pragma once

#include <string>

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

  // The notices, as ILoginUI.ShowNotifyUI. `isAsked`: the player wants them, and hears when there are none.
  void LoadNotify(bool isAsked = false);
  // Those of the makers' own network, for testers.
  void LoadTestNotify();
  // "user" for the user agreement, "yinsi" for the privacy policy; as ILoginUI.ShowUserPrivacyUI.
  void LoadUserPrivacy(const std::string& openType);
  // The player reads why the server stands still.
  void RequestServerStopReason(int32_t worldId);

  // Whether players of this package must agree before they play.
  bool CheckNeedUserPrivacy() const;
  bool IsFirstOpenUserPrivacy() const;
  void SetFirstOpenUserPrivacy(bool state);
  bool IsAgreeUserPrivacy() const;
  void SetAgreeUserPrivacy(bool state);

 private:
  static CommFlagSaveData& Record();
  void OnAuthSuccess();
  void OnAuthFailed();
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
  Handle<GameTimer> m_refreshSvrTimer;
};
