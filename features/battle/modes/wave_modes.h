// Modes of waves: a replica with a limit of monsters, and hard battles of teams whose waves are checked.
#pragma once

#include "features/battle/hud/wave_clock_view.h"
#include "features/battle/modes/battle_modes_ui.h"

namespace BattleCore {
struct LevelVerifyWaveStartParam;
struct ReplicaVisualWaveChgParam;
}  // namespace BattleCore

struct BattleReplicaWidget : Bound<BattleReplicaWidget, BattleReplicaWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { OnGameplayStart(); }
  void OnUpdate() override;

 private:
  void OnGameplayStart();
  void OnStartSpawnMonster();
  void OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave);
  void OnMonsterNumChg();

  StartUpTip m_tip;
  WaveClockView m_clock;
  Handle<BattleTimeWaveWidget> m_timeWave;
};

struct BattleTeamHellWidget : Bound<BattleTeamHellWidget, BattleTeamHellWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { OnGameplayStart(); }
  void OnUpdate() override;

 private:
  void OnGameplayStart();
  void OnStartSpawnMonster() { m_tip.End(); }
  void OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave);
  void OnMonsterNumChg();
  void OnVerifyWaveFailed();
  void OnVerifyWaveStart(const BattleCore::LevelVerifyWaveStartParam* check);
  void OnVerifyWaveSuccess(int32_t wave);
  void ShowBattleChallengeSucc();

  StartUpTip m_tip;
  WaveClockView m_clock;
  Handle<BattleTimeWaveWidget> m_timeWave;
  Handle<BattleBanner> m_warning, m_passed, m_complete;
};
