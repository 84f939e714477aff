/*
 * Shows one cell by switching named child nodes of its asset and by changing their sprites. Parts
 * are looked up by name on each call and a missing one is skipped, so a cell without its asset
 * takes the same calls and still keeps LockState. That flag is set by RefreshGridLockState and
 * read by SetEditorGridMode and by the board's drag checks.
 */
#include "client/battle/board/map_grid_item.h"

#include "battle/board/map_grid_entity.h"
#include "core/resources/vq_resources.h"
#include "engine/ui/sprite.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/tables/level_cfg_mgr.h"

namespace {
constexpr char kIcon[] = "item/GridIcon", kState[] = "item/StateGrid", kOk[] = "item/OkGrid",
               kNo[] = "item/NoGrid", kLock[] = "item/LockGrid", kMerge[] = "item/MergeGrid",
               kArea[] = "item/EffGrid";
constexpr uint32_t kMerged = 7, kNewState[] = {651, 665};
constexpr Color kWhite{}, kHalfGrey{128, 128, 128, 255};
}  // namespace

MapGridItem::MapGridItem(Node& parent, const std::string& resPath, int32_t idx, Vec3 position)
    : Idx(idx), Go(VqResources::AllocGameObject(resPath, &parent)) {
  if (!Go) return;
  Go->SetPosition(position);
}

void MapGridItem::Show(std::string_view name, bool isOn) {
  if (Node* part = Part(name)) part->SetActive(isOn);
}

void MapGridItem::SetIcon(const std::string& picture) {
  if (Node* icon = Part(kIcon)) icon->Get<Sprite>()->SetSprite(picture);
}

void MapGridItem::UpdatGridPlacedState(GridPlacedState state) {
  Show(kOk, state == GridPlacedState::CanPlaced);
  Show(kNo, state == GridPlacedState::UnPlacable);
  if (Node* icon = Part(kIcon)) {
    // Base and UnPlacable both put the plain tint back, so no state leaves the grey behind.
    icon->Get<Sprite>()->Tint = state == GridPlacedState::CanPlaced ? kHalfGrey : kWhite;
  }
}

void MapGridItem::RefreshGridLockState(bool isLock) {
  LockState = isLock;
  Show(kIcon, !isLock);
  if (Node* icon = Part(kIcon)) icon->Get<Sprite>()->Tint = kWhite;
}

void MapGridItem::SetEditorGridMode(bool isOn) {
  // A repeated call ends here, so drop marks are cleared only when the mode really changes.
  if (std::exchange(m_isEditorGridMode, isOn) == isOn) return;
  Show(kLock, isOn && LockState);
  // A locked cell that has just got its lock is done. Other cells, and all cells when the mode
  // ends, lose their drop marks.
  if (isOn && LockState) return;
  Show(kOk, false);
  Show(kNo, false);
}

void MapGridItem::SetMergeMark(bool isOn) { Show(kMerge, isOn); }
void MapGridItem::UpdateEffectBgActive(bool isOn) { Show(kArea, isOn); }

Handle<EffectObject> MapGridItem::ShowEffect(uint32_t effectId) const {
  EffectParam effect = EffectSys::CommonEffect(effectId);
  effect.Limit = EffectNumLimitType::MergeEffect;
  effect.Force = true;
  return Go ? EffectSys::Instance().CreateWorldPosEffect(effect, Go->WorldPosition()) : nullptr;
}

void MapGridItem::ShowMergeSuccEffect() {
  // Ends the effect of an earlier merge here, whose handle would be lost otherwise.
  EffectSys::DestroyEffect(m_mergeEffect);
  m_mergeEffect = ShowEffect(kMerged);
}

void MapGridItem::SetGridState(uint32_t state, bool isNew) {
  const auto row = state != 0 ? LevelTables().GetMapGridStateConfig(state) : nullptr;
  const bool isShown = row && !row->UnActivateIcon.empty();
  Show(kState, isShown);
  // State 0, an unknown row and a row without a picture end here with the part hidden, without
  // flash or tip.
  if (!isShown || !Part(kState)) return;
  Part(kState)->Get<Sprite>()->SetSprite(row->UnActivateIcon);
  if (!isNew) return;
  for (uint32_t effect : kNewState) ShowEffect(effect);
  GameEvent::Get<IBattleLogicEvent>().OnGridStateShowTips(static_cast<BattleCore::MapGridState>(state));
}
