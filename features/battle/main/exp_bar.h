// The player's level in the battle: what he learns fills a bar, and a new level flashes.
#pragma once

#include "features/battle/main/battle_main_ui.h"
#include "ui/effect/replay.h"
#include "ui/window/ui_window_widget.h"

struct BattleExpWidget : Bound<BattleExpWidget, BattleExpWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void OnGameplayStart();
  void RefreshExp();
  void RefreshBuildCnt();  // skill offers that wait
  void BeginFlash();
  void Stop();
  void ShowFill(float fill);

  float m_fill = 0, m_target = 0, m_speed = 0;  // parts of the bar; the speed is what is added in a second
  int32_t m_level = 0;
  bool m_isMoving = false, m_isLevelUp = false;
  float m_flashLeft = 0;  // seconds; above 0 while it flashes
  float m_flashSeconds = 0;
  Handle<UIEffectGo> m_boomUp, m_boomDown, m_reset, m_head;
};
