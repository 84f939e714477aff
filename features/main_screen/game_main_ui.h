// Where the player lands after the login. A stand-in until the main screen has its tabs and the page of levels.
#pragma once

#include "features/main_screen/main_screen_ui.h"
#include "ui/window/ui_sys.h"

struct PlayerHeadItem;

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
  void ShowPlayer();
  void ShowClothes();
  Handle<PlayerHeadItem> m_head;
};

class GameMainUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowGameMainUI(Delegate<void()> onLoaded);
  void CloseGameMainUI();
};

void InGame_main_screen();
