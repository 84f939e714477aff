// The page of the fight tab, on which the main screen opens.
#pragma once

#include "features/main_screen/fight_page_ui.h"
#include "ui/main_button/main_buttons.h"

struct PlayerHeadItem;

struct MainLevelPage : Bound<MainLevelPage, MainLevelPageView, MainPage> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickMatchBtn();
  void OnClickCloseMoreBtn();
  // 1: the match button is pressed.
  void ShowPart(int32_t part) override;

 private:
  void MakeRegions();
  void ShowMoreUI(bool show);
  void ShowPlayer();
  void ShowClothes();

  Handle<PlayerHeadItem> m_head;
};
