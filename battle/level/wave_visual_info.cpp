/*
 * Follows the numbered waves that players see, and judges those with a time limit. WaveTrigger is
 * the way in: it notes the wave's limit, then announces its visual wave if that is new. Announced
 * waves lose their rows, so the sorted list holds only what is still to come. OnUpdate checks the
 * noted limits and may finish the battle when m_ctrlFinish is set. The two time getters read the
 * same state.
 */
#include "battle/level/wave_visual_info.h"

#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/level/level_wave.h"
#include "battle/num/collections_util.h"
#include "battle/num/ts_math.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

// Orders by visual wave, then by trigger time. WaveID settles equal times, so that the order
// doesn't depend on the input.
int32_t SortLevelWaveConfigList(const LevelWaveConfig* a, const LevelWaveConfig* b) {
  if (a->VisualWaveID != b->VisualWaveID) return a->VisualWaveID - b->VisualWaveID;
  const int32_t byTime = a->TriggerTime.CompareTo(b->TriggerTime);
  return byTime != 0 ? byTime : a->WaveID - b->WaveID;
}

}  // namespace

// Rows for the second and later players only repeat those of the first player.
WaveVisualInfo::WaveVisualInfo(BattleLevelLogic& logic, const LevelMonsterMgr& monsterMgr, bool ctrlFinish)
    : m_logic(logic), m_monsterMgr(monsterMgr), m_ctrlFinish(ctrlFinish) {
  for (const LevelWaveConfig* row : monsterMgr.GetLeftLevelWaveConfigList()) {
    if (row->BelongIdx < 2) m_levelWaveConfigList.Add(row);
  }
  CollectionsUtil::Sort(m_levelWaveConfigList, SortLevelWaveConfigList);
  // The list is sorted by visual wave, so the last row leaves the highest number here.
  for (const LevelWaveConfig* row : m_levelWaveConfigList) m_maxVisualID = row->VisualWaveID;
}

const LevelWaveConfig* WaveVisualInfo::GetFirstVisualWaveCfg(uint32_t triggerVisualID) const {
  for (const LevelWaveConfig* row : m_levelWaveConfigList) {
    if (row->VisualWaveID == triggerVisualID) return row;  // the rows are sorted by time
  }
  // Also the answer for a wave that was already announced, since its rows are removed.
  return nullptr;
}

void WaveVisualInfo::TryTriggerVisualWaveChgEvent(uint32_t triggerVisualID) {
  // Several rows can share a visual wave, and only the first to trigger gets past this. After a
  // jump from 3 to 6, wave 6 is announced and 4 and 5 are not.
  if (triggerVisualID < m_nextTriggerVisualWaveID) return;
  // Must come before the removal below, because it reads the rows of this very wave.
  CheckWaveWarningCome(triggerVisualID);
  m_nextTriggerVisualWaveID = triggerVisualID + 1;
  // With no next wave the old time stays, and the countdown to it stops at 0.
  if (const auto* next = GetFirstVisualWaveCfg(m_nextTriggerVisualWaveID)) m_nextTriggerTime = next->TriggerTime;
  m_curVisualID = triggerVisualID;
  m_logic.OnVisualWaveTrigger(triggerVisualID);
  m_logic.SendVisualRecord<ReplicaVisualWaveChgParam>(
      EntityVisualEvent::LEVEL_VISUAL_WAVE_CHG,
      [&](auto& record) {
        record.CurVisualWaveID = m_curVisualID;
        record.MaxVisualWaveID = m_maxVisualID;
      },
      Queueing::Merge);
  // Going backwards, RemoveAt moves only rows that were already looked at.
  for (int32_t i = m_levelWaveConfigList.Count() - 1; i >= 0; --i) {
    if (m_levelWaveConfigList[i]->VisualWaveID < m_nextTriggerVisualWaveID) m_levelWaveConfigList.RemoveAt(i);
  }
}

void WaveVisualInfo::CheckWaveWarningCome(uint32_t curVisualWaveID) {
  if (m_logic.LogicType() == BattleLevelLogicType::ElementTowerType) return;
  for (const LevelWaveConfig* row : m_levelWaveConfigList) {
    if (row->VisualWaveID != curVisualWaveID || (row->WaveWarning != 1 && row->WaveWarning != 2)) continue;
    m_logic.SendVisualEvent(
        row->WaveWarning == 1 ? EntityVisualEvent::LEVEL_BOSS_COME : EntityVisualEvent::LEVEL_ELITE_MONSTER_COME,
        Queueing::Merge);
    // One warning per visual wave: the earliest row that has one decides between boss and elite.
    return;
  }
}

void WaveVisualInfo::WaveTrigger(const LevelWave& wave) {
  const LevelWaveConfig& row = wave.CurWaveCfg();
  // A limit below FP::EN1, such as 0, means that the wave has none.
  if (row.LimitFinishTime >= FP::EN1) {
    const bool isLast = !GetFirstVisualWaveCfg(row.VisualWaveID + 1);
    // The end is a moment of the battle: a limit of 60 noted at 100 ends at 160. Entries are added
    // in the order of triggering, so the newest is last, which OnUpdate relies on.
    m_limitTimeDataList.Add(
        {&row, &wave.OwnPlayer(), row.LimitFinishTime, row.LimitFinishTime + m_logic.Context().time, isLast});
  }
  TryTriggerVisualWaveChgEvent(row.VisualWaveID);
}

bool WaveVisualInfo::HasLimitOf(uint32_t visualWaveID) const {
  for (const LimitTimeWaveData& each : m_limitTimeDataList) {
    if (each.row->VisualWaveID == visualWaveID) return true;
  }
  return false;
}

// The newest wave that ran out of time or was beaten decides. One that ran out stays, and hides the older ones.
void WaveVisualInfo::OnUpdate() {
  for (int32_t i = m_limitTimeDataList.Count() - 1; i >= 0; --i) {
    // A copy, because the entry is still needed after RemoveAt.
    const LimitTimeWaveData data = m_limitTimeDataList[i];
    if (data.EndTime <= m_logic.Context().time) {
      if (!m_ctrlFinish) return;
      m_logic.Context().playerMgr->SetAllPlayerFailFlag(true);
      return m_logic.BattleFinish(false);
    }
    if (!m_monsterMgr.IsWaveFinish(*data.row, *data.player)) continue;
    m_limitTimeDataList.RemoveAt(i);
    // Beating a wave that isn't the last decides nothing, so the older ones are still checked in
    // this frame.
    if (!data.IsWinAtFinish) continue;
    // The final visual wave can have several limits. With two, beating the first leaves the other
    // in the list, and the battle is won only when that one is beaten too.
    if (m_ctrlFinish && !HasLimitOf(data.row->VisualWaveID)) m_logic.BattleFinish(true);
    return;
  }
}

LimitTimeInfo WaveVisualInfo::GetLeftLimitFightTime() const {
  const LimitTimeWaveData* first = nullptr;
  for (const LimitTimeWaveData& each : m_limitTimeDataList) {
    // The limit that ends soonest is shown, whichever wave was first.
    if (!first || each.EndTime < first->EndTime) first = &each;
  }
  if (!first) return {};
  return {TSMath::Max(first->EndTime - m_logic.Context().time, 0), first->TotalTime};
}

FP WaveVisualInfo::GetLeftNextVisualWaveTriggerTime() const {
  FP left;
  // While a group holds the clock, its remaining time is the answer. Otherwise it is the distance
  // on the trigger clock: a next wave at 40 with the timer at 33 gives 7.
  if (m_monsterMgr.TryGetLeftStopTime(left)) return left;
  return TSMath::Max(m_nextTriggerTime - m_monsterMgr.TriggerTimer(), 0);
}

}  // namespace BattleCore
