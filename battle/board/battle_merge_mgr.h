// Stand-in: the merge board, where items wait, merge and are placed.
#pragma once

#include <deque>

#include "battle/board/battle_item_data.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;
class PlantEntity;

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
  BattleItemData& CreateItemToAwating(int32_t itemId, int32_t mergeLv, uint32_t /*uid*/) {
    return m_awaiting.emplace_back(BattleItemData{itemId, mergeLv, 0, 0, {}});
  }
  bool CheckCanMoveToTarget(const PlantEntity&, int32_t /*gridIdx*/) const { return false; }
  void UnlockADItem(uint32_t /*itemUid*/) {}
  void RotateGrid(uint32_t /*itemUid*/) {}

 private:
  std::deque<BattleItemData> m_awaiting;
};

}  // namespace BattleCore
