// Drags on the merge board, and what a drop means: a merge, a place on the field, cells that open, the bin, or a
// plant that goes back to wait. Everything is a command to the battle; what it refuses comes back with the next
// list.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/pointer_event.h"
#include "features/battle/merge_board/merge_board.h"
#include "game/text/param_config_mgr.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattlePlayer;

namespace {

constexpr int32_t kToWaiting = -1;  // stands for a cell: the plant goes back to the waiting items

// `place` is relative to the node's pivot.
bool Covers(const Node& area, Vec2 place) {
  const Vec2 half = area.Size() * 0.5f, away = place - area.Size() * (Vec2{0.5f, 0.5f} - area.GetRect()->Pivot);
  return std::abs(away.x) < half.x && std::abs(away.y) < half.y;
}

}  // namespace

// --- While something is dragged

// Against the boss of all servers, monsters would cover the board during a drag: they fade.
void BattleMergeUIWidget::ClearView(bool isOn) {
  if (BattleSys::Instance().DataMgr.ChapterType() != ResDef::ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS) return;
  ActorManager::Instance().SetMonstersFaded(isOn);
  DamageTipsMgr::Instance().OnSetAllDamageTipsHide(isOn);
}

// Shows with whom the dragged plant can merge: lights lead there, and a golden frame is around them.
void BattleMergeUIWidget::ShowTargets(BattleMergeUIItem& dragged) {
  dragged.ShowAttackRange();
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player || !dragged.IsPlant()) return;
  BattleBoard().MarkMergePartners(&dragged.Data());
  std::vector<MergeTarget> targets;
  const auto add = [&](uint32_t uid, Vec3 place, MergeKind kind) {
    if (kind != MergeKind::None && !dragged.Data().IsUniversal()) targets.push_back({uid, place, kind});
  };
  for (BattleCore::PlantEntity* plant : player->m_plantMgr->GetAllPlantEntityList()) {
    const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(plant->ActorID);
    if (!actor || plant->ActorID == dragged.PlantActorID) continue;
    const Vec3 place = actor->PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST);
    add(0, UISys::Instance().ConvertToUISpace(place), KindOfMerge(dragged.Data(), *plant, *player));
  }
  for (const auto& [uid, item] : m_allAwaitItem) {
    if (uid == dragged.Uid() || item->IsDark()) continue;
    const MergeKind kind = KindOfMerge(dragged.Data(), item->Data(), *player);
    item->SetMergeMark(kind != MergeKind::None);
    add(uid, item->m_go->WorldPosition(), kind);
  }
  m_lines.Begin(targets);
}

void BattleMergeUIWidget::HideTargets() {
  m_lines.Hide();
  BattleBoard().RestoreAllGridPlacedState();
  BattleBoard().MarkMergePartners(nullptr);
  m_img_Lightfight_di1_Image->SetActive(false);
  if (IsBeltMode()) m_beltWidget->SetTrashImgBgActive(false, nullptr);
  for (const auto& [uid, item] : m_allAwaitItem) item->SetMergeMark(false);
}

void BattleMergeUIWidget::PlaceAtFinger(BattleMergeUIItem& item, Vec2 finger) const {
  item.m_go->SetPosition(ScreenToLocal(*item.m_go->Parent(), finger));
}

// The dragged item hovers a little above the finger, so that it can be seen.
void BattleMergeUIWidget::MoveTo(BattleMergeUIItem& dragged, Vec2 finger) {
  m_dragPlace = finger;
  const float offset = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::SelectPlantPositionOffset);
  dragged.m_go->SetPosition(ScreenToLocal(*dragged.m_go->Parent(), finger) + Vec2{0, offset});
  if (dragged.IsPlant()) {
    BattleBoard().CheckCollisionAndChgColorWithGrid(dragged.Data(), dragged.GetWorldCenterPoint());
    m_lines.Follow(dragged.m_go->WorldPosition());
  } else {
    BattleBoard().CheckCollisionAndChgColorWithLockGrid(dragged.Data(), dragged.GetWorldCenterPoint());
  }
  m_img_Lightfight_di1_Image->SetActive(dragged.PlantActorID != 0 && IsWithinThreshold(dragged));
  if (!IsBeltMode()) return;
  const bool isOverBin = IsWithinTrashArea();
  m_beltWidget->SetTrashImgBgActive(isOverBin, isOverBin ? &dragged.Data() : nullptr);
}

// --- Items that wait

bool BattleMergeUIWidget::MayBeDragged(const BattleMergeUIItem& item) const {
  if (!Guide().IsInForceGuide()) return true;
  return item.Data().BronGridIdx < 0 && Guide().CheckGuideMoveItem(item.Data());
}

void BattleMergeUIWidget::OnItemBeginDrag(Item item, const PointerEvent& event) {
  constexpr int32_t kSysSoundUnplaceBag = 210;
  // Only one drag at a time, whoever has begun the other: a drop asks what lies below the finger that drags.
  if (BattleSys::Instance().Offers.PlayerIsCtrlMerge() || m_now < m_goneUntil) return;
  m_finger = event.Finger;
  m_goDisableClickingMask->SetActive(true);
  if (!item->HasData() || !MayBeDragged(*item)) return;
  if (item->IsPlant() && m_isEditorGridMode) return;
  if (Guide().IsInForceGuide()) Guide().OnBagItemDrag(false);
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundUnplaceBag);
  ClearView(true);
  if (IsBeltMode()) return LiftCopy(item);
  PutDraggedBack();
  ChangeEditorBagMode(!item->IsPlant());
  AddToMoveing(item);
  ShowTargets(*item);
  PlaceAtFinger(*item, event.Position);
}

void BattleMergeUIWidget::OnItemDrag(Item item, const PointerEvent& event) {
  if (m_curDragItem == item) MoveTo(*item, event.Position);
  if (m_dragDummyParentItem == item) MoveTo(*m_dragDummyItem, event.Position);
}

void BattleMergeUIWidget::OnItemEndDrag(Item item, const PointerEvent& event) {
  if (m_dragDummyParentItem == item) return DropCopy();
  if (m_curDragItem != item) return;
  HideTargets();
  if (IsBetweenStages()) return void(m_finger = kNoFinger);
  PlaceAtFinger(*item, event.Position);
  const bool isDone = item->IsPlant() ? TryCollision(*item) : TryCollisionForAddGrid(*item);
  if (!isDone && Guide().IsInForceGuide()) Guide().OnBagItemDrag(true);
  ClearView(false);
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
  if (!isDone) return PutDraggedBack();
  if (item->Data().CurLockByAd) return;  // it goes back in the next frame, until its advert
  // Without a line the battle answers in its next frame.
  m_drops[item->Uid()] = m_now + (ShownBattle().IsInRelayBattle() ? kAnswerSeconds : kLongestFrame);
  FreeItemToPool(std::exchange(m_curDragItem, nullptr));
  ChangeEditorBagMode(false);
}

// The next stage has what the player drags under the same number. What he has let go meanwhile gets to its place
// only now: if it waited again, he would take it for planted, and have it replaced.
void BattleMergeUIWidget::DragOn() {
  OnAwaitingItemInit();  // the battle tells of them a frame later, and a finger may be on one
  m_dragCtrl.DragOn();
  const Item item = m_curDragItem;
  if (!item) return;
  const BattlePlayer* player = OwnBattlePlayer();
  BattleCore::BattleItemData* data = player ? player->m_mergeMgr->GetItemDataByUid(item->Uid()) : nullptr;
  if (!data) return PutDraggedBack();
  item->SetData(Ref(data));
  item->RefreshDisplay();
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(true);
  m_isEditorGridMode = !item->IsPlant();  // what has come to wait beside it has ended that
  BattleBoard().SetEditorGridMode(m_isEditorGridMode);
  ShowTargets(*item);
  const PointerEvent event{m_finger, m_dragPlace, {}, {}};
  OnItemDrag(item, event);
  if (!Pointer::IsDown(m_finger)) OnItemEndDrag(item, event);
}

// The belt moves on under a drag, so the finger drags a copy of the item.
void BattleMergeUIWidget::LiftCopy(Item item) {
  if (item->IsDark()) return;
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(true);
  ChangeEditorBagMode(!item->IsPlant());
  m_dragDummyParentItem = item;
  m_dragDummyItem = GenItem();
  m_dragDummyItem->SetData(item->DataRef());
  m_dragDummyItem->m_go->SetParent(m_tfCurMoveRoot.Get(), false);
  m_dragDummyItem->SetState(ItemState::Moving);
  m_dragDummyItem->RefreshDisplay();
  item->SetIconDarkColorOrNot(true);
  ShowTargets(*m_dragDummyItem);
}

void BattleMergeUIWidget::DropCopy() {
  const Item copy = std::exchange(m_dragDummyItem, nullptr);
  if (const Item source = std::exchange(m_dragDummyParentItem, nullptr)) source->SetIconDarkColorOrNot(false);
  HideTargets();
  ClearView(false);
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
  ChangeEditorBagMode(false);
  if (copy->IsPlant()) PlaceAtFinger(*copy, m_dragPlace);
  if (ShownBattle().CurrentBattle()) copy->IsPlant() ? TryCollision(*copy) : TryCollisionForAddGrid(*copy);
  FreeItemToPool(copy);
}

// --- What a drop means

bool BattleMergeUIWidget::IsWithinThreshold(const BattleMergeUIItem& item) const {
  return Covers(*m_rectAwaitItemRoot, m_rectAwaitItemRoot->World().Inverse(item.m_go->WorldPosition()).XY());
}
bool BattleMergeUIWidget::IsUnderFinger(const Node& area) const {
  return Covers(area, ScreenToLocal(area, m_dragPlace));
}
// The dragged item hovers above the finger, and the bin lies at the lower edge of the screen: so the finger's
// place counts.
bool BattleMergeUIWidget::IsWithinTrashArea() const {
  return IsBeltMode() && IsUnderFinger(*m_beltWidget->m_rectTrashGroup);
}

BattleMergeUIWidget::Item BattleMergeUIWidget::FindMergeTarget(const BattleMergeUIItem& item) const {
  constexpr float kReach = 100;
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player || (Guide().IsInForceGuide() && !Guide().IsSubCtrl())) return nullptr;
  const Vec3 here = m_rectAwaitItemRoot->World().Inverse(item.m_go->WorldPosition());
  for (const auto& [uid, waiting] : m_allAwaitItem) {
    if (uid == item.Uid() || (here - waiting->m_go->Position()).Length() >= kReach) continue;
    if (KindOfMerge(item.Data(), waiting->Data(), *player) != MergeKind::None) return waiting;
  }
  return nullptr;
}

// The lowest cells lie within reach of what waits below them: who lets a plant go over a cell means that one,
// unless his finger is over the tray.
bool BattleMergeUIWidget::TryCollision(BattleMergeUIItem& item) {
  const int32_t cell = BattleBoard().GetWillMoveIdx();
  const bool isForCell = cell >= 0 && !IsUnderFinger(*m_rectAwaitItemRoot);
  const Item target = isForCell || IsWithinTrashArea() ? nullptr : FindMergeTarget(item);
  if (target) return MergeInto(item, *target);
  return item.PlantActorID != 0 ? DropPlant(item, cell) : DropWaiting(item, cell);
}

// If one of the two is locked, an advert has to unlock it first; then they merge.
bool BattleMergeUIWidget::MergeInto(BattleMergeUIItem& item, BattleMergeUIItem& target) {
  const uint32_t actor = item.PlantActorID, uid = item.Uid();
  const int32_t actorOrNone = actor != 0 ? static_cast<int32_t>(actor) : -1;
  if (item.Data().CurLockByAd) {
    item.WatchAD(-1, target.Uid(), actorOrNone);
  } else if (target.Data().CurLockByAd) {
    target.WatchAD(-1, actor != 0 ? target.Uid() : uid, actorOrNone);
  } else {
    return actor != 0 ? ShownBattle().MergeItemPlant(actor, target.Uid(), 1)
                      : ShownBattle().MergeItemPlant(uid, target.Uid(), 0);
  }
  return true;
}

bool BattleMergeUIWidget::Recycle(uint32_t uid, uint32_t plantActorId) {
  const bool isDone = ShownBattle().RemovePlantItem(uid, plantActorId, kToWaiting);
  if (isDone) m_beltWidget->OnSetRecycleItemEffGoOn(true);
  return isDone;
}

bool BattleMergeUIWidget::DropPlant(const BattleMergeUIItem& item, int32_t cell) {
  const uint32_t actor = item.PlantActorID;
  if (IsWithinTrashArea()) return Recycle(0, actor);
  if (IsWithinThreshold(item)) return ShownBattle().MoveItemPlant(0, actor, kToWaiting);
  return cell >= 0 && cell != item.Data().BronGridIdx && ShownBattle().MoveItemPlant(0, actor, cell);
}

bool BattleMergeUIWidget::DropWaiting(BattleMergeUIItem& item, int32_t cell) {
  if (cell < 0 && !IsWithinTrashArea()) return false;
  if (cell >= 0 && Guide().IsInForceGuide() && !Guide().CheckMoveItemGridVaild(item.Data().ItemID, cell)) {
    return false;
  }
  if (item.Data().CurLockByAd) {
    item.WatchAD(cell, 0, -1);
    return cell >= 0;
  }
  if (cell < 0) {
    Recycle(item.Uid(), 0);
    return false;
  }
  BattleCore::PlantEntity* there = BattleBoard().GetPlantEntityInSelfGrid(cell);
  const bool drivesOff = there && KindOfMerge(item.Data(), *there, *OwnBattlePlayer()) == MergeKind::None;
  if (drivesOff) m_backUntil = m_now + kAnswerSeconds;
  return ShownBattle().MoveItemPlant(item.Uid(), 0, cell);
}

bool BattleMergeUIWidget::TryCollisionForAddGrid(BattleMergeUIItem& item) {
  const UnlockGridCmdParam cells = BattleBoard().GetWillUnlockParam();
  const bool isValid = cells.CheckValid();
  if (!isValid && !IsWithinTrashArea()) return false;
  if (isValid && Guide().IsInForceGuide() &&
      !Guide().CheckMoveItemGridVaild(item.Data().ItemID, cells.TargetUnlockIdx)) {
    return false;
  }
  if (item.Data().CurLockByAd) {
    item.WatchAD(cells);
    return isValid;
  }
  if (!isValid) {
    Recycle(item.Uid(), 0);
    return false;
  }
  if (!cells.IsClipType()) return ShownBattle().UnlockGrid(item.Uid(), cells.TargetUnlockIdx);
  return ShownBattle().UnlockClipGrid(item.Uid(), {cells.UnlockIndexList.begin(), cells.UnlockIndexList.end()});
}
