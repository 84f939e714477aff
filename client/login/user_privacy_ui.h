// Shows the user agreement and the privacy policy: as a web page, or in mini games as a text.
#pragma once

#include <vector>

#include "client/login/login_ui.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

struct UserPrivacyTextItem : UIWindowWidget {
  void SetText(const std::string& text) { m_go->Get<Text>()->SetText(text); }
};

struct UserPrivacyUI : Bound<UserPrivacyUI, UserPrivacyUIView, UIWindow> {
  void Init(const std::string& title, const std::string& content);
  void OnClickCloseBtn();

 private:
  // Long texts are shown in blocks of this many lines.
  static constexpr size_t SHOW_LINE_NUM = 15;
  void ShowMiniGamePrivacy(const std::string& content);
  void ShowZundaGamePrivacy(const std::string& content);

  std::vector<Handle<UserPrivacyTextItem>> m_textList;
};
