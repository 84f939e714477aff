#include "battle/player/task_event_data_mgr.h"

#include "battle/player/battle_player.h"
#include "battle/player/battle_reward_task_mgr.h"

namespace BattleCore {

TaskEventDataMgr::TaskEventDataMgr(BattlePlayer& owner) : m_owner(owner) {
  const BattleTaskEventData& start = owner.CreateParam().m_taskEventData;
  m_counts.WishCnt = start.WishCnt;
  m_counts.FourPlantCnt = start.FourPlantCnt;
  m_counts.HybridPlantCnt = start.HybridPlantCnt;
  m_counts.RefreshPlantCnt = start.RefreshPlantCnt;
}

void TaskEventDataMgr::RecordMergeHybridPlant() {
  ++m_counts.HybridPlantCnt;
  m_owner.m_rewardTaskMgr->OnMergeHybridPlant();
}

void TaskEventDataMgr::RecordRefreshPlant() {
  ++m_counts.RefreshPlantCnt;
  m_owner.m_rewardTaskMgr->OnRefreshPlantCnt();
}

void TaskEventDataMgr::RecordMergeId(int32_t itemId, int32_t mergeLv) {
  constexpr int32_t kHighLevel = 4;
  for (const MergeRecordData& each : m_counts.MergeRecordDatas) {
    if (each.ItemId == itemId && each.ItemLv == mergeLv) return;
  }
  MergeRecordData& made = m_counts.MergeRecordDatas.emplace_back();
  made.ItemId = itemId;
  made.ItemLv = mergeLv;
  if (mergeLv == kHighLevel) ++m_counts.FourPlantCnt;
}

}  // namespace BattleCore
