#include "features/merge_board/merge_board.h"

#include <algorithm>

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/actor/plant_intg_info.h"
#include "client/audio/audio_sys.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "ui/window/ui_sys.h"

using namespace BattleCore;

namespace {
BattleCoreSys& Core() { return BattleCoreSys::Instance(); }
MapGridItemMgr& Board() { return MapGridItemMgr::Instance(); }
}  // namespace

void BattleMergeUIWidget::RegisterEvent() {
  AddUIEvent<&BattleMergeUIWidget::OnAwaitingItemInit>(IBattleLogicEvent_Event::OnAwaitingItemInit);
  AddUIEvent<&BattleMergeUIWidget::OnAwaitingItemChg>(IBattleLogicEvent_Event::OnAwaitingItemChg);
  AddUIEvent<&BattleMergeUIWidget::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattleMergeUIWidget::OnItemMergeSucc>(IBattleLogicEvent_Event::OnItemMergeSucc);
  AddUIEvent<&BattleMergeUIWidget::RefreshRefreshBtn>(IBattleLogicEvent_Event::OnGoldChange);
  AddUIEvent<&BattleMergeUIWidget::RefreshRefreshBtn>(IBattleLogicEvent_Event::OnRefreshRequiredGoldChg);
  AddUIEvent<&BattleMergeUIWidget::RefreshRefreshBtn>(IBattleLogicEvent_Event::OnFreeRefrshIemCntChange);
}

void BattleMergeUIWidget::OnCreate() {
  if (BattleHud* hud = BattleHud::Open()) {
    EventTrigger& field = hud->GetMergeDragCtrlUI()->GetOrAdd<EventTrigger>();
    field.Down.Add<&BattleMergeUIWidget::OnFieldDown>(this);
    field.Drag.Add<&BattleMergeUIWidget::OnFieldDrag>(this);
    field.EndDrag.Add<&BattleMergeUIWidget::OnFieldUp>(this);
  }
  BattleCoreSys::OnLeaveBattle.Add<&BattleMergeUIWidget::OnLeaveBattle>(this);
  OnAwaitingItemChg(false);
}

// What lies here belongs to the battle; the next stage brings its own.
void BattleMergeUIWidget::OnLeaveBattle() {
  if (const Item dragged = std::exchange(m_curDragItem, nullptr)) FreeItemToPool(dragged);
  while (!m_allAwaitItem.empty()) FreeItemToPool(Item(m_allAwaitItem.begin()->second));
  for (const Item& item : m_itemPool) item->LetGo();
  m_pressedActor = 0;
}

void BattleMergeUIWidget::OnDestroy() {
  BattleCoreSys::OnLeaveBattle.Remove<&BattleMergeUIWidget::OnLeaveBattle>(this);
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
  TakePlaces();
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

// What waits keeps its place until it is gone, also while it is dragged. New things take the first free one.
void BattleMergeUIWidget::TakePlaces() {
  const auto& waiting = Core().GetCurBattlePlayer()->m_mergeMgr->AllAwitingItemDatas();
  const auto isWaiting = [&](uint32_t uid) {
    return std::any_of(waiting.Items().begin(), waiting.Items().end(),
                       [&](const auto& data) { return data->Uid == uid; });
  };
  for (uint32_t& uid : m_places) uid = isWaiting(uid) ? uid : 0;
  for (const Ref<BattleItemData>& data : waiting) {
    if (std::find(m_places.begin(), m_places.end(), data->Uid) != m_places.end()) continue;
    const auto free = std::find(m_places.begin(), m_places.end(), 0u);
    if (free == m_places.end()) {
      m_places.push_back(data->Uid);
    } else {
      *free = data->Uid;
    }
  }
  while (!m_places.empty() && m_places.back() == 0) m_places.pop_back();
}

BattleMergeUIWidget::Place BattleMergeUIWidget::PlaceAt(size_t index) const {
  constexpr float kWidth = 470, kGap = 6, kLargest = 112;
  constexpr size_t kLeast = 4;  // seen, also when nothing lies there
  const float step = kWidth / static_cast<float>(std::max(m_places.size(), kLeast));
  return {step * (static_cast<float>(index) + 0.5f) - kWidth / 2, std::min(step - kGap, kLargest)};
}

void BattleMergeUIWidget::LayOut() {
  constexpr size_t kLeast = 4;
  const size_t count = std::max(m_places.size(), kLeast);
  while (m_placeImages.size() < count) m_placeImages.push_back(m_imgPlace->GetNode()->Clone(m_tfPlaces.Get()));
  for (size_t i = 0; i < m_placeImages.size(); ++i) {
    const Place place = PlaceAt(i);
    m_placeImages[i]->SetActive(i < count);
    m_placeImages[i]->GetRect()->Anchored = {place.x, 0};
    m_placeImages[i]->GetRect()->SizeDelta = {place.size, place.size};
    const auto item = i < m_places.size() ? m_allAwaitItem.find(m_places[i]) : m_allAwaitItem.end();
    if (item != m_allAwaitItem.end()) item->second->Rest(place.x, place.size);
  }
}

// Those that would merge with what is dragged get a golden frame; with none nobody has one.
void BattleMergeUIWidget::MarkPartners(const BattleMergeUIItem* dragged) {
  Board().MarkMergePartners(dragged && dragged->IsPlant() ? &dragged->Data() : nullptr);
  for (const auto& [uid, item] : m_allAwaitItem) {
    item->m_goMergeMark->SetActive(dragged && dragged->IsPlant() && item->IsPlant() &&
                                   item->Data().CheckCanMerge(&dragged->Data()));
  }
}

// The best moment of the game: each level sounds a tone higher.
void BattleMergeUIWidget::OnItemMergeSucc(const PlayerMergeItemSuccParam* merged) {
  constexpr int32_t kSound = 3010, kHighest = 3015;
  int32_t level = 2;
  if (const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(merged->plantActorId)) {
    level = static_cast<PlantEntity&>(actor->Entity()).MergeLv();
    if (PlantIntgInfo* info = actor->GetNode()->Get<PlantIntgInfo>()) info->ShowMergeSuccEffect();
    for (MapGridItem* cell : Board().GetGridsOfPlant(merged->playerId, merged->plantActorId)) {
      cell->ShowMergeSuccEffect();
    }
  } else if (const auto item = m_allAwaitItem.find(merged->ItemUid); item != m_allAwaitItem.end()) {
    level = item->second->Data().MergeLv;
    item->second->ShowMergeSuccEffect();
  }
  AudioSys::GameMgr().PlayAudioEffect(std::min(kSound + std::max(level, 2), kHighest));
}

BattleMergeUIWidget::Item BattleMergeUIWidget::GetItemByID(uint32_t itemId) {
  for (const auto& [uid, item] : m_allAwaitItem) {
    if (static_cast<uint32_t>(item->Data().ItemID) == itemId) return item;
  }
  return nullptr;
}

MergeBoard::First BattleMergeUIWidget::GetFirstItemUidAndPos() {
  if (m_allAwaitItem.empty()) return {};
  const auto& [uid, item] = *m_allAwaitItem.begin();
  return {uid, item->m_go->WorldPosition()};
}

Vec3 BattleMergeUIWidget::GetMoveGridPosByItemID(int32_t cell) {
  const MapGridItem* item = Board().GetSelfGridItem(cell);
  return item && item->Go ? UISys::Instance().ConvertToUISpace(item->Go->WorldPosition()) : Vec3();
}

void BattleMergeUIWidget::RefreshRefreshBtn() {
  const BattlePlayer* player = Core().GetCurBattlePlayer();
  if (!player) return;
  const int32_t price = player->m_mergeMgr->RefreshRequiredGold();
  const bool isFree = player->m_mergeMgr->FreeRefreshCnt() > 0;
  m_goRefreshRight->SetActive(!isFree);
  m_goFree->SetActive(isFree);
  m_textRefreshGoldNum->SetText(std::to_string(price));
  m_textRefreshGoldNum->Tint = player->Gold() < price ? Color{255, 0, 0, 255} : Color();
}

void BattleMergeUIWidget::OnClickRefreshBtn() {
  constexpr int32_t kNotEnoughGold = 21001325;
  const float interval = ParamConfigMgr::Instance().GetFloatParam(::FuncIdDef::BattleMainRefreshBtnInvite);
  if (m_oldRefreshTime >= 0 && Clock::UnscaledTime() <= m_oldRefreshTime + interval) return;
  m_oldRefreshTime = Clock::UnscaledTime();
  Core().CheckBattleGoldEnough() ? Core().GenNextItems() : ShowTip(kNotEnoughGold);
}

void InGame_merge_board() { AddHudWidget<BattleMergeUIWidget>(kEveryMode, HudPlace::Merge); }
