// The frame in which players type an account, in builds without a platform's login. The name is saved; the
// password only in protected form.
#pragma once

#include "client/login/login_ui.h"
#include "ui/window/ui_window_widget.h"

struct AccountLoginWidget : Bound<AccountLoginWidget, AccountLoginWidgetView, UIWindowWidget> {
  // Logs in with the saved account. False when there is none.
  static bool LoginAgain();

  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickLoginBtn();
  void OnClickCloseBtn() { Hide(); }

 private:
  void Hide() { Show(false); }
};
