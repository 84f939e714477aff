// The connection is lost, and the game couldn't bring it back by itself: try again, or log in anew.
#pragma once

#include "ui/confirm/confirm_ui.h"
#include "ui/window/ui_window.h"

struct Tip_NetDisconn : Bound<Tip_NetDisconn, Tip_NetDisconnView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalType; }
  void RegisterEvent() override;  // it closes when the line is back by itself, and at the login
  void OnCreate() override;       // the battle below it waits
  void OnUpdate() override;
  void OnDestroy() override;

  void OnClickReconnectBtn();
  void OnClickReloginBtn();
  void OnClickCloseBtn() { OnClickReloginBtn(); }
};
