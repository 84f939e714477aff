// Offers something for a price, or tells something that has to be confirmed. Ask it with
// ICommUI.ShowNotEnoughConfirmUI.
#pragma once

#include "game/event/not_enough_confirm_param.h"
#include "ui/confirm/confirm_ui.h"
#include "ui/window/ui_window.h"

struct NotEnoughConfirmUI : Bound<NotEnoughConfirmUI, NotEnoughConfirmUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalType; }
  void OnCreate() override;
  void OnDestroy() override;
  void Init(Ref<NotEnoughConfirmParam> param);

  void OnClickBGCloseBtn() { Close(); }
  void OnClickMaskBtn() { Close(); }
  void OnClickComfirmBtn();

 private:
  Ref<NotEnoughConfirmParam> m_param;
};
