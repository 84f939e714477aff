// Widgets that several modes and panels of a battle show.
#pragma once

#include "features/battle/hud/battle_hud_ui.h"
#include "ui/window/ui_window_widget.h"

// An announcement in the middle, for some seconds of real time. Each banner is a layout of its own:
//
//   m_warning = CreateWidgetByResPath<BattleBanner>("UI/BattleWarnWidget", m_tfWarning);
//   m_warning->Tell(G::R(21180004), 3);
struct BattleBanner : Bound<BattleBanner, BattleBannerView, UIWindowWidget> {
  void Tell(std::string text, float seconds);
  void SetSpeed(float speed);  // of the banner's motion

 private:
  void Hide();
};

// How far an actor reaches: a circle on the field, as wide as its value.
struct AttackRangeWidget : Bound<AttackRangeWidget, AttackRangeWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { m_go->SetActive(false); }
  void SetAttackRangeVal(uint32_t value) { m_attackRangeVal = value; }
  void IsShowAttackRange(bool isShown);

 private:
  void Hide() { IsShowAttackRange(false); }
  uint32_t m_attackRangeVal = 1;
};

// A text of the wave with a time beside it.
struct BattleTimeWaveWidget : Bound<BattleTimeWaveWidget, BattleTimeWaveWidgetView, UIWindowWidget> {
  void SetWaveText(std::string_view text) { m_textWave->SetText(text); }
  void SetTimeText(std::string_view text) { m_textTime->SetText(text); }
  void SetActiveGoTime(bool isOn) { m_goTime->SetActive(isOn); }
};

// A clock that runs out.
struct BattleLimitTimeClock : Bound<BattleLimitTimeClock, BattleLimitTimeClockView, UIWindowWidget> {
  void SetClockTimeText(std::string_view text) { m_textClockTime->SetText(text); }
  void SetClockSlider(float left) { m_imgClockSlider->FillAmount = left; }
  void SetTimeAnimState(bool isOn);  // the time beats
  bool TimeTextAnimState = false;
};

// Part of a damage, as a bar and a number.
struct BattlePauseDamageWidget : Bound<BattlePauseDamageWidget, BattlePauseDamageWidgetView, UIWindowWidget> {
  void BindMemberProperty() override { m_maxWidth = m_imgProcess->GetNode()->GetRect()->SizeDelta.x; }
  void Refresh(bool isBoss, int64_t partDamage, int64_t totalDamage);

 private:
  float m_maxWidth = 0;
};
