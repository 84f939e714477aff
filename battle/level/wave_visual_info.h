// The waves as players count them: several rows of the wave table may be one visual wave. Tells when the next one
// begins, warns of bosses, and watches the waves that must be beaten in time. Modes that count like this own one
// and pass on what begins:
//   void OnWaveTrigger(LevelWave& wave) override { m_waveVisualInfo->WaveTrigger(wave); }
#pragma once

#include "battle/level/wave_func.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class LevelWave;

class WaveVisualInfo {
 public:
  // With `ctrlFinish` the waves with a limit decide the battle: lost when one takes too long, won with the last.
  WaveVisualInfo(BattleLevelLogic& logic, const LevelMonsterMgr& monsterMgr, bool ctrlFinish);

  void WaveTrigger(const LevelWave& wave);
  // Each visual wave begins once. The mode begins the first one when its monsters start to come.
  void TryTriggerVisualWaveChgEvent(uint32_t triggerVisualID);
  // Called in each frame, before the monsters are updated.
  void OnUpdate();

  uint32_t CurVisualID() const { return m_curVisualID; }  // 0 before the first one
  uint32_t GetCurVisualWave() const { return m_nextTriggerVisualWaveID < 2 ? 1 : m_nextTriggerVisualWaveID - 1; }
  uint32_t GetMaxVisualValue() const { return m_maxVisualID; }
  FP GetLeftNextVisualWaveTriggerTime() const;
  bool IsLimitTimeWaveType() const { return !m_limitTimeDataList.Empty(); }
  // The time of the limit that runs out first; zeros when no wave has a limit.
  LimitTimeInfo GetLeftLimitFightTime() const;

 private:
  // A wave with a time limit. A row makes one wave for each player, so row and player together name the wave.
  struct LimitTimeWaveData {
    const LevelWaveConfig* row;
    const BattlePlayer* player;
    FP TotalTime;
    FP EndTime;
    bool IsWinAtFinish;
  };

  const LevelWaveConfig* GetFirstVisualWaveCfg(uint32_t triggerVisualID) const;
  void CheckWaveWarningCome(uint32_t curVisualWaveID);
  bool HasLimitOf(uint32_t visualWaveID) const;

  BattleLevelLogic& m_logic;
  const LevelMonsterMgr& m_monsterMgr;
  bool m_ctrlFinish;
  OrderedList<LimitTimeWaveData> m_limitTimeDataList;         // in the order in which the waves began
  OrderedList<const LevelWaveConfig*> m_levelWaveConfigList;  // of visual waves that have not begun
  uint32_t m_nextTriggerVisualWaveID = 1;
  FP m_nextTriggerTime;
  uint32_t m_maxVisualID = 0;
  uint32_t m_curVisualID = 0;
};

}  // namespace BattleCore
