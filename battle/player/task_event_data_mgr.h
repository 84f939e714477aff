// Counts what reward tasks ask for, over all stages of a chapter.
#pragma once

#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class TaskEventDataMgr {
 public:
  explicit TaskEventDataMgr(BattlePlayer& owner);

  void RecordWish() { ++m_counts.WishCnt; }
  // Counts one more, which may fulfil a task.
  void RecordMergeHybridPlant();
  void RecordRefreshPlant();
  // Counts a merged item, once at each level.
  void RecordMergeId(int32_t itemId, int32_t mergeLv);

  uint32_t MergeHybridPlantCnt() const { return m_counts.HybridPlantCnt; }
  uint32_t RefreshPlantCnt() const { return m_counts.RefreshPlantCnt; }
  // The counts, for the next stage.
  const BattleTaskEventData& Snap() const { return m_counts; }

 private:
  BattlePlayer& m_owner;
  BattleTaskEventData m_counts;  // with the merges of this stage
};

}  // namespace BattleCore
