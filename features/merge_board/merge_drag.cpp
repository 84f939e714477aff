// Drags on the merge board, and what a drop means: a merge, a place on the field, cells that open, or a plant that
// goes back to wait. Everything is a command to the battle; what it refuses comes back with the next list.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "features/merge_board/merge_board.h"
#include "game/text/param_config_mgr.h"
#include "ui/window/ui_sys.h"

using namespace BattleCore;

namespace {

constexpr Color kDragged{176, 176, 176, 228};

BattleCoreSys& Core() { return BattleCoreSys::Instance(); }
MapGridItemMgr& Board() { return MapGridItemMgr::Instance(); }

// Takes a point over the field to the plant on its cell. Null is an ordinary answer here: no
// current player, a cell that is not unlocked, no grid data, or a cell without a plant.
// OnFieldDown turns it into actor id 0.
PlantEntity* PlantAt(Vec3 place) {
  BattlePlayer* player = Core().GetCurBattlePlayer();
  if (!player) return nullptr;
  const MapInfo& map = Core().Logic()->GetMapInfo();
  const MapInfo::Cell cell = map.WorldPosToGridPos(TSVector::FromFloat(place.x, 0, place.z));
  const int32_t idx = map.GridPosToGridIdx(cell.zoneIdx, cell.pos, true);
  const BattleMapGridData* data =
      Board().CheckSelfGridIsUnlock(idx) ? player->m_mapGridMgr->GetGridDataByGridIdx(idx) : nullptr;
  return data ? data->LinkPlantEntity : nullptr;
}

// In the order of the rules: a hybrid that the player knows, the same plant, a pair, a swallowing plant.
bool CanMerge(const BattleItemData& dragged, const BattleItemData& waiting, const BattlePlayer& player) {
  // The arguments are not symmetric: the waiting item is asked whether the dragged one fits it. A
  // hybrid result of 0 means that the two make none, and a hybrid whose formula the player lacks
  // still falls through to the other rules.
  const int32_t hybrid = waiting.CheckHybridMerge(dragged.ItemID, dragged.MergeLv);
  return (hybrid != 0 && player.m_plantMgr->CheckHasFormula(hybrid)) || waiting.CheckCanMerge(&dragged) ||
         waiting.CheckABPlantMerge(dragged.ItemID, dragged.MergeLv, player) ||
         waiting.CheckSwallowPlantMerge(dragged.ItemID, player);
}

// A boss of all servers comes with a crowd that would cover the board.
void ClearView(bool isOn) {
  // In other chapters both calls are skipped, so BeginDrag and EndDrag can call this without
  // asking which chapter is played.
  if (BattleSys::Instance().DataMgr.ChapterType() != ResDef::ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS) return;
  ActorManager::Instance().SetMonstersFaded(isOn);
  DamageTipsMgr::Instance().OnSetAllDamageTipsHide(isOn);
}

}  // namespace

// Common start for items from the tray and plants from the field. What is switched on here
// (control flag, grid mode, partner marks, cleared view) is undone in EndDrag, so a new switch
// needs its counterpart there.
void BattleMergeUIWidget::BeginDrag(Item item) {
  m_curDragItem = item;
  item->m_go->SetParent(m_tfMoveRoot.Get());
  item->Lift();
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(true);
  // Pieces need the grid's editing mode because they open cells; plants are dragged with it off.
  Board().SetEditorGridMode(!item->IsPlant());
  MarkPartners(item.Get());
  ClearView(true);
}

// A little above the finger, so that it can be seen.
void BattleMergeUIWidget::MoveTo(const PointerEvent& event) {
  const float offset = ParamConfigMgr::Instance().GetFloatParam(::FuncIdDef::SelectPlantPositionOffset);
  BattleMergeUIItem& item = *m_curDragItem;
  item.m_go->SetPosition(event.In(*m_tfMoveRoot) + Vec2{0, offset});
  // Plants are checked against cells to stand on, pieces against locked cells. TryCollision and
  // TryCollisionForAddGrid later ask the board for the outcome, so a drag has to pass through here
  // before its drop.
  if (item.IsPlant()) {
    Board().CheckCollisionAndChgColorWithGrid(item.Data(), item.GetWorldCenterPoint());
  } else {
    Board().CheckCollisionAndChgColorWithLockGrid(item.Data(), item.GetWorldCenterPoint());
  }
  // The tray lights up just for a plant taken from the field, since dropping it there sends it
  // back to wait. An item from the tray has PlantActorID 0.
  m_img_Lightfight_di1_Image->SetActive(item.PlantActorID != 0 && IsWithinThreshold(item));
}

void BattleMergeUIWidget::EndDrag() {
  // The member is emptied first, so the commands sent below already run with no item counted as
  // dragged.
  const Item item = std::exchange(m_curDragItem, nullptr);
  ClearView(false);
  Board().RestoreAllGridPlacedState();
  MarkPartners(nullptr);
  // The drop is resolved while the item still hangs where the finger left it: FindMergeTarget and
  // IsWithinThreshold both measure from its world position.
  const bool isDone = item->IsPlant() ? TryCollision(*item) : TryCollisionForAddGrid(*item);
  Board().SetEditorGridMode(false);
  m_img_Lightfight_di1_Image->SetActive(false);
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
  if (isDone || item->PlantActorID != 0) return FreeItemToPool(item);
  item->m_go->SetParent(m_rectWeaponItemRoot.Get());
  m_allAwaitItem[item->Data().Uid] = item;
  m_needsLayout = true;
}

void BattleMergeUIWidget::OnItemBeginDrag(Item item, const PointerEvent& event) {
  if (m_curDragItem) return;
  // Out of the map while it is dragged, so that FindMergeTarget can't find the item itself as its
  // nearest partner.
  m_allAwaitItem.erase(item->Data().Uid);
  BeginDrag(item);
  MoveTo(event);
}

void BattleMergeUIWidget::OnItemDrag(Item item, const PointerEvent& event) {
  if (m_curDragItem == item) MoveTo(event);
}

void BattleMergeUIWidget::OnItemEndDrag(Item item, const PointerEvent&) {
  if (m_curDragItem == item) EndDrag();
}

void BattleMergeUIWidget::OnFieldDown(const PointerEvent& event) {
  if (m_curDragItem) return;
  const PlantEntity* plant = PlantAt(UISys::Instance().WorldCamera->ScreenToWorld(event.Position));
  // Pressing just remembers the plant. The item for the drag is made at the first OnFieldDrag, so
  // a tap creates nothing.
  m_pressedActor = plant ? plant->ActorID : 0;
}

void BattleMergeUIWidget::OnFieldDrag(const PointerEvent& event) {
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(m_pressedActor);
  if (!actor) return;
  if (!m_curDragItem) {
    // The cast holds because m_pressedActor is set from a PlantEntity in OnFieldDown.
    const PlantEntity& plant = static_cast<PlantEntity&>(actor->Entity());
    const Item item = GenItem(m_tfMoveRoot);
    const auto data = MakeRef<BattleItemData>(Core().CurrentBattle()->Context(), plant.PlantID(), plant.MergeLv(),
                                              BattleItemType::BATTLE_ITEM_TYPE_PLANT);
    // The home cell is kept so that TryCollision can recognise a drop on the cell the plant came
    // from.
    data->BronGridIdx = plant.GridIdx();
    item->SetData(data);
    item->PlantActorID = m_pressedActor;
    actor->Model().SetColor(kDragged);
    BeginDrag(item);
  }
  // If a tray item is being dragged instead, its PlantActorID differs and this finger doesn't move
  // it.
  if (m_curDragItem->PlantActorID == m_pressedActor) MoveTo(event);
}

void BattleMergeUIWidget::OnFieldUp(const PointerEvent&) {
  // The actor is looked up before EndDrag, which may send the plant away, and its colour is
  // restored even when the drop changed nothing.
  const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(std::exchange(m_pressedActor, 0));
  if (m_curDragItem && m_curDragItem->PlantActorID != 0) EndDrag();
  if (actor) actor->Model().SetColor({});
}

BattleMergeUIWidget::Item BattleMergeUIWidget::FindMergeTarget(BattleMergeUIItem& item) const {
  constexpr float kReach = 80;
  const BattlePlayer* player = Core().GetCurBattlePlayer();
  // Brought into the tray's own space, where the positions of the waiting items are given.
  const Vec3 here = m_rectWeaponItemRoot->World().Inverse(item.m_go->WorldPosition());
  Item nearest;
  float reach = kReach;
  for (const auto& [uid, waiting] : m_allAwaitItem) {
    const float away = (here - waiting->m_go->Position()).Length();
    // The reach shrinks to the best distance so far. With partners at 70, 50 and 60, the first two
    // are taken in turn and the third is passed over; at 80 or more nothing is found.
    if (away >= reach || !player || !waiting->IsPlant()) continue;
    if (!CanMerge(item.Data(), waiting->Data(), *player)) continue;
    nearest = waiting;
    reach = away;
  }
  return nearest;
}

bool BattleMergeUIWidget::TryCollision(BattleMergeUIItem& item) {
  const uint32_t uid = item.Data().Uid, actor = item.PlantActorID;
  if (const Item target = FindMergeTarget(item)) {
    // The last argument tells what the first id is: 1 for an actor on the field, 0 for the uid of
    // a waiting item.
    return actor != 0 ? Core().MergeItemPlant(actor, target->Data().Uid, 1)
                      : Core().MergeItemPlant(uid, target->Data().Uid, 0);
  }
  // Merging was tried first, so a field plant dropped on a partner in the tray merges instead of
  // going back to wait. Cell -1 stands for the tray.
  if (actor != 0 && IsWithinThreshold(item)) return Core().MoveItemPlant(0, actor, -1);
  const int32_t cell = Board().GetWillMoveIdx();
  // A negative index means no cell to go to. A plant from cell 12 dropped on cell 12 also counts
  // as not done, and no command is sent.
  if (cell < 0 || (actor != 0 && cell == item.Data().BronGridIdx)) return false;
  return Core().MoveItemPlant(actor != 0 ? 0 : uid, actor, cell);
}

bool BattleMergeUIWidget::TryCollisionForAddGrid(BattleMergeUIItem& item) {
  const UnlockGridCmdParam cells = Board().GetWillUnlockParam();
  if (!cells.CheckValid()) return false;
  // One cell goes by its index; the clip type sends its whole list of cells.
  if (!cells.IsClipType()) return Core().UnlockGrid(item.Data().Uid, cells.TargetUnlockIdx);
  return Core().UnlockClipGrid(item.Data().Uid, {cells.UnlockIndexList.begin(), cells.UnlockIndexList.end()});
}

// Over the items that wait.
bool BattleMergeUIWidget::IsWithinThreshold(const BattleMergeUIItem& item) const {
  const Vec3 from = m_rectWeaponItemRoot->World().Inverse(item.m_go->WorldPosition());
  const Vec2 half = m_rectWeaponItemRoot->Size() * 0.5f;
  // Measured from the tray's origin to half its size: a tray of 600 by 120 takes x between -300
  // and 300 and y between -60 and 60, borders excluded.
  return std::abs(from.x) < half.x && std::abs(from.y) < half.y;
}
