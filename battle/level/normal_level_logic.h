// Ordinary chapter levels: won a little after the last wave, lost as soon as nobody is alive or can be revived.
// Other modes with waves derive from it and say what they do differently.
#pragma once

#include "battle/level/battle_level_logic.h"
#include "battle/level/battle_stage_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/level/wave_visual_info.h"

namespace BattleCore {

struct WaveLevelRules {
  BattleLevelLogicType type = BattleLevelLogicType::NormalLevelType;
  // Waves as players count them (WaveVisualInfo). With Decide, those with a time limit decide the battle.
  enum class VisualWaves { None, Shown, Decide } visualWaves = VisualWaves::None;
  bool canStartEarly = true;  // a player's command can end the preparation
  bool waitsForBoard = true;  // after the last wave, while players drag items
  bool warnsAtStart = true;   // when the first wave has a boss
  bool hasWaves = true;       // else monsters come and die without a meaning for the level
};

class NormalLevelLogic : public BattleLevelLogic {
 public:
  explicit NormalLevelLogic(BattleContext& context, const WaveLevelRules& rules = {});

  void ProcessBattleFin() override;
  void RelivePlayer(BattlePlayer& player, uint8_t reliveType) override;
  LevelMonsterMgr* GetCurLevelMonsterMgr() const override { return m_monsterMgr.get(); }
  BattleStageLogicCtrl* GetCurStageLogic() const override {
    return m_rules.canStartEarly ? m_stageLogicCtrl.get() : nullptr;
  }
  BattleGamePlayStage GetCurGamePlayStage() const override;
  bool IsFightStage() const override { return GetCurGamePlayStage() == BattleGamePlayStage::RealTimeStage; }
  bool IsTimeOver() const override;  // whether the longest allowed battle is over; doesn't end it
  void OnStartSpawn() override;
  void OnWaveTrigger(LevelWave& wave) override;
  bool IsFinishHideWave() const override { return m_monsterMgr->CheckFinishHideWave(); }
  int32_t GetLivingMonsterNum() const override { return m_monsterMgr->GetLivingMonsterNum(); }
  uint32_t GetCurVisualWave() const override { return m_waveVisualInfo ? m_waveVisualInfo->CurVisualID() : 0; }
  uint32_t GetMaxVisualValue() const override;
  FP GetLeftNextVisualWaveTriggerTime() const override;
  bool IsLimitTimeWaveType() const override;
  void GetLeftLimitFightTime(FP& left, FP& total) const override;

 protected:
  bool OnStart() override;
  void OnGameplayStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

  // Called when the players are created, before views hear of the battle.
  virtual void OnPlayersReady() {}
  // Asked in each frame of the fight. True when a limit of the mode is passed and the battle is lost.
  virtual bool IsOverLimit() { return false; }
  // Called in each frame while waves are left.
  virtual void OnWavesUpdated() {}
  virtual void OnAllWavesEnded() {}
  virtual void OnNobodyLeft() { BattleFinish(false); }
  virtual void Revive(BattlePlayer& player);
  void UpdateStage() { m_stageLogicCtrl->Update(); }

  std::unique_ptr<WaveVisualInfo> m_waveVisualInfo;  // null in modes without visual waves

 private:
  bool IsAnyPlayerLeft() const;
  bool IsWaitingForBoard();

  const WaveLevelRules m_rules;
  std::unique_ptr<LevelMonsterMgr> m_monsterMgr;
  std::unique_ptr<BattleStageLogicCtrl> m_stageLogicCtrl;
  FP m_battleFinishWinDelayTime;  // when the win is declared; 0 while none is due
  bool m_onStartBeforeBattleWin = true;
  FP m_maxOperationWaitTimeAfterWave;  // until when players may hold an item after the last wave; 0 before
};

}  // namespace BattleCore
