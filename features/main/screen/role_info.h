// The strip that tells who the player is: his head, name, level and strength.
#pragma once

#include "features/main/screen/fight_page_ui.h"
#include "ui/window/ui_window_widget.h"

struct PlayerHeadItem;

struct LevelPageRoleInfoUI : Bound<LevelPageRoleInfoUI, LevelPageRoleInfoUIView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void UpdateUI();

 private:
  void UpdateHead();
  void UpdateExp();
  void UpdateFight();
  void RefreshHeadPoint();
  void OnClickHead();

  Handle<PlayerHeadItem> m_head;
  bool m_isRedViewedOnce = false;
};
