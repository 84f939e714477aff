// Ordinary chapter levels: won a little after the last wave, lost as soon as nobody is alive or can be revived.
#pragma once

#include "battle/level/battle_level_logic.h"
#include "battle/level/battle_stage_logic.h"
#include "battle/level/level_monster_mgr.h"

namespace BattleCore {

class NormalLevelLogic : public BattleLevelLogic {
 public:
  explicit NormalLevelLogic(BattleContext& context);

  void ProcessBattleFin() override;
  void RelivePlayer(BattlePlayer& player, uint8_t reliveType) override;
  LevelMonsterMgr* GetCurLevelMonsterMgr() const override { return m_monsterMgr.get(); }
  BattleStageLogicCtrl* GetCurStageLogic() const override { return m_stageLogicCtrl.get(); }
  BattleGamePlayStage GetCurGamePlayStage() const override;
  bool IsFightStage() const override { return GetCurGamePlayStage() == BattleGamePlayStage::RealTimeStage; }
  void OnStartSpawn() override { m_monsterMgr->StartSpawn(); }
  bool IsFinishHideWave() const override { return m_monsterMgr->CheckFinishHideWave(); }
  int32_t GetLivingMonsterNum() const override { return m_monsterMgr->GetLivingMonsterNum(); }

 protected:
  bool OnStart() override;
  void OnGameplayStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  bool IsAnyPlayerLeft() const;
  bool IsWaitingForBoard();

  std::unique_ptr<LevelMonsterMgr> m_monsterMgr;
  std::unique_ptr<BattleStageLogicCtrl> m_stageLogicCtrl;
  FP m_battleFinishWinDelayTime;  // when the win is declared; 0 while none is due
  bool m_onStartBeforeBattleWin = true;
  FP m_maxOperationWaitTimeAfterWave;  // how long players may hold an item after the last wave; 0 before that
};

}  // namespace BattleCore
