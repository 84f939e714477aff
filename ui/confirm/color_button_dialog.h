// The base of dialogs whose record says what their buttons are called, which colour they have and what they do.
#pragma once

#include "engine/ui/button.h"
#include "game/event/common_button_tip_ui_param.h"
#include "ui/window/ui_window.h"

class ColorButtonDialog : public UIWindow {
 public:
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  void OnCreate() override;
  void OnClickCloseBtn();

 protected:
  // All buttons below the node, in their order.
  void BindButtons(Node& parent);
  void ShowButtons(Ref<ButtonTipUIParam> param);
  virtual void ClickButton(int32_t index);

 private:
  void ShowButton(size_t index);
  void CloseUnlessRefilled(const Ref<ButtonTipUIParam>& shown);

  std::vector<Handle<Button>> m_btnList;
  Ref<ButtonTipUIParam> m_shown;
};
