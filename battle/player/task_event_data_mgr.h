// Stand-in: counts what tasks ask for.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class TaskEventDataMgr {
 public:
  explicit TaskEventDataMgr(BattlePlayer&) {}
  BattleTaskEventData Snap() const { return {}; }
  // A count below 0 is one more.
  void RecordRefreshPlantCnt(int32_t /*cnt*/) {}
  void RecordMergeHybridPlantCnt(int32_t /*cnt*/) {}
  void RecordMergeId(int32_t /*itemId*/, int32_t /*mergeLv*/) {}
};

}  // namespace BattleCore
