// Where a stage stands in time: its waves with a clock, and its name when it begins.
#pragma once

#include "features/battle_hud/hud_widgets.h"
#include "features/battle_hud/wave_clock.h"
#include "features/battle_main/battle_main_ui.h"

namespace BattleCore {
struct ReplicaVisualWaveChgParam;
}

struct BattleWaveCountDownWidget
    : Bound<BattleWaveCountDownWidget, BattleWaveCountDownWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { OnGameplayStart(); }
  void OnUpdate() override;

 private:
  void OnGameplayStart();
  void OnStartSpawnMonster();
  void OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave);
  void ShowClock();

  WaveClock m_clock;
  Handle<BattleTimeWaveWidget> m_timeWave;
  Handle<BattleLimitTimeClock> m_limitClock;
};

struct BattleWaveTipWidget : Bound<BattleWaveTipWidget, BattleWaveTipWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { StartCor(); }
  void StartCor();

 private:
  static Routine Tell(BattleWaveTipWidget* self);
  GameCoroutine m_cor;
};
