#include "client/login/login_ui_controller.h"

#include "client/login/age_tips_ui.h"
#include "client/login/game_notify_ui.h"
#include "client/login/input_role_name_ui.h"
#include "client/login/login_sys.h"
#include "client/login/main_login_ui.h"
#include "client/login/server_selector_ui.h"
#include "client/login/user_privacy_ui.h"
#include "game/event/ILoginUI.h"
#include "game/gm/client_gm.h"
#include "ui/window/window_classes.h"

void LoginUIController::RegUIMessage() {
  using Self = LoginUIController;
  GameEvent::AddListener<&Self::ShowMainLogin>(ILoginUI_Event::ShowMainLogin, this);
  GameEvent::AddListener<&Self::CloseMainLogin>(ILoginUI_Event::CloseMainLogin, this);
  GameEvent::AddListener<&Self::ShowCreateRoleUI>(ILoginUI_Event::ShowCreateRoleUI, this);
  GameEvent::AddListener<&Self::CloseCreateRoleUI>(ILoginUI_Event::CloseCreateRoleUI, this);
  GameEvent::AddListener<&Self::ShowNotifyUI>(ILoginUI_Event::ShowNotifyUI, this);
  GameEvent::AddListener<&Self::TryClosePopUIWhileError>(ILoginUI_Event::TryClosePopUIWhileError, this);
}

void LoginUIController::ShowMainLogin() { UISys::Mgr().ShowNoTweenWindow<MainLoginUI>(); }
void LoginUIController::CloseMainLogin() { UISys::Mgr().CloseWindow<MainLoginUI>(); }

void LoginUIController::ShowCreateRoleUI() {
  UISys::Mgr().ShowNoTweenWindow<MainLoginUI>();
  UISys::Mgr().ShowWindowAsync<InputRoleNameUI>();
}
void LoginUIController::CloseCreateRoleUI() { UISys::Mgr().CloseWindow<InputRoleNameUI>(); }

void LoginUIController::ShowNotifyUI(const std::string& response) {
  UISys::Mgr().ShowNoTweenWindow<GameNotifyUI>([&](Handle<GameNotifyUI> board) { board->Init(response); });
}

void LoginUIController::TryClosePopUIWhileError() {
  UISys::Mgr().CloseWindow<GameNotifyUI>();
  UISys::Mgr().CloseWindow<UserPrivacyUI>();
}

void UserPrivacyUIController::RegUIMessage() {
  GameEvent::AddListener<&UserPrivacyUIController::ShowUserPrivacyUI>(ILoginUI_Event::ShowUserPrivacyUI, this);
}

void UserPrivacyUIController::ShowUserPrivacyUI(const std::string& title, const std::string& content) {
  UISys::Mgr().ShowNoTweenWindow<UserPrivacyUI>(
      [&](Handle<UserPrivacyUI> window) { window->Init(title, content); });
}

void InGame_login() {
  ClientGm::Instance().RegGmCmd("testnotify",
                                [](const ClientGm::Words&) { LoginSys::Instance().LoadTestNotify(); });
  RegisterWindows<MainLoginUI, ServerSelectorUI, InputRoleNameUI, UserPrivacyUI, AgeTipsUI, GameNotifyUI>();
  AddController<LoginUIController, UserPrivacyUIController>();
}
