// One wave: it waits until its WaveFuncBase lets it start, then brings its monsters one after the other.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/level/wave_func.h"
#include "battle/num/flat_map.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

struct MonsterCfg;

// Brings the monsters of a wave, and knows when the wave is over.
class WaveRefresh {
 public:
  WaveRefresh(BattleLevelLogic& logic, BattlePlayer& ownPlayer, const LevelWaveConfig& row);
  ~WaveRefresh();

  void OnUpdate();
  bool Finish() const;

 private:
  BattleContext& Context() const;
  void SpawnNextMonster();
  void SpawnMonsterNormal(TSVector pos, ActorRef target);
  void OnActorCreate(ActorEntity& actor);
  void OnActorDie(ActorEntity& actor);

  BattleLevelLogic& m_ownLogic;
  BattlePlayer& m_ownPlayer;
  const LevelWaveConfig& m_curWaveBaseConfig;
  const MonsterPathConfig* m_pathConfig;  // null when the row names a missing one
  const MonsterCfg* m_monsterConfig;      // likewise
  int32_t m_monsterNumMax = 0;            // 0 when the path or the monster is missing
  FP m_startTime;
  FP m_refreshMonsterTime;  // time gathered for the next monster
  int32_t m_bornMonsterNum = 0;
  IdSet m_monster;  // alive, of all players' waves with this id
};

class LevelWave {
 public:
  LevelWave(LevelMonsterMgr& mgr, const LevelWaveConfig& row, BattlePlayer& ownPlayer);
  ~LevelWave();

  const LevelWaveConfig& CurWaveCfg() const { return m_curWaveConfig; }
  const BattlePlayer& OwnPlayer() const { return m_ownPlayer; }
  WaveFuncBase& WaveFunc() const { return *m_waveFunc; }
  FP TriggerTime() const { return m_triggerTime; }
  bool End() const { return m_end; }
  // The monsters are beaten; the wave ends with its next update. A hidden wave that was closed never is finished.
  bool IsFinish() const { return m_isFinish || (m_waveRefresh && m_waveRefresh->Finish()); }
  void OnUpdate();
  // Ends a hidden wave without its effects (WaveFuncBase::OnWaveEnd).
  void TryCloseHideWave();
  bool CheckWaveIsHideWave() const { return m_waveFunc->GetWaveFuncType() == WaveFuncType::HideWave; }

 private:
  void CreteWave();

  LevelMonsterMgr& m_monsterMgr;
  const LevelWaveConfig& m_curWaveConfig;
  BattlePlayer& m_ownPlayer;
  std::unique_ptr<WaveFuncBase> m_waveFunc;
  std::unique_ptr<WaveRefresh> m_waveRefresh;
  FP m_triggerTime;
  bool m_isTrigger = false;
  bool m_end = false;
  bool m_isFinish = false;
};

}  // namespace BattleCore
