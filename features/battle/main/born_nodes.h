// Before the monsters come the player builds his defence: a clock counts the time down and lets him begin earlier,
// and arrows show from where they will come.
#pragma once

#include "features/battle/main/battle_main_ui.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct MonsterPathConfig;
}

struct BattleBornClock : Bound<BattleBornClock, BattleBornClockView, UIWindowWidget> {
  void BindMemberProperty() override { m_initColor = m_imgSlider->Tint; }
  void OnBattleLevelStart();
  void UpdateLeftTime(float total, float left);
  void OnStartSpawnMonster();
  void OnDestroy() override { StopSound(); }
  void OnClickStartBtn();

 private:
  void RefreshInfo(float rate, float seconds);
  void EndWarning();
  void StopSound();
  Color m_initColor;
  uint32_t m_audioID = 0;  // the sound of the last seconds; 0: none
  int32_t m_seconds = -1;
  bool m_isWarning = false;
};

struct BattleWaveArrow : Bound<BattleWaveArrow, BattleWaveArrowView, UIWindowWidget> {
  void Init(Ptr<const ResDef::MonsterPathConfig> path) { m_path = path; }
  void Refresh();
  void SetEffActive(bool isOn) { m_tfEff->SetActive(isOn); }

 private:
  Ptr<const ResDef::MonsterPathConfig> m_path;
  Handle<UIEffectGo> m_effArrow;
};

struct BattleBornNodeWidget : Bound<BattleBornNodeWidget, BattleBornNodeWidgetView, UIWindowWidget> {
  void BindMemberProperty() override { m_clock = CreateWidget<BattleBornClock>(m_itemClock, false); }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void OnGamePlayStart();
  void SetStartSpawnMonsterState();
  void ShowPaths(uint32_t levelId);
  void KeepClearOfClock(Node& arrow) const;

  Handle<BattleBornClock> m_clock;
  std::vector<Handle<BattleWaveArrow>> m_arrowList;
  float m_totalPrepareTime = 0, m_arrowDurTime = 0;
  bool m_hasStartSpawnMonster = true;  // nothing to show until a stage begins
};
