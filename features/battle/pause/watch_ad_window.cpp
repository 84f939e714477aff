#include "features/battle/pause/watch_ad_window.h"

#include <algorithm>

#include "client/battle/core/battle_core_sys.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "core/service/vq_platform.h"
#include "features/battle/merge_board/merge_item.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/event/super_welfare_page.h"
#include "game/func_open/func_open_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/button/ui_button.h"

using ResDef::AdType;

void BattleWatchADUI::RegisterEvent() {
  AddUIEvent<&BattleWatchADUI::OnAdWatchNotify>(IADLogic_Event::AdWatchNotify);
  AddUIEvent<&BattleWatchADUI::RefreshAdFreeCardData>(IWelfareUI_Event::RefreshAdFreeCardData);
}
void BattleWatchADUI::OnCreate() {
  constexpr int32_t kSound = 1000, kFree = 21002007;
  m_pause.Hold();
  BattleCoreSys::OnLeaveBattle.Add<&BattleWatchADUI::OnLeaveBattle>(this);
  UIButton::PlaySound(kSound);
  m_textAd->SetText(TextConfigMgr::GetText(kFree));
}
void BattleWatchADUI::OnDestroy() {
  BattleCoreSys::OnLeaveBattle.Remove<&BattleWatchADUI::OnLeaveBattle>(this);
  Tell(false);
}

// The item's data belongs to the battle that ends.
void BattleWatchADUI::OnLeaveBattle() {
  if (m_item) m_item->LetGo();
  m_data.ItemData = nullptr;
  Close();
}

// Tells the merge board, which puts back the item that was dragged.
void BattleWatchADUI::Tell(bool isSuccess) {
  if (m_data.ItemData) GameEvent::Get<IBattleUI>().OnClickCloseWatchADUI(m_data.ItemData->Uid, isSuccess);
}

void BattleWatchADUI::InitUI(const BattleWatchADData& data) {
  constexpr int32_t kGold = 20100009, kGoldTip = 20100010, kItems = 21108004, kItemsTip = 21108005;
  m_data = data;
  m_goGold->SetActive(data.AdType == AdType::AD_TYPE_BATTLE_GET_CURRENCY);
  m_goPlant->SetActive(data.AdType == AdType::AD_TYPE_BATTLE_RANDOM_BAG);
  if (data.AdType == AdType::AD_TYPE_BATTLE_UNLOCK_BAG_ITEM && data.ItemData) ShowItem();
  if (data.AdType == AdType::AD_TYPE_BATTLE_GET_CURRENCY) {
    const int32_t gold = ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::BattleADGetCurrencyNum);
    ShowTexts(kGold, G::R(kGoldTip, gold));
  }
  if (data.AdType == AdType::AD_TYPE_BATTLE_RANDOM_BAG) ShowTexts(kItems, TextConfigMgr::GetText(kItemsTip));
  RefreshAdFreeCardData();
}

void BattleWatchADUI::ShowTexts(int32_t title, std::string_view tip) {
  m_textTitle->SetText(TextConfigMgr::GetText(title));
  m_textTip->SetText(tip);
}

// Shows the item as it lies on the board, but without its buttons.
void BattleWatchADUI::ShowItem() {
  constexpr int32_t kPlant = 20100019, kStrongPlant = 20100020, kPlantTip = 20100013;
  constexpr int32_t kCells = 20100018, kCellsTip = 20100012;
  constexpr float kMost = 180, kLarge = 2;  // items are small on the board, and some pieces are high
  BattleCore::BattleItemData& data = *m_data.ItemData;
  m_item = CreateWidget<BattleMergeUIItem>(m_itemMerge);
  m_item->SetData(m_data.ItemData);
  m_item->RefreshDisplay();
  const float height = static_cast<float>(std::max(data.GraphData().H, 1)) * BattleMergeUIItem::kCell;
  const float size = std::min(kLarge, kMost / height);
  m_item->m_go->Scale = {size, size, 1};
  m_item->m_btnAd->Interactable = false;
  m_item->HideADInfo();
  m_item->ShowShape();
  m_item->m_btnRotate->SetActive(false);
  m_item->DisableAttackRange();
  if (!data.IsPlant()) return ShowTexts(kCells, TextConfigMgr::GetText(kCellsTip));
  const auto plant = PlantTables().GetPlantConfig(data.ItemID);
  ShowTexts(data.MergeLv == 1 ? kPlant : kStrongPlant, G::R(kPlantTip, plant ? plant->Name : "", data.MergeLv));
}

void BattleWatchADUI::RefreshAdFreeCardData() {
  m_btnBuy->SetActive(FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_AD_CARD) &&
                      ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_AD_TEQUAN) &&
                      !AdFreeCardDataMgr::Instance().HasBuy());
}

// Computers have no adverts: what is locked there is free.
void BattleWatchADUI::OnClickAdBtn() {
  if (AdData().IsBusy()) return;
  const bool isFree =
      m_data.AdType == AdType::AD_TYPE_BATTLE_UNLOCK_BAG_ITEM && VqPlatform::IsPcOrEditorPlatform();
  isFree ? OnAdWatchNotify(m_data.AdType) : AdData().ShowAd(m_data.AdType, this);
}
void BattleWatchADUI::OnClickBuyBtn() {
  GameEvent::Get<IWelfareUI>().ShowSuperWelfareUIByScene(SuperWelfarePageType::AdCard,
                                                         SuperWelfareUIScene::Battle);
}
// Not while an advert is on: what the player watches it for would be gone.
void BattleWatchADUI::OnClickCloseBtn() {
  if (AdData().IsBusy()) return;
  Tell(false);
  Close();
}

// For new pieces the merge board itself asks the battle.
void BattleWatchADUI::OnAdWatchNotify(AdType type) {
  switch (type) {
    case AdType::AD_TYPE_BATTLE_RANDOM_BAG: break;
    case AdType::AD_TYPE_BATTLE_GET_CURRENCY: ShownBattle().WatchADGetGold(); break;
    case AdType::AD_TYPE_BATTLE_UNLOCK_BAG_ITEM: Tell(m_data.ItemData && DoWhatWasMeant()); break;
    default: return;
  }
  Close();
}

// The item is free now: it goes where the player dropped it.
bool BattleWatchADUI::DoWhatWasMeant() {
  enum MergeType : uint32_t { kWaiting, kOnField };
  const uint32_t uid = m_data.ItemData->Uid;
  const bool isFree = ShownBattle().WathcADUnlockItem(uid);
  if (m_data.ItemData->IsPlant()) {
    if (m_data.targetGridIndex >= 0) return ShownBattle().MoveItemPlant(uid, 0, m_data.targetGridIndex);
    if (m_data.targetUid == 0) return isFree;
    if (m_data.targetActorId < 1) return ShownBattle().MergeItemPlant(uid, m_data.targetUid, kWaiting);
    return ShownBattle().MergeItemPlant(static_cast<uint32_t>(m_data.targetActorId), m_data.targetUid, kOnField);
  }
  const UnlockGridCmdParam& cells = m_data.unlockGridParam;
  if (!cells.CheckValid()) return isFree;
  if (!cells.IsClipType()) return ShownBattle().UnlockGrid(uid, cells.TargetUnlockIdx);
  return ShownBattle().UnlockClipGrid(uid, {cells.UnlockIndexList.begin(), cells.UnlockIndexList.end()});
}
