// Moves an item that waits, or a plant of the board, to a cell. There it merges with a plant, changes places with
// one of the same shape, or sends plants that are in its way back to the awaiting area.
#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/grid_effect_data_mgr.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {

// Takes a plant if `plantActorID` names one, and otherwise the waiting item `uid`. Both become a
// Move, so the search for a partner, the merge and the placing work the same way for them. Until
// PlaceOnBoard or MergeOnBoard accepts the move, a dragged plant stays on the board, which is why
// a refusal needs no undoing.
bool BattleMergeMgr::MoveItemPlant(uint32_t uid, uint32_t plantActorID, int32_t gridIdx) {
  if (gridIdx >= 0 && !CellAt(gridIdx)) return false;
  if (Logic().LogicType() == BattleLevelLogicType::LeagueBoss)
    return MovePlantOnlyGrid(uid, plantActorID, gridIdx);
  Move move{nullptr, nullptr, uid, gridIdx};
  if (PlantEntity* plant = m_owner.m_plantMgr->GetPlantByActorID(plantActorID)) {
    const PlantEntity* there = m_owner.m_plantMgr->GetPlantEntityByGridIdx(gridIdx);
    if (!plant->CanDragMove() || (there && !there->CanDragMove())) return false;
    // Only its own first cell is refused. A plant that covers several cells may be dropped on
    // another of them, which shifts it.
    if (there == plant && plant->GridIdx() == gridIdx) return false;
    if (gridIdx < 0) {
      MovePlantToBag(*plant);
      return true;
    }
    // The uid is set to 0 even if the command carried one, so that DeleteItem later isn't aimed at
    // a waiting item.
    move = {AsItem(*plant), plant, 0, gridIdx};
    // PlaceOnBoard needs the old cell to let two plants change places.
    move.item->BronGridIdx = plant->GridIdx();
    move.item->FromGridIdx = gridIdx;
  } else {
    move.item = Ref<BattleItemData>(GetItemDataByUid(uid));
    if (!move.item || !move.item->IsPlant() || gridIdx < 0) return false;
  }
  OrderedList<int32_t> cells;
  // A shape that reaches outside the zone isn't refused yet, since a merged plant may go to its
  // partner's cell instead. CheckCanMoveItem tests the shape before anything is put down.
  GetItemOccupyGrid(gridIdx, move.item->GraphData(), cells);
  Partner partner;
  if (!FindPartner(move, cells, partner)) return false;
  return partner.rule == MergeRule::None ? PlaceOnBoard(move) : MergeOnBoard(move, partner, cells);
}

// Finds the first plant on the cells, or rather one that makes a hybrid. False when one of the plants can't be
// moved.
bool BattleMergeMgr::FindPartner(const Move& move, const OrderedList<int32_t>& cells, Partner& partner) const {
  for (int32_t each : cells) {
    PlantEntity* plant = LivingPlantAt(each);
    if (!plant || plant == partner.plant) continue;
    if (!plant->CanDragMove()) return false;
    if (plant == move.plant) continue;  // it leaves the board before anything is merged
    if (!partner.plant) partner.plant = plant;
    // The loop goes on after a hybrid was found, because a plant on a later cell that can't be
    // moved still has to refuse the whole move.
    if (partner.hybridPlantID != 0) continue;
    const int32_t hybrid = move.item->CheckHybridMerge(plant->PlantID(), plant->MergeLv());
    // Without the formula the plant stays an ordinary partner. If the cells hold A and then B, and
    // only B makes a hybrid whose formula the player has, B replaces A as the partner.
    if (hybrid < 1 || !m_owner.m_plantMgr->CheckHasFormula(hybrid)) continue;
    partner.plant = plant;
    partner.hybridPlantID = hybrid;
  }
  if (partner.plant) partner.rule = RuleOf(*move.item, partner);
  return true;
}

BattleMergeMgr::MergeRule BattleMergeMgr::RuleOf(const BattleItemData& item, const Partner& partner) const {
  PlantEntity& plant = *partner.plant;
  // The first rule that fits wins, so a partner picked for its hybrid can still be swallowed or
  // merged as the same kind. A plant at its highest level isn't swallowed, but the later rules are
  // still tried. With None the move goes to PlaceOnBoard.
  if (item.CheckSwallowPlantMerge(plant.PlantID(), m_owner) && !plant.IsMaxLv()) return MergeRule::Swallow;
  if (item.CheckCanMerge(&plant)) return MergeRule::SameKind;
  if (CheckABPlantMerge(plant, item)) return MergeRule::Pair;
  return partner.hybridPlantID >= 1 ? MergeRule::Hybrid : MergeRule::None;
}

bool BattleMergeMgr::MergeOnBoard(const Move& move, const Partner& partner, const OrderedList<int32_t>& cells) {
  // The dragged plant goes first, so its own cells are free when a place for the result is sought.
  if (move.plant) m_owner.m_plantMgr->DestroyPlant(*move.plant);
  const int32_t partnerIdx = partner.plant->GridIdx();
  // Merge reads the partner's kind, level and cell, so the partner may be destroyed only
  // afterwards. Its index is saved above for the same reason.
  const Ref<BattleItemData> merged = Merge(*move.item, partner);
  m_owner.m_plantMgr->DestroyPlant(*partner.plant);
  RecordMerge(*merged);
  OnGPSkillMergeRandomPlantLevelUp(merged->ItemID, merged->MergeLv);

  Cells free;
  int32_t target = partnerIdx;
  // The result may have another shape than its parts. It is tried on the partner's cell, then on
  // the cell of the command, and waits beside the board if neither fits.
  if (!CheckCanMoveItem(merged->GraphData(), target, free)) target = move.gridIdx;
  if (!CheckCanMoveItem(merged->GraphData(), target, free)) {
    CreateNewItemInAwaitingArea(merged->ItemID, merged->MergeLv, partnerIdx);
    DeleteItem(move.uid);
    return true;
  }
  // Other plants under the result go back to the awaiting area. The limit of plants isn't asked as
  // in PlaceOnBoard, because the partner has made room for the one new plant.
  CreateOccupyResultPlant(free);
  CheckNegativeGridsState(cells, move.gridIdx);
  // The new plant must not start with the health that was left to one of its parts. A plant that
  // is merely moved keeps it.
  merged->ResidueHp = 0;
  const PlantEntity* made = CreatePlantOnGird(*merged, target);
  ++m_owner.TotalPlantFightCnt;
  SendMergeSucc(merged->Uid, made);
  DeleteItem(move.uid);
  SendAwaitingChg();
  return true;
}

// The result of the merge: `item` itself, or a new item.
Ref<BattleItemData> BattleMergeMgr::Merge(BattleItemData& item, const Partner& partner) {
  PlantEntity& plant = *partner.plant;
  if (partner.rule == MergeRule::Swallow) {
    SwallowInto(item, plant.SwallowNum());
    return Ref<BattleItemData>(&item);
  }
  if (partner.rule == MergeRule::SameKind) {
    // A universal item first takes on the partner's kind, so that the level is added to that
    // plant.
    if (item.IsUniversal()) item.ReplaceUniversalPlantData(plant);
    LevelUpInto(item);
    return Ref<BattleItemData>(&item);
  }
  const bool isHybrid = partner.rule == MergeRule::Hybrid;
  if (isHybrid) {
    RandomKeepHybrid(partner.hybridPlantID, plant.GridIdx(), {plant.PlantID(), plant.MergeLv()},
                     {item.ItemID, item.MergeLv});
  }
  // A hybrid starts at level 1 whatever its parts had. A pair takes the kind of the plant on the
  // board and the level of the moved item, which LevelUpInto then raises.
  const Ref<BattleItemData> merged = isHybrid ? CreateNewBattleItemData(partner.hybridPlantID, 1)
                                              : CreateNewBattleItemData(plant.PlantID(), item.MergeLv);
  merged->BronGridIdx = plant.GridIdx();
  if (isHybrid) {
    RecordHybrid();
  } else {
    LevelUpInto(*merged);
  }
  return merged;
}

bool BattleMergeMgr::PlaceOnBoard(const Move& move) {
  BattleItemData& item = *move.item;
  Cells cells;
  // Has to come before DestroyPlant: a refusal here leaves the dragged plant where it was.
  if (!CheckCanMoveItem(item.GraphData(), move.gridIdx, cells)) return false;
  if (move.plant) m_owner.m_plantMgr->DestroyPlant(*move.plant);
  // CheckExcanChangePos may agree only if a plant stands on the target cell, as that plant is used
  // without a further test. The dragged plant is already gone, so its old cell can take the other
  // one.
  if (item.BronGridIdx >= 0 && CheckExcanChangePos(item, move.gridIdx)) {
    MoveToOldPlace(*m_owner.m_plantMgr->GetPlantEntityByGridIdx(move.gridIdx), item.BronGridIdx);
  } else {
    CreateOccupyResultPlant(cells);
  }
  // Counted after the dragged plant and those in the way have left. With five plants and a limit
  // of 5, a dragged one leaves four and fits; if the limit has dropped to 4, it doesn't.
  if (m_owner.m_plantMgr->GetPlantEntityCnt() < m_owner.GetMaxPlantCountOnGrid()) {
    CreatePlantOnGird(item, move.gridIdx);
    DeleteItem(move.uid);
    ++m_owner.TotalPlantFightCnt;
    m_owner.SendVisualEvent(EntityVisualEvent::PLAYER_PUT_ITEM_SUCC);
  } else {
    // The limit of plants may have got lower since the plant was placed: then it has to wait.
    if (move.plant) m_awaiting.Add(move.item);
    // The command still counts as done. A waiting item simply stays, since DeleteItem wasn't
    // called.
    Logic().SendVisualEvent(EntityVisualEvent::LEVEL_PLANT_ENTITY_REACH_MAX, m_owner.PlayerID, Queueing::Merge);
  }
  SendAwaitingChg();
  return true;
}

// Puts the plant that was in the way on the cell that has become free.
void BattleMergeMgr::MoveToOldPlace(PlantEntity& plant, int32_t gridIdx) {
  // The item has to be made while the plant still exists. The plant is then created anew, so
  // pointers to the old one end here.
  const Ref<BattleItemData> item = AsItem(plant);
  item->BronGridIdx = gridIdx;
  m_owner.m_plantMgr->DestroyPlant(plant);
  CreatePlantOnGird(*item, gridIdx);
}

// Creates nothing, despite its name: it clears the cells. A plant on several of them is sent back
// once, because its other cells no longer show a living plant after that.
void BattleMergeMgr::CreateOccupyResultPlant(const Cells& cells) {
  for (const BattleMapGridData* cell : cells) {
    if (PlantEntity* plant = cell ? LivingPlantAt(cell->GridIdx) : nullptr) PlantBackToAwaiting(*plant);
  }
}

PlantEntity* BattleMergeMgr::CreatePlantOnGird(const BattleItemData& item, int32_t gridIdx) {
  PlantEntity* plant =
      m_owner.m_plantMgr->CreatePlant({item.ItemID, item.MergeLv, gridIdx, 0, item.ResidueHp, item.SwallowNum});
  if (plant) m_owner.m_gridEffectDataMgr->OnPutItem(plant->ActorID);
  return plant;
}

// In battles against a league's boss plants can only change places.
bool BattleMergeMgr::MovePlantOnlyGrid(uint32_t uid, uint32_t plantActorID, int32_t gridIdx) {
  PlantEntity* plant = m_owner.m_plantMgr->GetPlantByActorID(plantActorID);
  if (uid != 0 || gridIdx < 0 || !plant || !plant->CanDragMove() || plant->GraphData().W == 0) return false;
  OrderedList<int32_t> cells;
  GetItemOccupyGrid(gridIdx, plant->GraphData(), cells);
  PlantEntity* other = nullptr;
  int32_t others = 0;
  for (int32_t each : cells) {
    PlantEntity* there = LivingPlantAt(each);
    if (!there) continue;
    if (!there->CanDragMove()) return false;
    // A plant that covers several cells should count once. Only the last one seen is compared,
    // which is enough: the count can pass 1 only if there are two different plants.
    if (there == plant || there == other) continue;
    other = there;
    ++others;
  }
  Cells free;
  if (others > 1 || !CheckCanMoveItem(plant->GraphData(), gridIdx, free)) return false;
  if (other) return SwapPlants(*plant, gridIdx, *other, cells);
  m_owner.m_plantMgr->PlantMoveToTargetIdx(*plant, gridIdx);
  return true;
}

// `other` goes to where `plant` stood, or, if it doesn't fit there, a cell beside that.
bool BattleMergeMgr::SwapPlants(PlantEntity& plant, int32_t gridIdx, PlantEntity& other,
                                const OrderedList<int32_t>& plantCells) {
  const int32_t columns = Map().GetBattleZoneMaxXYByGridIdx(plant.GridIdx()).x;
  // The cells that both plants stand on now count as free because both will leave them, except
  // those that `plant` is about to cover.
  const auto isTaken = [&](int32_t each) {
    const PlantEntity* there = LivingPlantAt(each);
    if (plantCells.Contains(each)) return true;
    return there && (!there->CanDragMove() || (there != &plant && there != &other));
  };
  // The comparison gives 1 or 0, so the cell before is tried only within the same row. With 5
  // columns a plant on cell 7 tries 7 and 6, but one on cell 5 tries only 5, since 4 ends the row
  // before.
  for (int32_t target = plant.GridIdx(); target >= plant.GridIdx() - (plant.GridIdx() % columns >= 1); --target) {
    OrderedList<int32_t> cells;
    Cells free;
    GetItemOccupyGrid(target, other.GraphData(), cells);
    if (std::any_of(cells.Items().begin(), cells.Items().end(), isTaken)) continue;
    if (!CheckCanMoveItem(other.GraphData(), target, free)) continue;
    // Nothing moves until a place for both is certain, so a false answer leaves the two where they
    // were. Unlike in MoveToOldPlace, the plants themselves move and aren't created anew.
    m_owner.m_plantMgr->PlantMoveToTargetIdx(plant, gridIdx);
    m_owner.m_plantMgr->PlantMoveToTargetIdx(other, target);
    return true;
  }
  return false;
}

}  // namespace BattleCore
