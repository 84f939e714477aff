#include "engine/ui/text.h"
#include "program/window_samples.h"
#include "ui/web_page/web_page.h"
#include "ui/window/open_window.h"

static const WindowSample kLetter("MailContentUI", [](SamplePlayer& player) {
  return player.Open("MailUI") && player.Tap("MailUI/m_rectContainer/m_goMailList/Mails/m_tfMailRoot/MailItem") &&
         player.Until([] { return Walker::IsOpen("MailContentUI"); });
});

static const WindowSample kLink("MailLinkUI", [](SamplePlayer&) {
  Handle<UIWindow> window = OpenWindow("MailLinkUI");
  if (!window) return false;
  window->m_go->FindBelow("m_textTitle")->Get<Text>()->SetText("更新公告");
  ShowWebPage(*window->m_go->FindBelow("m_textContent")->Get<Text>(), "https://news.example/changes");
  return true;
});
