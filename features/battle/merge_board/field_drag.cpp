#include "features/battle/merge_board/field_drag.h"

#include "battle/actor/plant_entity.h"
#include "battle/level/battle_level_logic.h"
#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "engine/ui/event_trigger.h"
#include "engine/ui/pointer.h"
#include "features/battle/merge_board/merge_board.h"
#include "features/battle/tips/battle_tips.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"

using BattleCore::MapInfo;
using BattleCore::PlantEntity;

namespace {

constexpr Color kDragged{176, 176, 176, 228};

// The cell of the player's own board at that point of the screen; -1 for none. Also on a mirrored field.
int32_t CellAt(Vec2 screen) {
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  if (!level || !UISys::Instance().WorldCamera) return -1;
  const Vec3 place = UISys::Instance().WorldCamera->ScreenToWorld(screen);
  const MapInfo& map = level->GetMapInfo();
  const MapInfo::Cell cell = map.WorldPosToGridPos(BattleCore::TSVector::FromFloat(place.x, 0, place.z));
  const int32_t idx = map.GridPosToGridIdx(cell.zoneIdx, cell.pos, true);
  return idx >= 0 && BattleBoard().CheckSelfGridIsUnlock(idx) ? idx : -1;
}

}  // namespace

void BattleMergeDragCtrl::Init(BattleMergeUIWidget& board) {
  m_mergeWidget = &board;
  BattleHud* hud = BattleHud::Open();
  if (!hud) return;
  EventTrigger& field = hud->GetMergeDragCtrlUI()->GetOrAdd<EventTrigger>();
  using Heard = Delegate<void(const PointerEvent&)>;
  field.Down.Add(Heard::Fn(&board, [this](const PointerEvent& event) { OnItemBeginDrag(event); }));
  field.Drag.Add(Heard::Fn(&board, [this](const PointerEvent& event) { OnItemDrag(event); }));
  field.EndDrag.Add(Heard::Fn(&board, [this](const PointerEvent& event) { OnItemEndDrag(event); }));
  field.Click.Add(Heard::Fn(&board, [this](const PointerEvent& event) { OnTap(event); }));
}

// The first finger keeps the plant, and one that comes down together with another lifts none. But a finger that
// rests on the edge of the phone doesn't count.
void BattleMergeDragCtrl::OnItemBeginDrag(const PointerEvent& event) {
  if (m_plantActor || m_curMoveItem || Pointer::NewFingers() > 1) return;
  const int32_t cell = CellAt(event.Position);
  if (cell < 0) return;
  if (const PlantEntity* plant = BattleBoard().GetPlantEntityInSelfGrid(cell)) {
    m_plantActor = ActorManager::Instance().GetActorByID(plant->ActorID);
    m_draggingPointID = event.Finger;
  } else if (BattleBoard().CheckSelfHasState(cell)) {
    GameEvent::Get<IBattleUI>().OnShowBattleChapterMechanicsUI();
  }
}

bool BattleMergeDragCtrl::CanBeDragged() const {
  return static_cast<const PlantEntity&>(m_plantActor->Entity()).CanDragMove();
}

bool BattleMergeDragCtrl::Lift() {
  if (BattleSys::Instance().Offers.PlayerIsCtrlMerge()) {
    m_plantActor = nullptr;  // another finger drags an item that waits
    return false;
  }
  m_curMoveItem = m_mergeWidget->CreateMoveItem(*m_plantActor);
  if (!m_curMoveItem) return false;
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(true);
  m_plantActor->Model().SetShade(kDragged);
  m_mergeWidget->ShowTargets(*m_curMoveItem);
  m_mergeWidget->ClearView(true);
  return true;
}

void BattleMergeDragCtrl::OnItemDrag(const PointerEvent& event) {
  if (event.Finger != m_draggingPointID) return;
  if (m_curMoveItem || (m_plantActor && Lift())) m_mergeWidget->MoveTo(*m_curMoveItem, event.Position);
}

void BattleMergeDragCtrl::OnItemEndDrag(const PointerEvent& event) {
  if (!m_curMoveItem || event.Finger != m_draggingPointID) return;
  m_draggingPointID = kNoFinger;
  m_mergeWidget->IsBetweenStages() ? m_mergeWidget->HideTargets() : Drop();
}

// The plant may come to wait, or one that it drives off. New items that he has asked for before would replace it.
void BattleMergeDragCtrl::Drop() {
  m_mergeWidget->KeepWaiting();
  m_mergeWidget->TryCollision(*m_curMoveItem);
  RefreshItem();
}

void BattleMergeDragCtrl::DragOn() {
  if (!m_curMoveItem) return;
  const PlantEntity* plant = BattleBoard().GetPlantEntityInSelfGrid(m_curMoveItem->Data().BronGridIdx);
  RefreshItem();
  if (!plant) return;
  m_plantActor = ActorManager::Instance().GetActorByID(plant->ActorID);
  OnItemDrag({m_draggingPointID, m_mergeWidget->DragPlace(), {}, {}});
  if (m_curMoveItem && !Pointer::IsDown(m_draggingPointID)) Drop();
}

void BattleMergeDragCtrl::OnTap(const PointerEvent& event) {
  if (m_plantActor && !m_curMoveItem && event.Finger == m_draggingPointID) ShowTip();
}

void BattleMergeDragCtrl::ShowTip() {
  constexpr int32_t kSysSoundComClick = 200;
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundComClick);
  ShowBattleTip(*std::exchange(m_plantActor, nullptr));
}

void BattleMergeDragCtrl::RefreshItem() {
  if (m_plantActor) m_plantActor->Model().SetShade({});
  m_plantActor = nullptr;
  if (!m_curMoveItem) return;
  m_mergeWidget->HideTargets();
  m_mergeWidget->ClearView(false);
  if (m_mergeWidget->IsBetweenStages()) return;
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
  m_mergeWidget->FreeItemToPool(std::exchange(m_curMoveItem, nullptr));
}

void BattleMergeDragCtrl::OnUpdate() {
  if (m_mergeWidget->IsBetweenStages() || Clock::Scale() <= 0) return;
  if (m_plantActor && !CanBeDragged()) {
    m_curMoveItem ? Drop() : ShowTip();  // a plant that is held fast can't be dragged, but its tip opens
  } else if (!Pointer::IsDown(m_draggingPointID) || (m_curMoveItem && !m_plantActor)) {
    RefreshItem();  // so also when the plant has died under the finger
  }
}
