// What an item that is dragged over the own board would do there.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_player.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"

using namespace BattleCore;

template <class F>
bool MapGridItemMgr::Cover(const GridGraphData& shape, Vec3 center, F fits) {
  m_tmpOperIdx.clear();
  const MapInfo& map = BattleCoreSys::Instance().Logic()->GetMapInfo();
  const MapInfo::Cell first = map.WorldPosToGridPos(TSVector::FromFloat(center.x, 0, center.z));
  m_willMoveIdx = map.GridPosToGridIdx(first.zoneIdx, first.pos, true);
  bool fitsAll = true;
  for (int32_t x = 0; x < shape.W; ++x) {
    for (int32_t y = 0; y < shape.H; ++y) {
      if (!shape.CheckIsFill(x, y)) continue;
      const int32_t idx = map.GridPosToGridIdx(first.zoneIdx, {first.pos.x + x, first.pos.y + y}, true);
      if (idx >= 0 && fits(idx)) {
        m_tmpOperIdx.push_back(idx);
      } else {
        fitsAll = false;
      }
    }
  }
  return fitsAll;
}

void MapGridItemMgr::ColourCovered() {
  for (int32_t idx : m_tmpOperIdx) {
    MapGridItem* item = GetSelfGridItem(idx);
    if (item)
      item->UpdatGridPlacedState(m_haveInvalidGrid ? GridPlacedState::UnPlacable : GridPlacedState::CanPlaced);
  }
}

void MapGridItemMgr::CheckCollisionAndChgColorWithGrid(BattleItemData& plant, Vec3 center) {
  RestoreAllGridPlacedState();
  if (!BattleCoreSys::Instance().GetCurBattlePlayer()) return;
  m_haveInvalidGrid = !Cover(plant.GraphData(), center, [&](int32_t idx) {
    return !CheckHasNegativeState(idx) && CheckSelfGridIsUnlock(idx);
  });
  ColourCovered();
}

void MapGridItemMgr::CheckBagItemHasFuncChgAreaColor(BattleItemData&, Vec3, uint32_t) {}
void MapGridItemMgr::RestoreAllRoundAreaGridState() {}
void MapGridItemMgr::RestoreAllPlantHybridMergeState() {}

// A perk lets the player use only those cells of a piece that fit.
void MapGridItemMgr::CheckCollisionAndChgColorWithLockGrid(BattleItemData& piece, Vec3 center) {
  RestoreAllGridPlacedState();
  const BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
  if (!player) return;
  m_haveInvalidGrid = !Cover(piece.GraphData(), center, [&](int32_t idx) {
    const MapGridItem* item = GetSelfGridItem(idx);
    return item && item->LockState;
  });
  m_unlockParam = {.TargetUnlockIdx = m_willMoveIdx};
  if (m_haveInvalidGrid && player->CanClipGrid() && !m_tmpOperIdx.empty()) {
    m_haveInvalidGrid = false;
    m_unlockParam = {.UnlockIndexList = {m_tmpOperIdx.begin(), m_tmpOperIdx.end()}};
  }
  ColourCovered();
}

void MapGridItemMgr::MarkMergePartners(const BattleItemData* dragged) {
  const BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
  if (!player || !SelfItems()) return;
  for (const auto& item : *SelfItems()) {
    const BattleMapGridData* cell = player->m_mapGridMgr->GetGridDataByGridIdx(item->Idx);
    PlantEntity* plant = cell ? cell->LinkPlantEntity : nullptr;
    const bool isItself = dragged && plant && plant->GridIdx() == dragged->BronGridIdx;
    item->SetMergeMark(dragged && !isItself && dragged->CheckCanMerge(plant));
  }
}

void MapGridItemMgr::RestoreAllGridPlacedState() {
  for (int32_t idx : m_tmpOperIdx) {
    if (MapGridItem* item = GetSelfGridItem(idx)) item->UpdatGridPlacedState(GridPlacedState::Base);
  }
  m_tmpOperIdx.clear();
}
