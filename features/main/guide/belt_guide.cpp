#include "features/main/guide/belt_guide.h"

#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/time/game_time.h"
#include "features/battle/hud/battle_hud.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"

namespace {

// Whether the plant can stand on that cell alone, or merges there. It would change places with any other plant,
// and the guide would begin again without end.
bool CanStay(const BattleCore::BattlePlayer& player, BattleCore::BattleItemData& plant, int32_t cell) {
  if (plant.CheckCanMerge(player.m_plantMgr->GetPlantEntityByGridIdx(cell))) return true;
  BattleCore::OrderedList<int32_t> covered;
  player.m_mergeMgr->GetItemOccupyGrid(cell, plant.GraphData(), covered);
  for (int32_t each : covered) {
    if (!player.m_mapGridMgr->GridIsEmpty(each)) return false;
  }
  return true;
}

// The cell where the item can go; -1 for none, and for what waits for an advert.
int32_t PlaceFor(uint32_t uid) {
  constexpr int32_t kFirstLockedCell = 5;
  const BattleCore::BattlePlayer& player = *ShownBattle().GetCurBattlePlayer();
  const int32_t cell = player.m_mergeMgr->FindItemCanMoveGridIdx(uid, kFirstLockedCell);
  if (cell < 0) return cell;
  BattleCore::BattleItemData& item = *player.m_mergeMgr->GetItemDataByUid(uid);
  return !item.CurLockByAd && (!item.IsPlant() || CanStay(player, item, cell)) ? cell : -1;
}
bool HasPlace(uint32_t uid) { return PlaceFor(uid) >= 0; }

bool AnyHasPlace(const BattleCore::BattlePlayer& player) {
  for (const auto& item : player.m_mergeMgr->AllAwitingItemDatas()) {
    if (HasPlace(item->Uid)) return true;
  }
  return false;
}

}  // namespace

ForceGuideSubCtrl::ForceGuideSubCtrl(int32_t stepAfterRefresh) : m_specSkipIdWhenRefresh(stepAfterRefresh) {
  constexpr float kFirstWait = 0.5f;
  m_saveEndTime = GameTime::time + kFirstWait;
  GameEvent::AddListener<&ForceGuideSubCtrl::OnGenNextItems>(IBattleLogicEvent_Event::OnGenNextItems, this);
  UISys::Mgr().ShowWindowAsync<ForceGuideUI>({}, false, false);
  UISys::Mgr().GetWindow<ForceGuideUI>()->InitCtrlByOther();
}

ForceGuideSubCtrl::~ForceGuideSubCtrl() {
  GameEvent::RemoveListener<&ForceGuideSubCtrl::OnGenNextItems>(IBattleLogicEvent_Event::OnGenNextItems, this);
  if (m_specSkipIdWhenRefresh == 0 && BattleHud::Open()) BattleHud::Open()->ShowHideWaveBornNode(true);
}

void ForceGuideSubCtrl::OnGenNextItems() { ForceGuide().DoNextSequence(m_specSkipIdWhenRefresh); }

void ForceGuideSubCtrl::OnUpdate() {
  if (GameTime::time <= m_saveEndTime) return;
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (!player || !AnyHasPlace(*player)) return ForceGuide().DoNextSequence(-1);
  MergeBoard* board = BattleHud::Open() ? BattleHud::Open()->Board() : nullptr;
  if (!board) return;
  if (board->IsWishPoolShown()) return HideHand();
  const uint32_t dragged = board->GetCurDragItemUid();
  if (dragged != 0 && dragged == m_curShowItemUid) return;  // the player is doing what the hand shows
  const MergeBoard::First first = board->GetFirstItemUidAndPos(HasPlace);
  if (first.uid != 0) PointAt(first.uid, first.place);
}

// Hides the hand until the player sees the board again.
void ForceGuideSubCtrl::HideHand() {
  const Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>();
  if (std::exchange(m_curShowItemUid, 0) != 0 && window) window->HideArrow();
}

void ForceGuideSubCtrl::PointAt(uint32_t uid, Vec3 place) {
  constexpr float kPause = 0.6f;
  const Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>();
  const int32_t cell = PlaceFor(uid);
  if (!window || cell < 0) return;
  if (m_curShowItemUid != 0 && m_curShowItemUid != uid) {
    m_curShowItemUid = 0;
    m_saveEndTime = GameTime::time + kPause;
    return window->HideArrow();
  }
  const bool isNew = m_curShowItemUid != uid || m_curShowTargetGridIdx != cell;
  window->JustGuideMoveArrow(place, BattleHud::Open()->Board()->GetMoveGridPosByItemID(cell), isNew);
  m_curShowItemUid = uid;
  m_curShowTargetGridIdx = cell;
}
