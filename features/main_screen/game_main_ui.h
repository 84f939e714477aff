// A stand-in for the main screen: the player lands here after the login, and finds his mailbox.
#pragma once

#include "features/main_screen/main_screen_ui.h"
#include "ui/window/ui_sys.h"

struct GameMainUI : Bound<GameMainUI, GameMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickFightBtn();
  void OnClickMailBtn();
  void OnClickFriendBtn();
  void OnClickChatBtn();

 private:
  void ShowGold(uint32_t oldVal, uint32_t newVal);
};

class GameMainUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowGameMainUI(Delegate<void()> onLoaded);
  void CloseGameMainUI();
};

void InGame_main_screen();
