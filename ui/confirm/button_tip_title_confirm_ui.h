// The dialog that asks the player something: a title, a question, up to three buttons.
#pragma once

#include "game/event/button_tip_title_confirm_ui_param.h"
#include "ui/confirm/confirm_ui.h"
#include "ui/window/ui_window.h"

class UIButton;

struct ButtonTipTitleConfirmUI : Bound<ButtonTipTitleConfirmUI, ButtonTipTitleConfirmUIView, UIWindow> {
  void Init(Ref<ButtonTipTitleConfirmUIParam> uiParam);

  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void OnCreate() override;

  void OnClickCloseBtn();
  void ClickButton(int32_t index);

 private:
  void ShowContent();
  void ShowButton(int32_t index);
  void ShowLabel(Node& button, int32_t index);

  std::vector<Handle<UIButton>> m_btnList;
  std::vector<PictureName> m_btnPictures;  // unless the question names others
  Ref<ButtonTipTitleConfirmUIParam> m_uiParam;
};
