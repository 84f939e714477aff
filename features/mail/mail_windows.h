// MailUI is the mailbox, MailContentUI one open mail, MailLinkUI a web page that opens for an event.
#pragma once

#include "ui/window/ui_sys.h"

class MailUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void ShowMailLinkUI(const std::string& title, const std::string& contentUrl);
};

void RegisterMailWindows();
