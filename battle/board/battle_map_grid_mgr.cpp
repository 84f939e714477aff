/*
 * Builds the cells of a player's board, opens them and keeps their states. Init creates every cell
 * first, since unlocking and states both find their cell by its index, then opens the saved or
 * default cells and adds the saved states. Later unlocking by pieces or perks runs through Unlock,
 * which keeps the count and tells the views once. Cells point to state entities that m_entities
 * owns, and SnapMapGrids writes both down in the form that Init reads.
 */
#include "battle/board/battle_map_grid_mgr.h"

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

void BattleMapGridData::SetLinkPlant(PlantEntity* plant) {
  // Set before the state is told, so that the state already finds the new plant, or none.
  LinkPlantEntity = plant;
  if (MapGridItem) MapGridItem->PlantPlaceTriggerGridState();
}

void BattleMapGridMgr::Init() {
  const BattleLevelLogic& logic = *m_ownerPlayer.Context().logic;
  if (!logic.GetCurChapterConfig()) {
    m_ownerPlayer.Context().Report(ReportLevel::Warning, "get chapterCfg fail.");
    // Leaves the board without cells; lookups then return null and nothing can be unlocked.
    return;
  }
  const MapInfo& map = logic.GetMapInfo();
  m_gridCnt = map.GetAllBattleZoneGridCnt();
  m_mapGridDatas.Clear();
  m_mapGridDatas.Reserve(m_gridCnt);
  for (int32_t i = 0; i < m_gridCnt; ++i) {
    const TSVector pos = map.GridIdxToWorldPos(i, m_ownerPlayer.FlipY);
    m_mapGridDatas.Add({i, {pos.x, 0, pos.z}});
  }
  InitUnlocked();
  InitGrid();
  // Sent once at the end, when cells, unlocking and states are all in place.
  m_ownerPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_MAP_GRID_CHG);
}

// The first stage of a chapter has its own cells, all later stages have those of the stage before.
void BattleMapGridMgr::InitUnlocked() {
  const BattleLevelLogic& logic = *m_ownerPlayer.Context().logic;
  const List<MapGridData>& saved = m_ownerPlayer.CreateParam().MapGridDataList;
  OrderedList<int32_t> cells;
  // Saved cells win over those of the chapter. A later stage without saved cells begins with all
  // of them locked.
  if (logic.CurIsFirstStage() && saved.empty()) {
    for (int32_t cell : m_ownerPlayer.Context().cfg->Level.GetChapterUnlockIdx(logic.GetCurChapterConfig())) {
      cells.Add(cell);
    }
  }
  for (const MapGridData& each : saved) {
    if (each.Unlock == 1) cells.Add(each.GridIdx);
  }
  for (int32_t cell : cells) {
    // A cell may be listed twice, and GenUnlockGrid would count it twice.
    if (!GridIsUnlock(cell)) GenUnlockGrid(cell);
  }
}

void BattleMapGridMgr::InitGrid() {
  for (const MapGridData& cell : m_ownerPlayer.CreateParam().MapGridDataList) {
    for (const GridStateData& state : cell.GridStateList) {
      CreateMapGridEntity(cell.GridIdx, static_cast<MapGridState>(state.GridState), state.GridParam, false);
    }
  }
}

void BattleMapGridMgr::Destroy() {
  // The objects stay in m_entities until the manager itself goes; only the cells that point to
  // them are cleared.
  for (const auto& entity : m_entities) entity->Destroy();
  m_mapGridDatas.Clear();
}

List<MapGridData> BattleMapGridMgr::SnapMapGrids() const {
  List<MapGridData> cells;
  for (const BattleMapGridData& each : m_mapGridDatas) {
    // A cell that is missing from the result is a locked one, because the next Init opens only
    // what it finds here.
    if (!each.IsUnlock) continue;
    MapGridData& cell = cells.emplace_back();
    cell.GridIdx = each.GridIdx;
    cell.Unlock = 1;
    if (!each.MapGridItem) continue;
    GridStateData& state = cell.GridStateList.emplace_back();
    state.GridState = static_cast<int32_t>(each.MapGridItem->GridState());
    state.GridParam = each.MapGridItem->Param();
  }
  return cells;
}

BattleMapGridData* BattleMapGridMgr::GetGridDataByGridIdx(int32_t gridIdx) {
  // The pointer stays good until the cells are cleared, as the list doesn't grow after Init.
  return gridIdx < 0 || gridIdx >= m_mapGridDatas.Count() ? nullptr : &m_mapGridDatas[gridIdx];
}

bool BattleMapGridMgr::GridIsUnlock(int32_t gridIdx) {
  const BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  return cell && cell->IsUnlock;
}

bool BattleMapGridMgr::GridIsEmpty(int32_t gridIdx) {
  const BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  // A dead plant may still be linked and doesn't block the cell. A locked cell can be empty too,
  // so callers that want to place something must also ask GridIsUnlock.
  return cell && (!cell->LinkPlantEntity || cell->LinkPlantEntity->IsDied());
}

OrderedList<BattleMapGridData*> BattleMapGridMgr::GetAllLockGrid() {
  OrderedList<BattleMapGridData*> cells;
  for (BattleMapGridData& each : m_mapGridDatas) {
    if (!each.IsUnlock) cells.Add(&each);
  }
  return cells;
}

OrderedList<BattleMapGridData*> BattleMapGridMgr::GetAllUnlockGrid() {
  OrderedList<BattleMapGridData*> cells;
  for (BattleMapGridData& each : m_mapGridDatas) {
    if (each.IsUnlock) cells.Add(&each);
  }
  return cells;
}

OrderedList<BattleMapGridData*> BattleMapGridMgr::GetAllUnLockGrid() {
  OrderedList<BattleMapGridData*> cells;
  for (BattleMapGridData& each : m_mapGridDatas) {
    if (each.IsUnlock && !each.MapGridItem) cells.Add(&each);
  }
  return cells;
}

BattleItemData* BattleMapGridMgr::FindGridPiece(uint32_t itemUid) const {
  BattleItemData* item = m_ownerPlayer.m_mergeMgr->GetItemDataByUid(itemUid);
  // The uid may belong to a plant that waits in the same list; it is refused here.
  return item && item->ItemType == BattleItemType::BATTLE_ITEM_TYPE_ADDGRID ? item : nullptr;
}

bool BattleMapGridMgr::UnLockGrid(uint32_t itemUid, int32_t gridIdx) {
  BattleItemData* item = FindGridPiece(itemUid);
  if (!item || !GetGridDataByGridIdx(gridIdx)) return false;
  OrderedList<int32_t> cells;
  // Uses the item's own shape, so a piece that was rotated before opens the rotated cells: 15 and
  // 20 instead of 15 and 16.
  m_ownerPlayer.m_mergeMgr->GetItemOccupyGrid(gridIdx, item->GraphData(), cells);
  return UseGridPiece(itemUid, cells.Items());
}

bool BattleMapGridMgr::UnLockGrid(uint32_t itemUid, std::span<const int8_t> cells) {
  // The caller names the cells, so shape and rotation play no part. They are widened because the
  // shared path takes 32-bit indices.
  const std::vector<int32_t> wide(cells.begin(), cells.end());
  return FindGridPiece(itemUid) && UseGridPiece(itemUid, wide);
}

bool BattleMapGridMgr::UseGridPiece(uint32_t itemUid, std::span<const int32_t> cells) {
  Unlock(cells);
  m_ownerPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_PUT_MAP_GRID);
  // Comes last, since it may free the item. The piece is used up even if none of its cells was
  // still locked.
  m_ownerPlayer.m_mergeMgr->DeleteItem(itemUid);
  return true;
}

void BattleMapGridMgr::UnLockGridByItem(int32_t itemID, int32_t gridIdx) {
  // Serves only to get the shape. It never enters the awaiting area, so there is nothing to delete
  // afterwards.
  const Ref<BattleItemData> item = m_ownerPlayer.m_mergeMgr->CreateNewBattleItemData(itemID, 1);
  OrderedList<int32_t> cells;
  m_ownerPlayer.m_mergeMgr->GetItemOccupyGrid(gridIdx, item->GraphData(), cells);
  Unlock(cells.Items());
}

void BattleMapGridMgr::Unlock(std::span<const int32_t> cells) {
  // Comparing the count tells whether anything opened. For the cells 3, 21, 99 and 24, with 3 open
  // already and 99 not on the board, it rises by 2 and one event is sent.
  const int32_t before = m_unlockNum;
  for (int32_t cell : cells) {
    if (!GridIsUnlock(cell)) GenUnlockGrid(cell);
  }
  if (m_unlockNum != before) m_ownerPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_MAP_GRID_CHG);
}

// Doesn't check whether the cell is open already. Callers ask GridIsUnlock first, or m_unlockNum
// would grow too large and LockNum too small.
bool BattleMapGridMgr::GenUnlockGrid(int32_t gridIdx) {
  BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  if (!cell) return false;
  cell->IsUnlock = true;
  ++m_unlockNum;
  return true;
}

MapGridEntity* BattleMapGridMgr::CreateMapGridEntity(int32_t gridIdx, MapGridState state, int32_t param,
                                                     bool newGrid) {
  BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  // CheckHasGridState also says yes for a missing cell, but here the null cell is caught first.
  if (!cell || CheckHasGridState(gridIdx, state)) return nullptr;
  MapGridEntity& entity =
      *m_entities.emplace_back(MapGridEntity::Make({m_ownerPlayer, gridIdx, state, param, newGrid}));
  // While Init runs, the cell doesn't point to this entity yet.
  entity.Init();
  cell->MapGridItem = &entity;
  // Adds 1 for a harmful state and 0 for others.
  m_negativeStateNum += entity.HasNegativeState();
  return &entity;
}

bool BattleMapGridMgr::RemoveAllMapGridStateByIdx(int32_t gridIdx) {
  BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  if (!cell || !cell->MapGridItem || !cell->MapGridItem->HasNegativeState()) return false;
  // True means that the last layer is gone; only then does the cell lose its state and the count
  // drop. The caller gets true in both cases, as a layer was taken off.
  if (cell->MapGridItem->RmvtGridState()) {
    --m_negativeStateNum;
    cell->MapGridItem = nullptr;
  }
  return true;
}

bool BattleMapGridMgr::RemoveMapGridStateByIdx(int32_t gridIdx, MapGridState state) {
  BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  if (!cell || !cell->MapGridItem || cell->MapGridItem->GridState() != state) return false;
  // Here the result is ignored: the cell lets go of its state however many layers it had.
  cell->MapGridItem->RmvtGridState();
  m_negativeStateNum -= cell->MapGridItem->HasNegativeState();
  cell->MapGridItem = nullptr;
  return true;
}

bool BattleMapGridMgr::CheckHasGridState(int32_t gridIdx, MapGridState state) {
  const BattleMapGridData* cell = GetGridDataByGridIdx(gridIdx);
  return !cell || (cell->MapGridItem && cell->MapGridItem->GridState() == state);
}

bool BattleMapGridMgr::CheckGridStateActivateByAtcor(MapGridState state, const PlantEntity& plant) const {
  for (const BattleMapGridData& cell : m_mapGridDatas) {
    const MapGridEntity* entity = cell.MapGridItem;
    // Compares the entity itself, so the plant must be the one that the state has chosen, not just
    // one that stands on the cell.
    if (entity && entity->GridState() == state && entity->ActivatePlant() == &plant) return true;
  }
  return false;
}

void BattleMapGridMgr::StartMergeBeforeTriggerGridState() {
  for (BattleMapGridData& cell : m_mapGridDatas) {
    if (cell.MapGridItem) cell.MapGridItem->MergeBeforeTriggerGridState();
  }
}

void BattleMapGridMgr::ClearLinkPlantEntity(uint32_t actorID) {
  for (BattleMapGridData& cell : m_mapGridDatas) {
    // A wide plant is linked to several cells, so the search goes on after the first. Going
    // through SetLinkPlant lets each cell's state know that its plant is gone.
    if (cell.LinkPlantEntity && cell.LinkPlantEntity->ActorID == actorID) cell.SetLinkPlant(nullptr);
  }
}

}  // namespace BattleCore
