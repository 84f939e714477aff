// What the platform's SDK, the start-up and the back key tell the game logic:
//
//   SDKCallback::ExitAction.Add<&LoginSys::OnExit>(this);
//   SDKCallback::ExitAction(true);
#pragma once

#include <string>

#include "base/delegate.h"

struct SDKCallback {
  using Text = const std::string&;
  static inline Event<Text> LoginSuccessAction;  // the SDK has logged the player in; hands over JSON
  static inline Event<Text> LoginCancelAction;
  static inline Event<> GameLogoutAction;
  static inline Event<bool> ExitAction;  // true: the game shall ask the player whether to end
  static inline Event<> BackBtnClickAction;
  static inline Event<> UpgradeAction;     // the player has accepted an update
  static inline Event<> UpgradeSucAction;  // the update is installed
  static inline Event<> BindAccountSuccessAction;
  static inline Event<Text> FBShareAndThumbUpAction;
  static inline Event<bool> CheckVnGooglePromoRegisterAction;  // true: there is such a promotion
  static inline Event<Text> OnShowBindPhoneNumReward;          // the phone number
  static inline Event<Text> IphoneSuccessAction;
  static inline Event<> OnDyShowResultCB;  // the host app shows the game again
};
