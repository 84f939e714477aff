// What the waves of one group share while any of them is alive. Groups hold the level's clock: no new waves come.
#pragma once

#include "battle/level/wave_func.h"

namespace BattleCore {

class WaveTriggerFunc {
 public:
  WaveTriggerFunc(LevelMonsterMgr& mgr, int32_t group) : m_mgr(mgr), m_group(group) {}
  virtual ~WaveTriggerFunc() = default;

  int32_t Group() const { return m_group; }
  virtual void OnUpdate() {}
  virtual bool End() const = 0;
  virtual bool IsWaitTimeEnd() const { return false; }
  // The time for which the group still holds the clock; false when nobody can know it yet.
  virtual bool TryGetLeftStopTime(FP&) const { return false; }

 protected:
  BattleLevelLogic& Logic() const;
  BattleContext& Context() const;

  LevelMonsterMgr& m_mgr;
  int32_t m_group;
  int32_t m_ref = 0;  // waves of the group that are not over
};

// Tells the players when the group is beaten for the first time.
class StopWaveTriggerTimerFunc : public WaveTriggerFunc {
 public:
  using WaveTriggerFunc::WaveTriggerFunc;

  void AddWave(int32_t endEventType);
  void RemoveWave();
  bool End() const override { return m_ref == 0; }

 private:
  int32_t m_endEventType = 0;
  bool m_isInit = false;
  bool m_isReachZeroRef = false;
};

// A race: when the group is beaten in time, the level jumps ahead to a later wave.
class VerifyWaveTriggerTimerFunc : public WaveTriggerFunc {
 public:
  using WaveTriggerFunc::WaveTriggerFunc;

  void AddWave(int32_t toVisualWave, int32_t limitTime, int32_t delayTime);
  void RemoveWave();
  void OnUpdate() override;
  bool End() const override;
  bool IsWaitTimeEnd() const override { return m_isWaitToVisual; }
  bool TryGetLeftStopTime(FP& leftStopTime) const override;
  LimitTimeInfo GetLimitTimeInfo() const;

 private:
  void Start(int32_t toVisualWave, int32_t limitTime, int32_t delayTime);
  void Win();

  int32_t m_toVisualWave = 0;
  int32_t m_limitTime = 0;  // seconds
  int32_t m_delayTime = 0;  // seconds for which the clock stays held after a win
  FP m_startTime, m_endTime;
  bool m_isInit = false;
  bool m_isFailed = false;
  bool m_isWaitToVisual = false;  // the group was beaten in time
};

}  // namespace BattleCore
