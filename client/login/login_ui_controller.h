// Opens and closes the windows of the login when events ask for it.
#pragma once

#include "ui/window/ui_sys.h"

class LoginUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowMainLogin();
  void CloseMainLogin();
  void ShowCreateRoleUI();
  void CloseCreateRoleUI();
  void ShowNotifyUI(const std::string& response);
  void TryClosePopUIWhileError();
};

class UserPrivacyUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowUserPrivacyUI(const std::string& title, const std::string& content);
};

void InGame_login();
