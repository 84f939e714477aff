// Which cells a shape covers, and where it fits. It begins at a cell, lies within that cell's zone, and
// doesn't wrap into the next row. Plants on these cells don't matter: they are merged, swapped or sent
// back.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// True for an empty list.
bool All(const OrderedList<int32_t>& cells, auto holds) {
  for (int32_t cell : cells) {
    if (!holds(cell)) return false;
  }
  return true;
}

}  // namespace

// Lays the shape at the first cell of the zone and shifts the offsets found there to targetIdx. In
// rows of five, a shape two cells wide has offsets 0 and 1 and covers 6 and 7 from cell 6. The
// result only tells whether the shape is small enough for the zone, not whether it wraps at
// targetIdx. That is the task of CheckInTotalGrid, which the callers here ask first.
bool BattleMergeMgr::GetItemOccupyGrid(int32_t targetIdx, const GridGraphData& shape,
                                       OrderedList<int32_t>& cells) const {
  cells.Clear();
  if (targetIdx < 0) return false;
  const int32_t zone = Map().GetZoneIndxByGridIdx(targetIdx);
  bool isInside = true;
  for (int32_t x = 0; x < shape.W; ++x) {
    for (int32_t y = 0; y < shape.H; ++y) {
      if (!shape.CheckIsFill(x, y)) continue;
      const int32_t offset = Map().GridPosToGridIdx(zone, {x, y}, false);  // -1: outside the zone
      isInside &= offset >= 0;
      cells.Add(targetIdx + offset);
    }
  }
  return isInside;
}

// Tests the far corner: in rows of five, a shape two cells wide fits from x = 3, as 5 >= 3 + 2,
// but not from x = 4.
bool BattleMergeMgr::CheckInTotalGrid(const GridGraphData& shape, int32_t gridIdx) const {
  if (!CellAt(gridIdx)) return false;
  const GridPos first = Map().GetGridPosByIdx(gridIdx);
  const GridPos size = Map().GetBattleZoneMaxXYByGridIdx(gridIdx);
  return size.x >= first.x + shape.W && size.y >= first.y + shape.H;
}

// A negative cell means the waiting area, which has room for any shape, so the answer is true with
// an empty list. If a covered cell is locked, the list is emptied again, so that a refusal leaves
// no half of a place behind.
bool BattleMergeMgr::CheckCanMoveItem(const GridGraphData& shape, int32_t gridIdx, Cells& cells) const {
  cells.Clear();
  if (gridIdx < 0) return true;
  if (!CheckInTotalGrid(shape, gridIdx)) return false;
  OrderedList<int32_t> covered;
  GetItemOccupyGrid(gridIdx, shape, covered);
  for (int32_t each : covered) {
    BattleMapGridData* cell = CellAt(each);
    cells.Add(cell);
    if (!cell || cell->IsUnlock) continue;
    cells.Clear();
    return false;
  }
  return true;
}

// Stricter than CheckCanMoveItem: here a living plant on a covered cell is an obstacle.
bool BattleMergeMgr::CheckCanMoveToTarget(PlantEntity& plant, int32_t gridIdx) const {
  OrderedList<int32_t> covered;
  if (plant.GraphData().W == 0 || !CheckInTotalGrid(plant.GraphData(), gridIdx)) return false;
  if (!GetItemOccupyGrid(gridIdx, plant.GraphData(), covered)) return false;
  for (int32_t each : covered) {
    const BattleMapGridData* cell = CellAt(each);
    if (!cell || !cell->IsUnlock) return false;
    const PlantEntity* other = LivingPlantAt(each);
    // The plant's own cells don't block it, so one that covers 5 and 6 can shift to 6 and 7.
    if (other && other != &plant) return false;
  }
  return true;
}

// A direct exchange needs the same shape and a drop on the plant's first cell. A plant that covers
// 5 and 6 has GridIdx 5, so a drop on 6 doesn't count.
bool BattleMergeMgr::CheckExcanChangePos(BattleItemData& item, int32_t gridIdx) const {
  PlantEntity* plant = m_owner.m_plantMgr->GetPlantEntityByGridIdx(gridIdx);
  return plant && plant->GraphData().strData == item.GraphData().strData && plant->GridIdx() == gridIdx;
}

// Lays an area around a cell instead of starting at it. ExtraStartIndex counts row by row to the
// cell of the area that lies on the target: with W = 3, index 4 is (1, 1), so the area begins one
// column and one row before the target. Cells outside the zone are left out, and the rest still
// count.
void BattleMergeMgr::GetItemRoundGraphOccupyGrid(int32_t targetIdx, const GridGraphData& area,
                                                 OrderedList<int32_t>& cells) const {
  cells.Clear();
  if (targetIdx < 0 || area.W == 0) return;
  const GridPos first = Map().GetGridPosByIdx(targetIdx);
  const int32_t zone = Map().GetZoneIndxByGridIdx(targetIdx);
  const GridPos middle{area.ExtraStartIndex % area.W, area.ExtraStartIndex / area.W};
  for (int32_t x = 0; x < area.W; ++x) {
    for (int32_t y = 0; y < area.H; ++y) {
      if (!area.CheckIsFill(x, y)) continue;
      const int32_t cell = Map().GridPosToGridIdx(zone, {first.x + x - middle.x, first.y + y - middle.y}, true);
      if (cell >= 0) cells.Add(cell);
    }
  }
}

// A merge next to ice takes off a layer. Cells under the merged item itself don't count.
void BattleMergeMgr::CheckNegativeGridsState(const OrderedList<int32_t>& cells, int32_t targetGridIdx) {
  if (!m_owner.m_mapGridMgr->MapHasNegativeState()) return;
  const int32_t zone = Map().GetZoneIndxByGridIdx(targetGridIdx);
  const GridPos size = Map().GetBattleZoneMaxXY(zone);
  OrderedList<int32_t> own, around;
  // Neighbours are found by adding or taking away the row width, which works only with indices
  // within the zone. They are turned back into board indices at the end.
  for (int32_t cell : cells) own.Add(Map().RealGridIdx(cell));
  const auto add = [&](int32_t cell) {
    // Each neighbour is listed once, so a cell that touches the item on two sides still loses only
    // one layer.
    if (!own.Contains(cell) && !around.Contains(cell)) around.Add(cell);
  };
  for (int32_t cell : own) {
    if (cell < 0 || cell >= size.x * size.y) continue;
    const GridPos pos = Map().GetZoneGridPosByIdx(cell, zone);
    // The edge checks keep a neighbour from wrapping: in rows of five, cell 4 has none on its
    // right, since 5 begins the next row.
    if (pos.y < size.y - 1) add(cell + size.x);
    if (pos.y > 0) add(cell - size.x);
    if (pos.x > 0) add(cell - 1);
    if (pos.x < size.x - 1) add(cell + 1);
  }
  for (int32_t cell : around) {
    m_owner.m_mapGridMgr->RemoveAllMapGridStateByIdx(Map().RealGridIdxChangeIndexIdx(zone, cell));
  }
}

// Gives -1 for an unknown item or one that is neither a piece nor a plant. startGridIdx matters
// only for pieces.
int32_t BattleMergeMgr::FindItemCanMoveGridIdx(uint32_t uid, int32_t startGridIdx) const {
  BattleItemData* item = uid == 0 ? nullptr : GetItemDataByUid(uid);
  if (!item) return -1;
  if (item->ItemType == BattleItemType::BATTLE_ITEM_TYPE_ADDGRID) {
    return FindGridForPiece(item->GraphData(), startGridIdx);
  }
  if (!item->IsPlant()) return -1;
  // A merge comes before a free place, and the first plant in the list that can merge wins.
  for (PlantEntity* plant : m_owner.m_plantMgr->GetAllPlantEntityList()) {
    if (item->CheckCanMerge(plant)) return plant->GridIdx();
  }
  return FindGridForPlant(item->GraphData());
}

// The best place has only locked cells. A player who may clip pieces can also use a place with some of them.
int32_t BattleMergeMgr::FindGridForPiece(const GridGraphData& shape, int32_t startGridIdx) const {
  int32_t second = -1;
  OrderedList<int32_t> covered;
  // Runs to the end of the board and doesn't come back to cells before startGridIdx.
  for (int32_t start = std::max(startGridIdx, 0); CellAt(start); ++start) {
    if (CellAt(start)->IsUnlock || !CheckInTotalGrid(shape, start)) continue;
    GetItemOccupyGrid(start, shape, covered);
    if (All(covered, [&](int32_t cell) { return !m_owner.m_mapGridMgr->GridIsUnlock(cell); })) return start;
    if (!m_owner.CanClipGrid()) continue;
    // Keeps the first such place, but goes on looking for one that is locked throughout.
    if (second < 0) second = start;
  }
  return second;
}

// The best place has no other plant on it.
int32_t BattleMergeMgr::FindGridForPlant(const GridGraphData& shape) const {
  BattleMapGridMgr& cells = *m_owner.m_mapGridMgr;
  int32_t second = -1;
  OrderedList<int32_t> covered;
  for (int32_t start = 0; CellAt(start); ++start) {
    const auto isUnlock = [&](int32_t cell) { return cells.GridIsUnlock(cell); };
    if (!isUnlock(start) || !CheckInTotalGrid(shape, start)) continue;
    GetItemOccupyGrid(start, shape, covered);
    // Locked cells rule a place out even as second choice; other plants only make it second.
    if (!All(covered, isUnlock)) continue;
    if (All(covered, [&](int32_t cell) { return cells.GridIsEmpty(cell); })) return start;
    if (second < 0) second = start;
  }
  return second;
}

}  // namespace BattleCore
