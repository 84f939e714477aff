/*
 * Runs a level of waves from its start to the decision. OnStart creates the monster manager, which
 * later steps use without a check, so it must come first. OnUpdate then tests each frame for a
 * defeat, moves the stage and the monsters on, and after the last wave sets a time at which the
 * win is declared. The rules given to the constructor switch parts off, and derived modes add
 * theirs through the virtual hooks.
 */
#include "battle/level/normal_level_logic.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

NormalLevelLogic::NormalLevelLogic(BattleContext& context, const WaveLevelRules& rules)
    : BattleLevelLogic(context, rules.type),
      m_rules(rules),
      m_stageLogicCtrl(std::make_unique<BattleStageLogicCtrl>(*this)) {}

bool NormalLevelLogic::IsTimeOver() const { return Context().time >= Context().battle->GlobalCfg().BattleMaxTime; }

bool NormalLevelLogic::OnStart() {
  m_monsterMgr = std::make_unique<LevelMonsterMgr>(*this, StartParam().m_levelID);
  // Without waves the manager exists but hears of no actors, and there are no visual waves.
  if (!m_rules.hasWaves) return true;
  ActorEntityMgr& actors = *Context().actorMgr;
  // The events hold a bare pointer, so the manager must not be replaced while they can still fire.
  actors.OnActorCreate.Add<&LevelMonsterMgr::OnActorCreate>(m_monsterMgr.get());
  actors.OnActorDieAction.Add<&LevelMonsterMgr::OnActorDie>(m_monsterMgr.get());
  actors.OnActorKillAction.Add<&LevelMonsterMgr::OnActorKill>(m_monsterMgr.get());
  if (m_rules.visualWaves != WaveLevelRules::VisualWaves::None) {
    const bool decides = m_rules.visualWaves == WaveLevelRules::VisualWaves::Decide;
    m_waveVisualInfo = std::make_unique<WaveVisualInfo>(*this, *m_monsterMgr, decides);
  }
  return true;
}

void NormalLevelLogic::OnGameplayStart() {
  for (BattlePlayer* player : Context().playerMgr->Players()) {
    AddInitStageCurrency(*player);
    player->OnGamePlayerStart();
  }
  OnPlayersReady();
  // Views hear of the start after each player is set up and the mode's hook has run, but before
  // the first stage begins.
  SendVisualEvent(EntityVisualEvent::LEVEL_GAMEPLAY_START, Queueing::Flush);
  m_stageLogicCtrl->ChangeStage(BattleGamePlayStage::InitStage, true);
  if (m_rules.warnsAtStart) m_monsterMgr->CheckWaveWarningCome();
}

void NormalLevelLogic::OnStartSpawn() {
  m_monsterMgr->StartSpawn();
  if (m_waveVisualInfo) m_waveVisualInfo->TryTriggerVisualWaveChgEvent(1);
}

// Losing comes before winning: when the last player and the last wave end together, the battle is lost.
void NormalLevelLogic::OnUpdate() {
  if (Context().IsBattleFinish) return;
  // Once a win is due, this branch only waits, so a player's death can no longer turn it into a
  // defeat. Waves that end at 60 with a delay of 2 give the win in the first frame at 62 or later.
  if (m_battleFinishWinDelayTime > FP::Zero) {
    if (Context().time >= m_battleFinishWinDelayTime) BattleFinish(true);
    return;
  }
  if (IsOverLimit()) return BattleFinish(false);
  if (m_waveVisualInfo) m_waveVisualInfo->OnUpdate();
  // Called again in each frame until the battle ends or somebody is back, so an override that
  // doesn't end the battle must bear repeated calls.
  if (!IsAnyPlayerLeft()) return OnNobodyLeft();
  if (!m_monsterMgr->CheckAllWaveEnd()) {
    UpdateStage();
    m_monsterMgr->OnUpdate();
    return OnWavesUpdated();
  }
  // The board is asked first because the question itself starts the time limit for dragging.
  if ((m_rules.waitsForBoard && IsWaitingForBoard()) || m_stageLogicCtrl->IsWaitFightStage()) return;
  // From the next frame on this time leads into the waiting branch above, so the hook below runs
  // once.
  m_battleFinishWinDelayTime = Context().time + Context().cfg->Param.GetFloatParam(FuncIdDef::FightEndDelayTime);
  OnAllWavesEnded();
}

bool NormalLevelLogic::IsAnyPlayerLeft() const {
  for (const BattlePlayer* player : Context().playerMgr->Players()) {
    // A dead player still counts while a revival is possible and its time hasn't run out. Without
    // players the answer is false.
    if (!player->IsDied() || (player->CanRelive() && !player->IsReviveTimeout())) return true;
  }
  return false;
}

// After the last wave a player may finish dragging an item, but not for ever.
bool NormalLevelLogic::IsWaitingForBoard() {
  if (!m_onStartBeforeBattleWin) return false;
  // The first call fixes the limit and later ones keep it: asked at 100 with 5 allowed, the wait
  // ends at 105 at the latest.
  if (m_maxOperationWaitTimeAfterWave == FP::Zero) {
    m_maxOperationWaitTimeAfterWave =
        Context().time + Context().cfg->Param.GetFloatParam(FuncIdDef::MaxOperationWaitTimeAfterWave);
  }
  if (Context().time < m_maxOperationWaitTimeAfterWave) {
    for (const BattlePlayer* player : Context().playerMgr->Players()) {
      if (player->Draging) return true;
    }
  }
  // The first frame in which nobody drags, or the end of the limit, closes the wait for good.
  // Dragging again doesn't reopen it.
  m_onStartBeforeBattleWin = false;
  return false;
}

// A `reliveType` of 0 declines the offer to be revived.
void NormalLevelLogic::RelivePlayer(BattlePlayer& player, uint8_t reliveType) {
  if (!player.IsDied()) return;
  if (reliveType == 0) {
    player.RejectRevive = true;
  } else if (player.ReliveNum < player.MaxReliveNum) {
    ++player.ReliveNum;
    Revive(player);
  }
}

// A revival clears all monsters and waves, which wins the level at once.
void NormalLevelLogic::Revive(BattlePlayer& player) {
  // Bullets and monsters go before the player comes back, so none of them meets the revived
  // player.
  Context().bulletMgr->ClearBullet();
  m_monsterMgr->DestroyAll();
  player.OnRelive();
  SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_CHANGE_HP, player.PlayerID, Queueing::Flush);
  BattleFinish(true);
}

void NormalLevelLogic::OnWaveTrigger(LevelWave& wave) {
  if (m_waveVisualInfo) m_waveVisualInfo->WaveTrigger(wave);
}

uint32_t NormalLevelLogic::GetMaxVisualValue() const {
  return m_waveVisualInfo ? m_waveVisualInfo->GetMaxVisualValue() : 0;
}

FP NormalLevelLogic::GetLeftNextVisualWaveTriggerTime() const {
  return m_waveVisualInfo ? m_waveVisualInfo->GetLeftNextVisualWaveTriggerTime() : FP::Zero;
}

bool NormalLevelLogic::IsLimitTimeWaveType() const {
  return m_waveVisualInfo && m_waveVisualInfo->IsLimitTimeWaveType();
}

void NormalLevelLogic::GetLeftLimitFightTime(FP& left, FP& total) const {
  const LimitTimeInfo limit = m_waveVisualInfo ? m_waveVisualInfo->GetLeftLimitFightTime() : LimitTimeInfo();
  left = limit.leftTime;
  total = limit.totalTime;
}

BattleGamePlayStage NormalLevelLogic::GetCurGamePlayStage() const {
  // The skill editor counts as fighting at all times, whatever the stage controller says.
  return Context().IsSkillEditor ? BattleGamePlayStage::RealTimeStage : m_stageLogicCtrl->CurStage();
}

void NormalLevelLogic::ProcessBattleFin() {
  SendVisualEvent(EntityVisualEvent::LEVEL_VISUAL_BATLLE_END);
  // The event above is sent without Queueing::Flush, so the queue is flushed here.
  FlushVisualEvent();
}

void NormalLevelLogic::OnDestroy() {
  // The manager is missing when the level is destroyed before OnStart.
  if (m_monsterMgr) m_monsterMgr->DestroyAll();
}

}  // namespace BattleCore
