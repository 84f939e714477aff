#include "features/battle/merge_board/item_places.h"

#include <algorithm>

#include "battle/level/battle_level_logic.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/util/vq_zunda_util.h"
#include "engine/motion/tween.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/text/param_config_mgr.h"

using BattleCore::BattleFuncParamData;

namespace {
constexpr float kSeconds = 0.3f;  // to another place of the row

const BattleFuncParamData* BeltOfLevel() {
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  return level ? level->GetCurBattleParamData() : nullptr;
}
}  // namespace

float BeltMoveSpeed() {
  constexpr float kWithoutLevel = 100;
  if (!BeltOfLevel()) return kWithoutLevel;
  const bool isBoss =
      ShownBattle().GetCurBattleLevelLogicType() == BattleCore::BattleLevelLogicType::CrossWorldBossType;
  return ParamConfigMgr::Instance().GetFloatParam(isBoss ? FuncIdDef::CrossBossMoveBeltSpeed
                                                         : FuncIdDef::ThreeStarMoveBeltSpeed);
}

void BattleMergeUISortItemPos::OnCreate(float maxWidth, bool isBeltMode) {
  m_maxWidth = maxWidth;
  m_isBeltMode = isBeltMode;
  m_isPauseMoveBelt = false;
  m_beltMoveSpeed = BeltMoveSpeed();
  if (const BattleFuncParamData* belt = BeltOfLevel())
    m_beltMaxCnt = static_cast<size_t>(belt->MoveBeltMaxItemCnt);
}

void BattleMergeUISortItemPos::OnDestroy() {
  for (const Item& item : m_sortingItems) Tween::Cancel(item->m_go.Get());
  m_sortingItems.clear();
  m_newItems.clear();
}

// The middle of one of `count` places side by side.
float BattleMergeUISortItemPos::SlotX(size_t index, size_t count) const {
  return m_maxWidth / static_cast<float>(count) * (static_cast<float>(index) + 0.5f) - m_maxWidth / 2;
}

// Where new items enter: behind the last one that came in.
float BattleMergeUISortItemPos::EntranceX() const {
  constexpr float kBeyondEnd = 100, kApart = 125;
  float x = m_maxWidth / 2 + kBeyondEnd;
  for (const Item& item : m_sortingItems) x = std::max(x, item->m_go->Position().x + kApart);
  return x;
}

void BattleMergeUISortItemPos::AddItem(Item item, bool initPos) {
  // An item that comes back from the field takes the first place of the belt.
  const bool isFirst = m_isBeltMode && item->Data().FromGridIdx >= 0;
  m_sortingItems.insert(isFirst ? m_sortingItems.begin() : m_sortingItems.end(), item);
  m_newItems.push_back(item);
  if (initPos) item->m_go->SetPosition({m_isBeltMode ? EntranceX() : 0, 0, 0});
  if (m_isBeltMode) MoveBelt();
  m_needsLayout = !m_isBeltMode;
}

void BattleMergeUISortItemPos::RemoveItem(Item item) {
  std::erase(m_sortingItems, item);
  std::erase(m_newItems, item);
  if (m_isBeltMode) MoveBelt();
  m_needsLayout = !m_isBeltMode;
}

void BattleMergeUISortItemPos::OnUpdate() {
  if (!std::exchange(m_needsLayout, false)) return;
  RefreshPos();
  RefreshRotate();
}

// --- The belt

// Each item goes on to its place from where it is.
void BattleMergeUISortItemPos::MoveBelt() {
  m_isPauseMoveBelt = CheckIsCurBeltItemLimitMax();
  for (size_t i = 0; i < m_sortingItems.size(); ++i) {
    const Item item = m_sortingItems[i];
    if (i >= m_beltMaxCnt) return StopFullBelt();
    const float x = SlotX(i, m_beltMaxCnt), way = item->m_go->Position().x - x;
    const bool isFromField = !item->IsInBelt && item->Data().FromGridIdx >= 0;
    const float seconds = way <= 0 || isFromField ? kSeconds : way / m_beltMoveSpeed;
    item->LeanTweenToLocPos(x, seconds, Delegate<void()>::Fn(item.Get(), [this, item] { OnItemArrived(item); }));
  }
  if (!m_isPauseMoveBelt) GameEvent::Get<IBattleUI>().OnSetMoveBeltPause(false);
}

void BattleMergeUISortItemPos::OnItemArrived(Item item) {
  item->IsInBelt = true;
  const bool isLast = m_sortingItems.size() == m_beltMaxCnt && m_sortingItems.back() == item;
  if (isLast && m_isPauseMoveBelt) GameEvent::Get<IBattleUI>().OnSetMoveBeltPause(true);
}

// There are more items than places: the belt stops.
void BattleMergeUISortItemPos::StopFullBelt() {
  SpreadEvenly();
  GameEvent::Get<IBattleUI>().OnSetMoveBeltPause(true);
}

void BattleMergeUISortItemPos::SpreadEvenly() {
  for (size_t i = 0; i < m_sortingItems.size(); ++i) {
    m_sortingItems[i]->LeanTweenToLocPos(SlotX(i, m_sortingItems.size()), kSeconds);
  }
}

// --- The row

// Items stay in the order in which they lie there: one that was let go between two others stays between them. When
// there are too many for the row, they lie closer together.
void BattleMergeUISortItemPos::RefreshPos() {
  constexpr float kGap = 40;
  std::stable_sort(m_sortingItems.begin(), m_sortingItems.end(), [](const Item& a, const Item& b) {
    const float x = a->m_go->WorldPosition().x, other = b->m_go->WorldPosition().x;
    return x == other ? a->Uid() < b->Uid() : x < other;
  });
  const auto widthOf = [](const Item& item) {
    return (BattleMergeUIItem::kCell + kGap) * static_cast<float>(item->Data().GraphData().W);
  };
  float whole = 0;
  for (const Item& item : m_sortingItems) whole += widthOf(item);
  const float closer = std::min(1.0f, m_maxWidth / whole);
  float x = -whole / 2;
  for (const Item& item : m_sortingItems) {
    item->LeanTweenToLocPos((x + widthOf(item) / 2) * closer, kSeconds);
    x += widthOf(item);
  }
}

void BattleMergeUISortItemPos::RefreshRotate() {
  const float range = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::BattleMergeBagItemRotateValue);
  for (const Item& item : m_newItems) {
    // What lay askew in the last stage stays as it is.
    if (item->m_go->Rotation == Quat()) item->LeanTweenRotateZ(VqZundaUtil::RandomRangeFloat(-range, range));
  }
  m_newItems.clear();
}
