// The cells of a player's board: which are unlocked, which plants stand on them, and their states.
#pragma once

#include <memory>
#include <span>

#include "battle/board/battle_map_grid_data.h"
#include "battle/board/map_grid_entity.h"
#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattleItemData;

class BattleMapGridMgr {
 public:
  explicit BattleMapGridMgr(BattlePlayer& ownerPlayer) : m_ownerPlayer(ownerPlayer) {}
  // Called when play starts, before the merge board's Init.
  void Init();
  void Destroy();
  // The unlocked cells with their states, for the next stage.
  List<MapGridData> SnapMapGrids() const;

  // Null when there is no such cell.
  BattleMapGridData* GetGridDataByGridIdx(int32_t gridIdx);
  const OrderedList<BattleMapGridData>& GetMapGridDatas() const { return m_mapGridDatas; }
  bool GridIsUnlock(int32_t gridIdx);
  bool GridIsEmpty(int32_t gridIdx);
  int32_t GridCnt() const { return m_gridCnt; }
  int32_t UnlockNum() const { return m_unlockNum; }
  int32_t LockNum() const { return m_gridCnt - m_unlockNum; }
  bool HasLockGrid() const { return LockNum() != 0; }
  OrderedList<BattleMapGridData*> GetAllLockGrid();
  OrderedList<BattleMapGridData*> GetAllUnlockGrid();  // with a state or without
  OrderedList<BattleMapGridData*> GetAllUnLockGrid();  // the capital L leaves out cells that have a state

  // Use a piece of the awaiting area. False when the player has no such piece. The shape needn't fit: cells that
  // are unlocked already, or that aren't on the board, are left out.
  bool UnLockGrid(uint32_t itemUid, int32_t gridIdx);
  bool UnLockGrid(uint32_t itemUid, std::span<const int8_t> cells);
  // Unlocks cells by a piece that comes from a perk.
  void UnLockGridByItem(int32_t itemID, int32_t gridIdx);
  bool GenUnlockGrid(int32_t gridIdx);

  // Gives a cell a state in place of its old one. Null when the cell has this state already.
  MapGridEntity* CreateMapGridEntity(int32_t gridIdx, MapGridState state, int32_t param, bool newGrid);
  void FreezeGrid(int32_t gridIdx, int32_t frozenLevel) {
    CreateMapGridEntity(gridIdx, MapGridState::Frozen, frozenLevel, false);
  }
  bool MapHasNegativeState() const { return m_negativeStateNum != 0; }
  // Takes off one layer of a harmful state.
  bool RemoveAllMapGridStateByIdx(int32_t gridIdx);
  bool RemoveMapGridStateByIdx(int32_t gridIdx, MapGridState state);
  // Also true for a cell that doesn't exist.
  bool CheckHasGridState(int32_t gridIdx, MapGridState state);
  // Whether the plant gets this state from any cell.
  bool CheckGridStateActivateByAtcor(MapGridState state, const PlantEntity& plant) const;
  // Called when a merge stage begins: tells the states of all cells, in the order of the cells.
  void StartMergeBeforeTriggerGridState();

  void ClearLinkPlantEntity(uint32_t actorID);

 private:
  void InitUnlocked();
  void InitGrid();
  bool UseGridPiece(uint32_t itemUid, std::span<const int32_t> cells);
  void Unlock(std::span<const int32_t> cells);
  BattleItemData* FindGridPiece(uint32_t itemUid) const;

  BattlePlayer& m_ownerPlayer;
  OrderedList<BattleMapGridData> m_mapGridDatas;  // never grows after Init
  std::vector<std::unique_ptr<MapGridEntity>> m_entities;
  int32_t m_gridCnt = 0;
  int32_t m_unlockNum = 0;
  uint32_t m_negativeStateNum = 0;
};

}  // namespace BattleCore
