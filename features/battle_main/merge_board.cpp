#include "features/battle_main/merge_board.h"

#include <algorithm>

#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"

using namespace BattleCore;

namespace {
BattleCoreSys& Core() { return BattleCoreSys::Instance(); }
}  // namespace

void BattleMergeUIWidget::RegisterEvent() {
  AddUIEvent<&BattleMergeUIWidget::OnAwaitingItemInit>(IBattleLogicEvent_Event::OnAwaitingItemInit);
  AddUIEvent<&BattleMergeUIWidget::OnAwaitingItemChg>(IBattleLogicEvent_Event::OnAwaitingItemChg);
  AddUIEvent<&BattleMergeUIWidget::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattleMergeUIWidget::RefreshRefreshBtn>(IBattleLogicEvent_Event::OnGoldChange);
  AddUIEvent<&BattleMergeUIWidget::RefreshRefreshBtn>(IBattleLogicEvent_Event::OnRefreshRequiredGoldChg);
  AddUIEvent<&BattleMergeUIWidget::RefreshRefreshBtn>(IBattleLogicEvent_Event::OnFreeRefrshIemCntChange);
}

void BattleMergeUIWidget::OnCreate() { OnAwaitingItemChg(false); }

void BattleMergeUIWidget::OnDestroy() {
  if (m_curDragItem) BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
}

void BattleMergeUIWidget::OnUpdate() {
  if (std::exchange(m_needsLayout, false)) LayOut();
}

// What the player drags is left alone; he is told with the next change.
void BattleMergeUIWidget::OnAwaitingItemChg(bool) {
  const BattlePlayer* player = Core().GetCurBattlePlayer();
  if (!player) return;
  std::map<uint32_t, Item> old = m_allAwaitItem;
  for (const Ref<BattleItemData>& data : player->m_mergeMgr->AllAwitingItemDatas()) {
    old.erase(data->Uid);
    const bool isDragged =
        m_curDragItem && m_curDragItem->PlantActorID == 0 && m_curDragItem->Data().Uid == data->Uid;
    if (data->CurLockByAd || isDragged) continue;
    Item& item = m_allAwaitItem[data->Uid];
    if (!item) item = GenItem(m_rectWeaponItemRoot);
    item->SetData(data);
  }
  for (const auto& [uid, item] : old) FreeItemToPool(item);
  m_needsLayout = true;
  RefreshRefreshBtn();
}

BattleMergeUIWidget::Item BattleMergeUIWidget::GenItem(Handle<Node> parent) {
  Item item;
  if (m_itemPool.empty()) {
    item = CreateWidgetByPrefab<BattleMergeUIItem>(m_itemBagItem, m_tfItemPoolRoot);
    item->BindBeginDragEvent(BattleMergeUIItem::Drag::Of<&BattleMergeUIWidget::OnItemBeginDrag>(this));
    item->BindDragEvent(BattleMergeUIItem::Drag::Of<&BattleMergeUIWidget::OnItemDrag>(this));
    item->BindEndDragEvent(BattleMergeUIItem::Drag::Of<&BattleMergeUIWidget::OnItemEndDrag>(this));
  } else {
    item = m_itemPool.back();
    m_itemPool.pop_back();
  }
  item->PlantActorID = 0;
  item->m_go->SetParent(parent.Get(), false);
  item->m_go->SetPosition({});
  return item;
}

void BattleMergeUIWidget::FreeItemToPool(Item item) {
  std::erase_if(m_allAwaitItem, [&](const auto& each) { return each.second == item; });
  Tween::Cancel(item->m_go.Get());
  item->m_go->SetParent(m_tfItemPoolRoot.Get(), false);
  m_itemPool.push_back(item);
  m_needsLayout = true;
}

// A row in the middle, in the order in which the items lie there.
void BattleMergeUIWidget::LayOut() {
  constexpr float kGap = 40, kMaxWidth = 750;
  std::vector<Item> row;
  float total = 0;
  for (const auto& [uid, item] : m_allAwaitItem) {
    row.push_back(item);
    total += (BattleMergeUIItem::kCellSize + kGap) * static_cast<float>(item->Width());
  }
  std::stable_sort(row.begin(), row.end(), [](const Item& a, const Item& b) {
    return a->m_go->WorldPosition().x < b->m_go->WorldPosition().x;
  });
  const float squeeze = std::min(1.0f, kMaxWidth / total);
  float x = -total / 2 * squeeze;
  for (const Item& item : row) {
    const float width = (BattleMergeUIItem::kCellSize + kGap) * static_cast<float>(item->Width()) * squeeze;
    item->LeanTweenToLocPos(x + width / 2, 0);
    x += width;
  }
}

void BattleMergeUIWidget::RefreshRefreshBtn() {
  const BattlePlayer* player = Core().GetCurBattlePlayer();
  if (!player) return;
  const int32_t price = player->m_mergeMgr->RefreshRequiredGold();
  m_goRefreshRight->SetActive(player->m_mergeMgr->FreeRefreshCnt() <= 0);
  m_textRefreshGoldNum->SetText(std::to_string(price));
  m_textRefreshGoldNum->Tint = player->Gold() < price ? Color{255, 0, 0, 255} : Color();
}

void BattleMergeUIWidget::OnClickRefreshBtn() {
  constexpr int32_t kNotEnoughGold = 21001325;
  const float interval = ParamConfigMgr::Instance().GetFloatParam(::FuncIdDef::BattleMainRefreshBtnInvite);
  if (m_oldRefreshTime >= 0 && Clock::SinceStart() <= m_oldRefreshTime + interval) return;
  m_oldRefreshTime = Clock::SinceStart();
  Core().CheckBattleGoldEnough() ? Core().GenNextItems() : ShowTip(kNotEnoughGold);
}
