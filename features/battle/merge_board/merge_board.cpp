#include "features/battle/merge_board/merge_board.h"

#include <algorithm>

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/core/battle.h"
#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/actor/plant_intg_info.h"
#include "client/audio/audio_sys.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "engine/ui/pointer.h"
#include "features/battle/merge_board/board_buttons.h"
#include "features/battle/merge_board/board_effects.h"
#include "features/battle/merge_board/record_ticker.h"
#include "features/battle/merge_board/wish_pool.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattleItemData;
using BattleCore::BattleLevelLogicType;
using BattleCore::BattlePlayer;
using BattleCore::PlantEntity;

namespace {

bool IsWaiting(uint32_t uid) {
  const BattlePlayer* player = OwnBattlePlayer();
  return player && player->m_mergeMgr->GetItemDataByUid(uid);
}

bool HasBelt(BattleLevelLogicType type) {
  return type == BattleLevelLogicType::ThreeStarType || type == BattleLevelLogicType::CrossWorldBossType;
}

}  // namespace

void BattleMergeUIWidget::BindMemberProperty() {
  m_offers = CreateWidget<MergeOffers>(m_tfHybridMergeRoot);
  m_buttons = CreateWidget<MergeBoardButtons>(m_rectBtnRoot);
  m_effects = CreateWidget<BoardEffects>(Handle<Node>(m_tfEffectRoot));
  CreateWidget<RecordTicker>(Handle<Node>(m_textWishRecord->GetNode()));
}

void BattleMergeUIWidget::RegisterEvent() {
  using Self = BattleMergeUIWidget;
  using L = IBattleLogicEvent_Event;
  AddUIEvent<&Self::OnAwaitingItemInit>(L::OnAwaitingItemInit);
  AddUIEvent<&Self::OnAwaitingItemChg>(L::OnAwaitingItemChg);
  AddUIEvent<&Self::OnGenNextItems>(L::OnGenNextItems);
  AddUIEvent<&Self::OnGameplayStart>(L::OnGameplayStart);
  AddUIEvent<&Self::DragOn>(L::AfterBattleStart);
  AddUIEvent<&Self::OnItemUnlockByADSucc>(L::OnItemUnlockByADSucc);
  AddUIEvent<&Self::OnItemMergeSucc>(L::OnItemMergeSucc);
  AddUIEvent<&Self::OnItemPutSucc>(L::OnItemPutSucc);
  AddUIEvent<&Self::RefreshPlantCount>(L::OnPlayerPlantEntityCntChg);
  AddUIEvent<&Self::OnGPSkillSwallowingPlant>(L::OnGPSkillSwallowingPlant);
  AddUIEvent<&Self::OnCloseWatchAD>(IBattleUI_Event::OnClickCloseWatchADUI);
  AddUIEvent<&Self::OnRefreshPlantMergeLv>(IBattleUI_Event::OnRefreshPlantMergeLv);
  AddUIEvent<&Self::OnGuideFinish>(IBattleUI_Event::OnGuideFinish);
}

void BattleMergeUIWidget::OnCreate() {
  BattleCoreSys::OnLeaveBattle.Add<&BattleMergeUIWidget::OnLeaveBattle>(this);
  InitWidgetByLogicType();
  m_lines.Open(*this, m_rectEffect);
  m_dragCtrl.Init(*this);
  m_offers->Init(*this);
  m_buttons->Init(*this);
  RefreshPlantCount();
  OnAwaitingItemInit();
}

void BattleMergeUIWidget::InitWidgetByLogicType() {
  constexpr float kWidth = 750, kLower = 100;
  const BattleLevelLogicType type = ShownBattle().GetCurBattleLevelLogicType();
  if (HasBelt(type)) m_beltWidget = CreateWidgetByType<BattleBeltUIWidget>(m_tfOtherWidget);
  m_rectAwaitItemRoot = IsBeltMode() ? m_beltWidget->m_rectWeaponItemRoot : m_rectWeaponItemRoot;
  m_tfCurMoveRoot = IsBeltMode() ? m_beltWidget->m_tfMoveRoot : m_tfMoveRoot;
  if (IsBeltMode()) m_tfHybridMergeRoot->GetRect()->Anchored.y -= kLower;
  m_rectBkg->SetActive(!IsBeltMode());
  m_tfWishPool->SetActive(false);
  m_goLimitCntInfo->SetActive(type == BattleLevelLogicType::ElementTowerType);
  m_sortItemPosHelper.OnCreate(kWidth, IsBeltMode());
}

void BattleMergeUIWidget::OnDestroy() {
  BattleCoreSys::OnLeaveBattle.Remove<&BattleMergeUIWidget::OnLeaveBattle>(this);
  OnLeaveBattle();
  m_sortItemPosHelper.OnDestroy();
}

// Battles over the relay have one stage only. A tower's floor leads to the next one without a result window.
bool BattleMergeUIWidget::IsBetweenStages() const {
  const BattleCoreSys& battle = ShownBattle();
  return battle.IsCurrBattleFinish() && !battle.IsInRelayBattle() &&
         !UISys::Mgr().GetUIWindowByType("BattleResultUI");
}

// Waiting items belong to the battle that ends; the next stage brings its own. They get the same nodes again, as a
// finger may be on one already.
void BattleMergeUIWidget::OnLeaveBattle() {
  m_dragCtrl.RefreshItem();
  if (m_dragDummyItem) DropCopy();
  PutDraggedBack();
  HideTargets();
  m_goneUntil = m_backUntil = 0;
  m_drops.clear();
  m_isRefreshDue = false;
  for (const auto& [uid, item] : m_allAwaitItem) m_places[uid] = {item->m_go->Position(), item->m_go->Rotation};
  while (!m_allAwaitItem.empty()) FreeItemToPool(Item(m_allAwaitItem.rbegin()->second));
  for (const Item& item : m_itemPool) item->LetGo();
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
}

void BattleMergeUIWidget::OnUpdate() {
  const double time = ShownBattle().GetBattleTime();
  m_now += std::clamp(time - std::exchange(m_battleTime, time), 0.0, kLongestFrame);
  m_sortItemPosHelper.OnUpdate();
  m_dragCtrl.OnUpdate();
  m_flewIn.Update();
  m_replaced.Update();
  if (!Pointer::IsDown(m_finger)) {
    m_goDisableClickingMask->SetActive(false);
    if (m_dragDummyItem) DropCopy();  // its item has gone from the belt meanwhile, and hears of no finger
    PutDraggedBack();
  }
  FollowDrops();
}

// --- What waits

void BattleMergeUIWidget::OnGameplayStart() {
  OnAwaitingItemInit();
  RefreshPlantCount();
}

void BattleMergeUIWidget::OnAwaitingItemInit() {
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  for (const Ref<BattleItemData>& data : player->m_mergeMgr->AllAwitingItemDatas()) {
    if (GetCurDragItemUid() != data->Uid && !m_allAwaitItem.contains(data->Uid)) return OnAwaitingItemChg(false);
  }
}

// In a team the new things come a third of a second later. An old one that is lifted until then would look
// planted, and vanish.
void BattleMergeUIWidget::OnGenNextItems() { m_goneUntil = m_now + kAnswerSeconds; }

bool BattleMergeUIWidget::HasUnseen() const {
  return m_replaced || m_now < std::max(m_goneUntil, m_backUntil) || (m_flewIn && !m_allAwaitItem.empty());
}

void BattleMergeUIWidget::ReplaceWaiting() {
  m_isRefreshDue = !m_drops.empty();
  m_isRefreshDue ? OnGenNextItems() : ShownBattle().GenNextItems();
}
void BattleMergeUIWidget::KeepWaiting() {
  if (std::exchange(m_isRefreshDue, false)) m_goneUntil = 0;
}

// What the battle hasn't taken in time was refused, or the drop got lost on its way: nothing else brings it back.
void BattleMergeUIWidget::FollowDrops() {
  std::erase_if(m_drops, [](const auto& drop) { return !IsWaiting(drop.first); });
  if (std::erase_if(m_drops, [this](const auto& drop) { return m_now > drop.second; }) > 0) {
    KeepWaiting();
    m_flewIn.Restart();
    OnAwaitingItemChg(false);
  }
  if (m_isRefreshDue && m_drops.empty()) ReplaceWaiting();
}

// Shows the battle's list of waiting items as it is now. An item that the player drags, or has just let go over
// the board, is left alone.
void BattleMergeUIWidget::OnAwaitingItemChg(bool isFromClick) {
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  if (isFromClick) {
    m_goneUntil = 0;
    m_replaced.Restart();
  }
  if (m_sortItemPosHelper.IsPauseMoveBelt()) m_dragCtrl.RefreshItem();
  std::map<uint32_t, Item> old = m_allAwaitItem;
  const bool hasAdverts = AdData().CheckADIsOpen();
  for (const Ref<BattleItemData>& data : player->m_mergeMgr->AllAwitingItemDatas()) {
    if (data->CurLockByAd && !hasAdverts) continue;
    old.erase(data->Uid);
    if (GetCurDragItemUid() == data->Uid || m_drops.contains(data->Uid)) continue;
    const auto shown = m_allAwaitItem.find(data->Uid);
    if (shown == m_allAwaitItem.end()) {
      CreateNewItem(data, isFromClick);
    } else {
      shown->second->SetData(data);
      shown->second->RefreshDisplay();
    }
  }
  for (const auto& [uid, item] : old) FreeItemToPool(item);
  m_places.clear();  // what comes later is new, though a stage that begins anew may give it an old number
  m_offers->Refresh();
}

// A new item flies to its place from where it came: a cell of the field, or a monster that has dropped it.
void BattleMergeUIWidget::CreateNewItem(const Ref<BattleItemData>& data, bool isNewItem) {
  const Item item = GenItem();
  item->SetData(data);
  item->RefreshDisplay();
  const bool isFromCell = data->FromGridIdx >= 0,
             comesFlying = isFromCell || data->FromPos != BattleCore::TSVector::zero;
  if (comesFlying) {
    m_backUntil = 0;
    m_flewIn.Restart();
    item->m_go->SetParent(m_tfCurMoveRoot.Get());
    const bool isMirrored = OwnBattlePlayer()->FlipY;
    const BattleCore::MapInfo& map = ShownBattle().Logic()->GetMapInfo();
    const Vec3 from = isFromCell ? BattleCoreUtil::ToPlace(map.GridIdxToWorldPos(data->FromGridIdx, isMirrored)) +
                                       item->GetWorldCenterOffset()
                                 : BattleCoreUtil::ToPlace(data->FromPos);
    item->m_go->SetWorldPosition(UISys::Instance().ConvertToUISpace(from));
  }
  RefreshItem(item, !comesFlying, isNewItem && !comesFlying);
  // The next stage's row lies as the last one did: what he has let go over it merges with what he has seen there.
  const auto place = m_places.find(data->Uid);
  if (place == m_places.end()) return;
  item->m_go->SetPosition(place->second.Position);
  item->m_go->Rotation = place->second.Rotation;
}

void BattleMergeUIWidget::RefreshItem(Item item, bool initPos, bool isNewItem) {
  if (item->State() == ItemState::InAwait) return;
  if (item == m_curDragItem) m_curDragItem = nullptr;
  ChangeEditorBagMode(false);
  item->m_go->SetParent(m_rectAwaitItemRoot.Get());
  item->SetState(ItemState::InAwait);
  item->DisableAttackRange();
  item->CheckRefreshOutPlantEffect(isNewItem);
  item->SetTweenToLocPosUpdateAct(BattleMergeUIItem::Moved::Of<&BattleMergeUIWidget::OnItemMoved>(this));
  m_sortItemPosHelper.AddItem(item, initPos);
  m_allAwaitItem[item->Uid()] = item;
}

void BattleMergeUIWidget::ClearData(Item item) {
  if (item->State() != ItemState::InAwait) return;
  const auto shown = m_allAwaitItem.find(item->Uid());
  if (shown != m_allAwaitItem.end() && shown->second == item) m_allAwaitItem.erase(shown);
  m_sortItemPosHelper.RemoveItem(item);
}

void BattleMergeUIWidget::FreeItemToPool(Item item) {
  if (item->State() == ItemState::InPool) return;
  ClearData(item);
  item->SetState(ItemState::InPool);
  item->m_go->SetParent(m_tfItemPoolRoot.Get(), false);
  item->ClearCacheData();
  m_itemPool.push_back(item);
}

BattleMergeUIWidget::Item BattleMergeUIWidget::GenItem() {
  Item item;
  if (m_itemPool.empty()) {
    using Drag = BattleMergeUIItem::Drag;
    item = CreateWidgetByPrefab<BattleMergeUIItem>(m_itemBagItem, m_tfItemPoolRoot);
    item->BindBeginDragEvent(Drag::Of<&BattleMergeUIWidget::OnItemBeginDrag>(this));
    item->BindDragEvent(Drag::Of<&BattleMergeUIWidget::OnItemDrag>(this));
    item->BindEndDragEvent(Drag::Of<&BattleMergeUIWidget::OnItemEndDrag>(this));
  } else {
    item = m_itemPool.back();
    m_itemPool.pop_back();
  }
  item->PlaceWidth = m_sortItemPosHelper.PlaceWidth();
  item->SetState(ItemState::None);
  item->ResetPosAndRotate();
  return item;
}

void BattleMergeUIWidget::AddToMoveing(Item item) {
  ClearData(item);
  item->m_go->SetParent(m_tfCurMoveRoot.Get());
  item->ResetPosAndRotate();
  item->SetState(ItemState::Moving);
  m_curDragItem = item;
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(true);
}

void BattleMergeUIWidget::PutDraggedBack() {
  if (!m_curDragItem || IsBetweenStages()) return;
  HideTargets();
  ClearView(false);
  BattleSys::Instance().Offers.SetPlayerIsCtrlMerge(false);
  if (IsWaiting(GetCurDragItemUid())) return RefreshItem(m_curDragItem, false, false);
  // the battle has taken the item away meanwhile
  FreeItemToPool(std::exchange(m_curDragItem, nullptr));
  ChangeEditorBagMode(false);
}

void BattleMergeUIWidget::ChangeEditorBagMode(bool isOn) {
  if (m_isEditorGridMode == isOn || (!isOn && m_dragDummyItem)) return;
  m_isEditorGridMode = isOn;
  BattleBoard().SetEditorGridMode(isOn);
}

BattleMergeUIWidget::Item BattleMergeUIWidget::CreateMoveItem(GameActor& actor) {
  if (actor.ActorType() != BattleCore::ActorEntityType::ePlant) return nullptr;
  const PlantEntity& plant = static_cast<PlantEntity&>(actor.Entity());
  const Item item = GenItem();
  const auto data = MakeRef<BattleItemData>(plant.Context(), plant.PlantID(), plant.MergeLv(),
                                            BattleCore::BattleItemType::BATTLE_ITEM_TYPE_PLANT);
  data->BronGridIdx = plant.GridIdx();
  data->SwallowNum = plant.SwallowNum();
  item->SetData(data);
  item->PlantActorID = actor.ActorID();
  item->m_go->SetParent(m_tfCurMoveRoot.Get(), false);
  item->SetState(ItemState::Moving);
  item->RefreshDisplay();
  return item;
}

void BattleMergeUIWidget::OnItemMoved(const BattleMergeUIItem& item) {
  m_lines.OnTargetMoved(item.Uid(), item.m_go->WorldPosition());
}

// --- What the battle tells

void BattleMergeUIWidget::OnItemUnlockByADSucc(const BattleItemData* data) {
  const auto shown = m_allAwaitItem.find(data->Uid);
  if (shown != m_allAwaitItem.end()) {
    shown->second->RefreshAdNode();
  } else if (GetCurDragItemUid() == data->Uid) {
    m_curDragItem->RefreshAdNode();
  }
}
void BattleMergeUIWidget::OnCloseWatchAD() {
  PutDraggedBack();
  m_dragCtrl.RefreshItem();
}
void BattleMergeUIWidget::OnRefreshPlantMergeLv() {
  for (const auto& [uid, item] : m_allAwaitItem) item->RefreshMergeLvIcon();
}
void BattleMergeUIWidget::OnGuideFinish() {
  for (const auto& [uid, item] : m_allAwaitItem) item->OnDestroyGuide();
}
void BattleMergeUIWidget::OnGPSkillSwallowingPlant() { GameEvent::Get<IBattleUI>().OnRefreshPlantMergeLv(); }

void BattleMergeUIWidget::RefreshPlantCount() {
  constexpr int32_t kPlants = 21104006;
  const BattlePlayer* player = OwnBattlePlayer();
  if (!player || !m_goLimitCntInfo->ActiveSelf()) return m_textLimitCnt->SetText("");
  const int32_t most = player->GetMaxPlantCountOnGrid(), count = player->m_plantMgr->GetPlantEntityCnt();
  const std::string text = G::R(kPlants, std::min(count, most), most);
  m_textLimitCnt->SetText(count >= most ? Colored(House::Missing.On(*m_textLimitCnt), text) : text);
}

// A merge is the best moment of the game: the higher the new level, the higher the tone.
void BattleMergeUIWidget::OnItemMergeSucc(const BattleCore::PlayerMergeItemSuccParam* merged) {
  constexpr int32_t kSound = 3010, kHighest = 3015, kWithoutTones = 213;
  int32_t level = 2;
  if (const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(merged->plantActorId)) {
    level = static_cast<PlantEntity&>(actor->Entity()).MergeLv();
    if (PlantIntgInfo* info = actor->GetNode()->Get<PlantIntgInfo>()) info->ShowMergeSuccEffect();
    for (MapGridItem* cell : BattleBoard().GetGridsOfPlant(merged->playerId, merged->plantActorId)) {
      cell->ShowMergeSuccEffect();
    }
  } else if (const auto item = m_allAwaitItem.find(merged->ItemUid); item != m_allAwaitItem.end()) {
    level = item->second->Data().MergeLv;
    item->second->ShowMergeSuccEffect();
    m_effects->ShowMerge(item->second->m_go->WorldPosition());
  }
  const int32_t tone = std::min(kSound + std::max(level, 2), kHighest);
  AudioSys::GameMgr().PlayAudioEffect(AudioConfigMgr::Instance().GetSoundItemCfg(tone) ? tone : kWithoutTones);
  m_offers->Refresh();
}
void BattleMergeUIWidget::OnItemPutSucc() {
  constexpr int32_t kSysSoundPlacePlant = 211;
  AudioSys::GameMgr().PlayAudioEffect(kSysSoundPlacePlant);
  m_offers->Refresh();
}

// --- What others ask

bool BattleMergeUIWidget::RefreshChipState() { return m_buttons->RefreshChipState(); }
void BattleMergeUIWidget::SetActiveBottomUIState(bool isOn) {
  m_goBottomBg->SetActive(isOn);
  m_rectBtnRoot->SetActive(isOn);
}

BattleMergeUIWidget::Item BattleMergeUIWidget::GetItemByID(uint32_t itemId) {
  for (const auto& [uid, item] : m_allAwaitItem) {
    if (static_cast<uint32_t>(item->Data().ItemID) == itemId) return item;
  }
  return nullptr;
}

MergeBoard::First BattleMergeUIWidget::GetFirstItemUidAndPos(bool (*isWanted)(uint32_t uid)) {
  for (const Item& item : m_sortItemPosHelper.Items()) {
    if (isWanted(item->Uid())) return {item->Uid(), item->m_go->WorldPosition()};
  }
  return {};
}

Vec3 BattleMergeUIWidget::GetMoveGridPosByItemID(int32_t cell) {
  const MapGridItem* item = BattleBoard().GetSelfGridItem(cell);
  return item && item->Go ? UISys::Instance().ConvertToUISpace(item->Go->WorldPosition()) : Vec3();
}

void InGame_merge_board() {
  AddHudWidget<BattleMergeUIWidget>(kEveryMode, HudPlace::Merge);
  RegisterWishPool();
}
