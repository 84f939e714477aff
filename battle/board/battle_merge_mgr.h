// Stand-in: the merge board, where items wait, merge and are placed.
#pragma once

#include <cstdint>
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleMergeMgr {
 public:
  explicit BattleMergeMgr(BattlePlayer&) {}
  List<BattleAwaitingItemData> SnapAwaitingItems() const { return {}; }
  void Init() {}
  void OnMergeStageEnter() {}
  void InitItemInAwaiting() {}
  void GenNextItemGrop(bool /*isFree*/, bool /*isAd*/) {}
  void MoveItemPlant(uint32_t /*itemUid*/, uint32_t /*plantActorId*/, int32_t /*targetGridIdx*/) {}
  void MergeItemPlant(uint32_t /*uid*/, uint32_t /*targetUid*/, uint32_t /*mergeType*/) {}
  void RemoveItemPlant(uint32_t /*itemUid*/, uint32_t /*plantActorId*/, int32_t /*targetGridIdx*/) {}
  void UnlockADItem(uint32_t /*itemUid*/) {}
  void RotateGrid(uint32_t /*itemUid*/) {}
};

}  // namespace BattleCore
