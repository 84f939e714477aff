// The main screen, where the player lands after the login and after each battle.
#pragma once

#include <array>

#include "features/main/screen/main_screen_ui.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

class CurrencyDisplayBlock;
enum class ShopSubPageType : int32_t;
struct GameMainBtnBase;
struct GameMainBtnPlant;
struct MainPage;

struct GameMainUI : Bound<GameMainUI, GameMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  std::string GetDebugInfo() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnVisible() override;
  void OnUpdate() override { ShareBar(); }
  void OnClickGMBtn();

  // Callers have asked before whether the page is open: the tab of a closed page is marked, but not shown.
  void JumpPage(GameMainButton page, int32_t part = -1);
  bool IsMenuOpen() const;  // of the shown page
  // For the back key. False when the player is on the fight page already.
  bool ReturnToFightPage();
  static inline GameMainButton LastPage = GameMainButton::BtnFight;  // stays when the window closes

 private:
  static constexpr size_t kTabs = 7;

  void MakeTabs();
  void ShareBar();
  void PlaceTabs();
  void OnClickTab(GameMainButton tab);
  void ShowPage();
  void RefreshOpenTabs();
  void RefreshPurse();
  void RefreshBGM();
  void RefreshFestival();
  void OnJumpMainShop(ShopSubPageType pageType, int32_t group);
  void OnActivityMainUI(bool act);
  void OnForceGuideDataChange();

  GameMainButton m_curPageType = GameMainButton::BtnFight;
  int32_t m_music = 0;  // of the shown page
  std::vector<Handle<GameMainBtnBase>> m_tabs;
  Handle<GameMainBtnPlant> m_plantTab;
  std::array<Handle<MainPage>, kTabs> m_pages;  // made when they are first seen, then kept
  Handle<CurrencyDisplayBlock> m_topCurrencyBar;
};

void InGame_main_screen();
