// The settings that matter in a battle: sound, and what is shown of it.
#pragma once

#include "features/battle/pause/battle_pause_ui.h"
#include "ui/setting/setting_toole_item.h"
#include "ui/window/ui_window.h"

struct BattleSettingUI : Bound<BattleSettingUI, BattleSettingUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;

 private:
  std::vector<Handle<SettingTooleItem>> m_toolsItemList;
};
