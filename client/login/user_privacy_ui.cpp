/*
 * Shows a legal text either as blocks of text in a scroll view or as a web page, whichever fits
 * the platform. Each way switches its own node on and the other's off.
 */
#include "client/login/user_privacy_ui.h"

#include "base/text.h"
#include "client/login/login_sys.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_web_view.h"
#include "ui/web_page/web_page.h"

void UserPrivacyUI::Init(const std::string& title, const std::string& content) {
  m_textTitle->SetText(title);
  MiniGameLib::IsMiniGame() ? ShowMiniGamePrivacy(content) : ShowZundaGamePrivacy(content);
}

void UserPrivacyUI::ShowMiniGamePrivacy(const std::string& content) {
  m_textContent->SetActive(false);
  m_tfContentScrollView->SetActive(true);
  std::vector<std::string> blocks;
  if (!content.empty()) {
    size_t count = 0;
    for (std::string_view line : Split(content, '\n')) {
      // Every 15th line opens a new block: 31 lines give blocks of 15, 15 and 1.
      if (count++ % SHOW_LINE_NUM == 0) blocks.emplace_back();
      blocks.back().append(line).append("\n");
    }
  }
  ShowAll(m_textList, blocks, m_tfContent, m_goDesc, &UserPrivacyTextItem::SetText);
}

void UserPrivacyUI::ShowZundaGamePrivacy(const std::string& content) {
  m_textContent->SetActive(true);
  m_tfContentScrollView->SetActive(false);
  ShowWebPage(*m_textContent, content);
}

void UserPrivacyUI::OnClickCloseBtn() {
  VqWebView::CloseWebView();
  LoginSys& login = LoginSys::Instance();
  // The notices are loaded after the first closing only, so the flag is asked before it is
  // cleared.
  if (login.IsFirstOpenUserPrivacy()) login.LoadNotify();
  login.SetFirstOpenUserPrivacy(false);
  Close();
}
