// What an item that is dragged over the own board would do there.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/grid_effect_data_mgr.h"
#include "client/actor/actor_effects.h"
#include "client/actor/actor_manager.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"

using BattleCore::BattleItemData;
using BattleCore::BattlePlayer;
using BattleCore::MapInfo;
using BattleCore::PlantEntity;

// Walks the W by H box of the shape from the first cell on and keeps the indices that exist and
// pass `fits`. So m_tmpOperIdx holds the good cells even when the result is false, and callers can
// still colour or use them. m_willMoveIdx is set before any test, so it counts only while
// m_haveInvalidGrid is false.
template <class F>
bool MapGridItemMgr::Cover(const BattleCore::GridGraphData& shape, Vec3 center, F fits) {
  m_tmpOperIdx.clear();
  const MapInfo& map = ShownBattle().Logic()->GetMapInfo();
  const MapInfo::Cell first = map.WorldPosToGridPos(BattleCore::TSVector::FromFloat(center.x, 0, center.z));
  m_willMoveIdx = map.GridPosToGridIdx(first.zoneIdx, first.pos, true);
  bool fitsAll = true;
  for (int32_t x = 0; x < shape.W; ++x) {
    for (int32_t y = 0; y < shape.H; ++y) {
      if (!shape.CheckIsFill(x, y)) continue;
      const int32_t idx = map.GridPosToGridIdx(first.zoneIdx, {first.pos.x + x, first.pos.y + y}, true);
      // A negative index means no cell; it is tested first, so `fits` gets only indices from 0 up.
      if (idx >= 0 && fits(idx)) {
        m_tmpOperIdx.push_back(idx);
      } else {
        fitsAll = false;
      }
    }
  }
  return fitsAll;
}

// Needs m_haveInvalidGrid to be set already. One refused cell turns the fitting ones UnPlacable
// too, while the refused one isn't in the list and keeps its look.
void MapGridItemMgr::ColourCovered() {
  for (int32_t idx : m_tmpOperIdx) {
    MapGridItem* item = GetSelfGridItem(idx);
    if (item)
      item->UpdatGridPlacedState(m_haveInvalidGrid ? GridPlacedState::UnPlacable : GridPlacedState::CanPlaced);
  }
}

// The order matters: TakeCellsBack moves the last marks to m_marksBefore, CheckPlant fills m_marks
// anew, and SwitchMarks compares the two. Without an own player m_marks stays empty, so the old
// marks just go off.
void MapGridItemMgr::CheckCollisionAndChgColorWithGrid(BattleItemData& plant, Vec3 center) {
  TakeCellsBack();
  if (OwnBattlePlayer()) CheckPlant(plant, center);
  SwitchMarks();
}

void MapGridItemMgr::CheckPlant(BattleItemData& plant, Vec3 center) {
  // A plant that stands in the way doesn't make the place invalid here: MarkHybrid looks for one
  // on these very cells.
  m_haveInvalidGrid = !Cover(plant.GraphData(), center, [&](int32_t idx) {
    return !CheckHasNegativeState(idx) && CheckSelfGridIsUnlock(idx);
  });
  ColourCovered();
  if (m_haveInvalidGrid) return;
  MarkHybrid(plant);
  MarkHelped(plant);
}

// Marks that are in both lists stay on without a break.
void MapGridItemMgr::SwitchMarks() {
  // With {A, B} before and {B, C} now, the first call turns A off, the second turns C on, and B
  // isn't touched.
  const auto switchThose = [](const Marks& of, const Marks& notOf, bool isOn) {
    for (const Mark& mark : of) {
      if (std::ranges::find(notOf, mark) != notOf.end()) continue;
      const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(mark.first);
      if (actor) ActorEffects::TrySetEffectOn(*actor, mark.second, isOn);
    }
  };
  switchThose(m_marksBefore, m_marks, false);
  switchThose(m_marks, m_marksBefore, true);
}

// Marks the first plant on these cells with which `plant` would make a hybrid that the player knows.
void MapGridItemMgr::MarkHybrid(const BattleItemData& plant) {
  constexpr uint32_t kWouldBeHybrid = 55;
  const BattleCore::BattlePlantMgr& plants = *OwnBattlePlayer()->m_plantMgr;
  for (int32_t idx : m_tmpOperIdx) {
    const PlantEntity* there = GetPlantEntityInSelfGrid(idx);
    // An empty cell counts as hybrid 0 and is skipped like a plant that doesn't combine with this
    // one.
    const int32_t hybrid = there ? plant.CheckHybridMerge(there->PlantID(), there->MergeLv()) : 0;
    if (hybrid == 0 || !plants.CheckHasFormula(hybrid)) continue;
    m_marks.emplace_back(there->ActorID, kWouldBeHybrid);
    return;
  }
}

// With some perks plants help others around them: lights the cells that `plant` would reach, and marks plants it
// helps.
void MapGridItemMgr::MarkHelped(const BattleItemData& plant) {
  constexpr uint32_t kGrowsStronger = 45;
  const BattleCore::GridEffectDataMgr& effects = *OwnBattlePlayer()->m_gridEffectDataMgr;
  for (const BattleCore::GridEffectFuncData* effect : effects.GetGridEffectByCurPlantId(plant.ItemID)) {
    if (!effect->AreaCfg) continue;  // helps on the whole board
    for (int32_t idx : effects.AreaCells(*effect, m_willMoveIdx)) {
      if (!CheckSelfGridIsUnlock(idx)) continue;
      // The item can't be null here, since CheckSelfGridIsUnlock is false for a cell without one.
      GetSelfGridItem(idx)->UpdateEffectBgActive(true);
      m_tmpRoundOperIdx.push_back(idx);
      const PlantEntity* there = GetPlantEntityInSelfGrid(idx);
      // A plant that is moved on the board may still be found at its old place, and it isn't
      // marked as its own helper's target.
      const bool isItself = there && there->GridIdx() == plant.BronGridIdx;
      if (there && !isItself && BattleCore::MeetsTrigger(*effect->EffectCfg, *there))
        m_marks.emplace_back(there->ActorID, kGrowsStronger);
    }
  }
}

// With a certain perk a piece opens only those of its cells that fit.
void MapGridItemMgr::CheckCollisionAndChgColorWithLockGrid(BattleItemData& piece, Vec3 center) {
  RestoreAllGridPlacedState();
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  // The reverse of CheckPlant: here a cell fits only while it is locked.
  m_haveInvalidGrid = !Cover(piece.GraphData(), center, [&](int32_t idx) {
    const MapGridItem* item = GetSelfGridItem(idx);
    return item && item->LockState;
  });
  m_unlockParam = {.TargetUnlockIdx = m_willMoveIdx};
  // If a piece covers one locked and one open cell, m_tmpOperIdx holds just the locked one, and
  // that alone goes into the list. The flag must be cleared as well, or GetWillUnlockParam would
  // return an empty parameter.
  if (m_haveInvalidGrid && player->CanClipGrid() && !m_tmpOperIdx.empty()) {
    m_haveInvalidGrid = false;
    m_unlockParam = {.UnlockIndexList = {m_tmpOperIdx.begin(), m_tmpOperIdx.end()}};
  }
  ColourCovered();
}

// Visits each own cell on every call, so null takes all merge marks off. RestoreAllGridPlacedState
// doesn't touch them.
void MapGridItemMgr::MarkMergePartners(const BattleItemData* dragged) {
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player || !SelfItems()) return;
  for (const auto& item : *SelfItems()) {
    if (!item) continue;
    const BattleCore::BattleMapGridData* cell = player->m_mapGridMgr->GetGridDataByGridIdx(item->Idx);
    PlantEntity* plant = cell ? cell->LinkPlantEntity : nullptr;
    const bool isItself = dragged && plant && plant->GridIdx() == dragged->BronGridIdx;
    item->SetMergeMark(dragged && !isItself && dragged->CheckCanMerge(plant));
  }
}

// Call SwitchMarks afterwards: until then the effects of m_marksBefore are still on, and a second
// call here would forget them.
void MapGridItemMgr::TakeCellsBack() {
  for (int32_t idx : m_tmpOperIdx) {
    if (MapGridItem* item = GetSelfGridItem(idx)) item->UpdatGridPlacedState(GridPlacedState::Base);
  }
  for (int32_t idx : m_tmpRoundOperIdx) {
    if (MapGridItem* item = GetSelfGridItem(idx)) item->UpdateEffectBgActive(false);
  }
  m_tmpOperIdx.clear();
  m_tmpRoundOperIdx.clear();
  m_marksBefore.swap(m_marks);
  m_marks.clear();
}

// m_marks is empty after the first step, so SwitchMarks turns every old mark off. The answer of
// GetWillMoveIdx stays that of the last check.
void MapGridItemMgr::RestoreAllGridPlacedState() {
  TakeCellsBack();
  SwitchMarks();
}
