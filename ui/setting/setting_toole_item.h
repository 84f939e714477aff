// A row of the settings that is on or off. It shows what is stored, and stores what is tapped at once.
#pragma once

#include "ui/setting/setting_ui.h"
#include "ui/window/ui_event_item.h"

enum class SettingTooleType : int32_t {
  TEAM_INVITE = 0,  // the server keeps it
  CLOSE_BATTLE_DAMAGETIPS = 2,
  CLOSE_BATTLE_PLANT_CP_LV_TAG = 3,
  SKIP_SKILL_BOX_UI = 4,
  GOLD_NOT_ENOUGH_CHG_TIME = 5,
};

struct SettingTooleItem : Bound<SettingTooleItem, SettingTooleItemView, UIEventItem<SettingTooleItem>> {
  void SetType(SettingTooleType type);
  void OnToggleBtnChange(bool isOn);
  Event<SettingTooleType> OnStored;
  // Asked in place of storing, for what the server keeps.
  Delegate<void(bool isOn)> AskServer;

 private:
  SettingTooleType m_type{};
};
