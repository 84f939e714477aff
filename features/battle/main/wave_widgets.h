// Where a stage stands in time: its waves with a clock, and its name when it begins.
#pragma once

#include "features/battle/hud/wave_clock_view.h"
#include "features/battle/main/battle_main_ui.h"

namespace BattleCore {
struct ReplicaVisualWaveChgParam;
}

struct BattleWaveCountDownWidget
    : Bound<BattleWaveCountDownWidget, BattleWaveCountDownWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { OnGameplayStart(); }
  void OnUpdate() override { m_clock.Update(); }

 private:
  void OnGameplayStart();
  void OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave);

  WaveClockView m_clock;
  Handle<BattleTimeWaveWidget> m_timeWave;
};

struct BattleWaveTipWidget : Bound<BattleWaveTipWidget, BattleWaveTipWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { TellStage(); }

 private:
  void TellStage();
  float ShowName();
  void HideName();
  float ShowTips();
  void HideTips();
};
