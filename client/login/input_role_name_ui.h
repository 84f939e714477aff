// The window in which a new player gives his role a body and a name.
#pragma once

#include "client/login/login_ui.h"
#include "game/player/player_data_base.h"
#include "ui/window/ui_window.h"

struct InputRoleNameUI : Bound<InputRoleNameUI, InputRoleNameUIView, UIWindow> {
  // Also used to change a name later. With `showTips` the player is told what is wrong with the name.
  static bool CheckRoleName(const std::string& name, bool showTips);
  // The length of a name: letters count 1, Chinese characters 2.
  static int32_t GetStringLength(const std::string& text);

  bool IsFixedUI() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickRandomNameBtn();
  void OnToggleManChange(bool on) { ChooseBody(on, RoleBodyType::ROLE_BODY_MALE); }
  void OnToggleFemaleChange(bool on) { ChooseBody(on, RoleBodyType::ROLE_BODY_FEMALE); }
  void OnClickCommitBtn();

 private:
  void AskForName();
  void OnRandomName(const std::string& name);
  void ChooseBody(bool on, RoleBodyType body);
  void ShowBody();

  RoleBodyType m_selectBodyType = RoleBodyType::ROLE_BODY_MALE;
  std::string m_replaceable;  // the name that gives way to a random one; what he has typed since stays
};
