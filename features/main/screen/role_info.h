// The strip that tells who the player is: his head, name, level and strength.
#pragma once

#include "features/main/screen/fight_page_ui.h"
#include "ui/window/ui_window_widget.h"

struct PlayerHeadItem;

struct LevelPageRoleInfoUI : Bound<LevelPageRoleInfoUI, LevelPageRoleInfoUIView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void UpdateUI();

 private:
  void UpdateHead();
  void UpdateExp(uint32_t = 0, uint32_t = 0);
  void UpdateFight(uint64_t = 0, uint64_t = 0);
  void RefreshHeadPoint() { m_isHeadMarked = true; }
  void OnClickHead();

  Handle<PlayerHeadItem> m_head;
  bool m_isHeadMarked = false;  // events mark it: the dot is asked once a frame
  bool m_isRedViewedOnce = false;
};
