/*
 * Counts the waves of a group in m_ref and acts when the last one leaves. A stop group just
 * reports its success. A verify group also races against a limit: a win makes the level jump and
 * keeps the group going for a delay, while a failed group lasts until its waves are gone.
 */
#include "battle/level/wave_trigger_func.h"

#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/num/ts_math.h"

namespace BattleCore {

BattleLevelLogic& WaveTriggerFunc::Logic() const { return m_mgr.OwnLogic(); }
BattleContext& WaveTriggerFunc::Context() const { return Logic().Context(); }

void StopWaveTriggerTimerFunc::AddWave(int32_t endEventType) {
  // The first wave's value holds for the whole group, and those of later waves are ignored.
  if (!std::exchange(m_isInit, true)) m_endEventType = endEventType;
  ++m_ref;
}

void StopWaveTriggerTimerFunc::RemoveWave() {
  // A group can fill again after it was empty. The flag keeps a second fall to 0 from reporting
  // success again.
  if (--m_ref != 0 || std::exchange(m_isReachZeroRef, true)) return;
  if (m_endEventType == 1) Logic().SendVisualEvent(EntityVisualEvent::LEVEL_WAVE_CHALLENGE_SUCC, Queueing::Merge);
}

void VerifyWaveTriggerTimerFunc::Start(int32_t toVisualWave, int32_t limitTime, int32_t delayTime) {
  m_toVisualWave = toVisualWave;
  m_limitTime = limitTime;
  m_delayTime = delayTime;
  m_startTime = m_endTime = Context().time;
  Logic().SendVisualRecord<LevelVerifyWaveStartParam>(EntityVisualEvent::LEVEL_VERIFY_WAVE_START,
                                                      [&](auto& record) {
                                                        record.LimitTime = limitTime;
                                                        record.ToVisualWave = toVisualWave;
                                                      });
}

void VerifyWaveTriggerTimerFunc::AddWave(int32_t toVisualWave, int32_t limitTime, int32_t delayTime) {
  if (!std::exchange(m_isInit, true)) Start(toVisualWave, limitTime, delayTime);
  // After a win waves are no longer counted. RemoveWave ignores them in the same way, so the count
  // stays balanced.
  if (!m_isWaitToVisual) ++m_ref;
}

void VerifyWaveTriggerTimerFunc::OnUpdate() {
  // The limit itself is still in time: with a start at 10 and a limit of 30, the group fails only
  // after 40.
  if (m_isFailed || m_isWaitToVisual || m_startTime + m_limitTime >= Context().time) return;
  m_isFailed = true;
  Logic().SendVisualEvent(EntityVisualEvent::LEVEL_VERIFY_WAVE_FAILED);
}

void VerifyWaveTriggerTimerFunc::RemoveWave() {
  if (m_isWaitToVisual || --m_ref != 0) return;
  // The limit is checked here too, so the result doesn't depend on whether OnUpdate has already
  // run in this frame.
  if (!m_isFailed && m_startTime + m_limitTime >= Context().time) Win();
  m_endTime = Context().time;
}

void VerifyWaveTriggerTimerFunc::Win() {
  // Set before the jump, so that waves added or removed during it leave the count alone.
  m_isWaitToVisual = true;
  m_mgr.JumpToVisualWave(m_toVisualWave);
  Logic().SendVisualEvent(EntityVisualEvent::LEVEL_VERIFY_WAVE_SUCCESS, m_toVisualWave);
}

bool VerifyWaveTriggerTimerFunc::End() const {
  // After a win at 40 with a delay of 5, the group ends once the time is past 45.
  return m_isWaitToVisual ? Context().time > m_endTime + m_delayTime : m_ref == 0;
}

bool VerifyWaveTriggerTimerFunc::TryGetLeftStopTime(FP& leftStopTime) const {
  if (m_isWaitToVisual) leftStopTime = TSMath::Max(m_endTime + m_delayTime - Context().time, 0);
  return m_isWaitToVisual;
}

LimitTimeInfo VerifyWaveTriggerTimerFunc::GetLimitTimeInfo() const {
  // With a limit of 30 and a start at 10, 15 seconds are left at 25.
  return {TSMath::Max(m_limitTime - Context().time + m_startTime, 0), m_limitTime};
}

}  // namespace BattleCore
