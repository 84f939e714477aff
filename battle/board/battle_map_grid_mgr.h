// The cells of a player's board: which are unlocked, which plant stands on them, and the states they carry.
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
  // When play starts, before the merge board.
  void Init();
  void Destroy();
  // The unlocked cells, for the next stage.
  List<MapGridData> SnapMapGrids() const;

  // By cell index. Null when there is no such cell.
  BattleMapGridData* GetGridDataByGridIdx(int32_t gridIdx);
  const OrderedList<BattleMapGridData>& GetMapGridDatas() const { return m_mapGridDatas; }
  bool GridIsUnlock(int32_t gridIdx);
  bool GridIsEmpty(int32_t gridIdx);
  int32_t GridCnt() const { return m_gridCnt; }
  int32_t UnlockNum() const { return m_unlockNum; }
  int32_t LockNum() const { return m_gridCnt - m_unlockNum; }
  bool HasLockGrid() const { return LockNum() != 0; }
  OrderedList<BattleMapGridData*> GetAllLockGrid();
  OrderedList<BattleMapGridData*> GetAllUnlockGrid();
  OrderedList<BattleMapGridData*> GetAllUnLockGrid();  // only those without a state

  // What the player uses from the awaiting area. False when he has no such piece. The shape isn't asked to fit:
  // cells that are unlocked already, or not on the board, are left out.
  bool UnLockGrid(uint32_t itemUid, int32_t gridIdx);
  bool UnLockGrid(uint32_t itemUid, std::span<const int8_t> cells);
  // A perk gives the piece.
  void UnLockGridByItem(int32_t itemID, int32_t gridIdx);
  bool GenUnlockGrid(int32_t gridIdx);

  // States. A new one takes the place of another; null when the cell has it already.
  MapGridEntity* CreateMapGridEntity(int32_t gridIdx, MapGridState state, int32_t param, bool newGrid);
  void FreezeGrid(int32_t gridIdx, int32_t frozenLevel) {
    CreateMapGridEntity(gridIdx, MapGridState::Frozen, frozenLevel, false);
  }
  bool MapHasNegativeState() const { return m_negativeStateNum != 0; }
  // One step of removal for a harmful state.
  bool RemoveAllMapGridStateByIdx(int32_t gridIdx);
  bool RemoveMapGridStateByIdx(int32_t gridIdx, MapGridState state);
  // Also true for a cell that isn't there.
  bool CheckHasGridState(int32_t gridIdx, MapGridState state);
  // Whether the plant gets this state from some cell.
  bool CheckGridStateActivateByAtcor(MapGridState state, const PlantEntity& plant) const;
  // When a merge stage begins, in the order of the cells.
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
