// The waves of a level. Each row of the wave table becomes a wave for every player it belongs to once its time has
// come; the wave brings its monsters one by one. Also knows which monsters are alive, pays players for kills and
// tells when all waves are over.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/level/wave_trigger_func.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class LevelWave;

class LevelMonsterMgr {
 public:
  LevelMonsterMgr(BattleLevelLogic& logic, uint32_t levelID);
  ~LevelMonsterMgr();

  BattleLevelLogic& OwnLogic() const { return m_ownLogic; }
  void StartSpawn();
  void OnUpdate();
  // Ends every wave and kills all monsters, who drop nothing.
  void DestroyAll();

  // The level passes on what happens to actors.
  void OnActorCreate(ActorEntity& actor);
  void OnActorDie(ActorEntity& actor);
  void OnActorKill(ActorRef killer, ActorEntity& victim);

  bool CheckAllWaveEnd() const { return m_levelWaveConfigs.Empty() && m_isFnish; }
  bool CheckAllNormalWaveEnd() const;  // only hidden waves are left, or none
  int32_t GetCurWaveNum() const { return m_totalWaveNum - m_levelWaveConfigs.Count() + 1; }
  int32_t TotalWaveNum() const { return m_totalWaveNum; }
  FP TriggerTimer() const { return m_triggerTimer; }
  // Rows of the wave table whose waves have not begun.
  const OrderedList<const LevelWaveConfig*>& GetLeftLevelWaveConfigList() const { return m_levelWaveConfigs; }
  const OrderedList<ActorEntity*>& GetMonsters() const { return m_monsters; }
  int32_t GetLivingMonsterNum() const { return m_monsters.Count(); }
  bool IsWaitToCollectDrop() const { return m_waitToCollectDrop; }
  void WaitToCollectDrop(bool isWait) { m_waitToCollectDrop = isWait; }

  void CheckWaveWarningCome();
  void AddBufToAllMonster(int32_t buffId);

  // For bullets that start at the head of a monster path: the path with most monsters, or a random one.
  uint32_t GetMaxMonsterNumPathID() const;
  uint32_t GetRandomMonsterPathID();

  // Hidden waves: every player has to open the own one in time, then to beat it in time.
  bool CheckHideWaveCanOpen() const;
  bool CheckFinishHideWave() const;
  void SetHideWaveState(bool isOpen) { CountHideWave(m_curHideWaveOpenPlayerCnt, isOpen); }
  void PlayerFinishHideWave(bool isFinish) { CountHideWave(m_curHideWaveFinishPlyaerCnt, isFinish); }

  void JumpToVisualWave(int32_t toVisualID);
  // Whether this player has beaten the wave of that row. Still answers after the wave has left the list.
  bool IsWaveFinish(const LevelWaveConfig& row, const BattlePlayer& player) const;
  bool IsWaveFuncLimitType(uint32_t waveID) const;
  LimitTimeInfo GetWaveFuncLimitTimeInfo(uint32_t waveID) const;
  bool TryGetLeftStopTime(FP& leftStopTime) const;

  // The group of waves with that kind and number; the first form answers null when there is none.
  template <class T>
  T* GerWaveTriggerTimerFunc(int32_t group) const {
    for (const auto& func : m_triggerFuncList.Items()) {
      T* found = func->Group() == group ? dynamic_cast<T*>(func.get()) : nullptr;
      if (found) return found;
    }
    return nullptr;
  }
  template <class T>
  T& GerOrCreateWaveTriggerTimerFunc(int32_t group) {
    if (T* found = GerWaveTriggerTimerFunc<T>(group)) return *found;
    auto made = std::make_unique<T>(*this, group);
    T& func = *made;
    m_triggerFuncList.Add(std::move(made));
    return func;
  }

 private:
  bool UpdateTriggerFuncs();
  void CreateDueWaves();
  void CreateWave(const LevelWaveConfig& row);
  void UpdateWaves();
  void KillMonster(ActorEntity& monster);
  void CountHideWave(int32_t& count, bool inTime);
  void CountPath(const ActorEntity& monster, int32_t change);
  void InitPaths();

  BattleLevelLogic& m_ownLogic;
  BattleContext& m_context;
  OrderedList<ActorEntity*> m_monsters;
  OrderedList<const LevelWaveConfig*> m_levelWaveConfigs;
  OrderedList<std::unique_ptr<WaveTriggerFunc>> m_triggerFuncList;
  OrderedList<std::unique_ptr<LevelWave>> m_levelWaveList;
  OrderedList<std::pair<const LevelWaveConfig*, const BattlePlayer*>> m_finishedWaves;  // no longer listed
  bool m_startSpawn = false;
  FP m_triggerTimer;  // stands still while a group of waves holds it
  bool m_isFnish = false;
  bool m_waitToCollectDrop = false;
  int32_t m_totalWaveNum = 0;
  FlatMap<uint32_t, int32_t> m_pathGroupNumDic;
  OrderedList<uint32_t> m_pathSortList;
  uint32_t m_safePathID = 0;
  int32_t m_curHideWaveOpenPlayerCnt = 0;
  int32_t m_curHideWaveFinishPlyaerCnt = 0;
};

}  // namespace BattleCore
