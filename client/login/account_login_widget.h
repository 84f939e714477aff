// The frame in which an account is typed in, where no platform brings one. The name is remembered; the password
// only in protected form.
#pragma once

#include "client/login/login_ui.h"
#include "ui/window/ui_window_widget.h"

struct AccountLoginWidget : Bound<AccountLoginWidget, AccountLoginWidgetView, UIWindowWidget> {
  // With what was typed in last. False when nothing was.
  static bool LoginAgain();

  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickLoginBtn();
  void OnClickCloseBtn() { Hide(); }

 private:
  void Hide() { Show(false); }
};
