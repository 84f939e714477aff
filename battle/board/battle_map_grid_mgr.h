// Stand-in: the cells of the board and their states.
#pragma once

#include <cstdint>
#include <span>
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleMapGridMgr {
 public:
  explicit BattleMapGridMgr(BattlePlayer&) {}
  List<MapGridData> SnapMapGrids() const { return {}; }
  void Init() {}
  void Destroy() {}
  void StartMergeBeforeTriggerGridState() {}
  void FreezeGrid(int32_t /*gridIdx*/, int32_t /*level*/) {}
  // Without a target cell, `unlockIndexList` says which ones.
  void UnLockGrid(uint32_t /*itemUid*/, int32_t /*targetGridIdx*/, std::span<const int8_t> /*unlockIndexList*/) {}
};

}  // namespace BattleCore
