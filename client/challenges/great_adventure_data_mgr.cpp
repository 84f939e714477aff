/*
 * Caches what the server sends about the adventure, its shop, tasks, gifts and round awards. The
 * handlers store the entries first and raise the refresh events last, so listeners read the new
 * state. Goods, tiers, gifts and rounds are merged by their key, while a full list of tasks
 * replaces the old one of its kind. Marks for newly unlocked shop tiers also go into the save
 * record and so outlast the session. Init connects the messages, including those that bring config
 * rows.
 */
#include "client/challenges/great_adventure_data_mgr.h"

#include "game/event/ICommUI.h"
#include "game/event/IGreatAdventureUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/save/save_records.h"
#include "game/tables/great_adventure_config_mgr.h"
#include "proto/dice.h"

namespace {
const IGreatAdventureUI& Listeners() { return GameEvent::Get<IGreatAdventureUI>(); }
}  // namespace

void GreatAdventureDataMgr::OnRoleLogout() {
  m_JiangHuChessboardData = nullptr;
  m_shopItemData.Clear();
  m_shopUnlockTierData.Clear();
  m_shopUnlockTierIsRed.clear();
  m_allDayTaskData.Clear();
  m_allActTaskData.clear();
  m_actGiftData.Clear();
  m_allRoundData.Clear();
}

void GreatAdventureDataMgr::UpadateGreatAdventureData(const Ref<net::CSJiangHuChessboardData>& notify) {
  m_JiangHuChessboardData = notify;
  Listeners().GreatAdventureRefreshRed();
}

void GreatAdventureDataMgr::UpadateGreatAdventureShopData(const Ref<net::CSJiangHuExchangeShopData>& notify) {
  auto& saved = Saved<GreatAdventureRedSaveData>();
  // The saved marks are the starting point and replace those in memory, so a change that wasn't
  // saved is lost here.
  m_shopUnlockTierIsRed = saved.LastChooseIndexs;
  for (const auto& goods : Entries(notify->CommodityData, notify->CommodityCnt))
    m_shopItemData[goods->ExchangeID] = goods;
  // CurUnlockFloos serves as the number of entries in the list.
  const auto tiers = Entries(notify->UnlockFloosData, notify->CurUnlockFloos);
  if (!tiers.empty()) {
    constexpr int32_t kMost = 50;  // the most tiers of a shop
    // Takes the last entry as the highest tier, so the list must be in ascending order.
    const int32_t top = tiers.back()->Floos;
    // Marks the tiers above the last known one, but at most 50. From 3 to 5 it marks 4 and 5; from
    // 0 to 80 it starts at max(0, 30) + 1 = 31. A full list isn't news and marks nothing.
    for (int32_t tier = std::max(lastUnlockTier, top - kMost) + 1; notify->bIsAll == 0 && tier <= top; ++tier)
      m_shopUnlockTierIsRed.push_back(tier);
    // Also set after a full list, so that the next partial one marks only what lies above it.
    lastUnlockTier = top;
  }
  for (const auto& tier : tiers) m_shopUnlockTierData[tier->Floos] = tier;
  saved.LastChooseIndexs = m_shopUnlockTierIsRed;
  saved.Save();
  Listeners().RefreshShopShow();
  Listeners().GreatAdventureRefreshRed();
}

void GreatAdventureDataMgr::UpadateGreatAdventureTaskData(const Ref<net::CSJiangHuTaskData>& notify) {
  constexpr uint8_t kDaily = 1, kOfActivity = 2;
  // A message without tasks changes nothing and raises no event, even when it is marked as full.
  if (notify->TaskCnt <= 0) return;
  // A full list clears only its own kind; the other kind arrives in a message of its own.
  if (notify->bIsAll != 0 && notify->TaskType == kDaily) m_allDayTaskData.Clear();
  if (notify->bIsAll != 0 && notify->TaskType == kOfActivity) m_allActTaskData.clear();
  for (const auto& task : Entries(notify->TaskData, notify->TaskCnt)) {
    if (notify->TaskType == kDaily) m_allDayTaskData[task->TaskID] = task;
    if (notify->TaskType != kOfActivity) continue;
    // These tasks are kept in a list, so a known one is replaced in place and keeps its position,
    // and a new one goes to the end.
    const auto known =
        std::ranges::find_if(m_allActTaskData, [&](auto& old) { return old->TaskID == task->TaskID; });
    if (known == m_allActTaskData.end()) {
      m_allActTaskData.push_back(task);
    } else {
      *known = task;
    }
  }
  Listeners().GreatAdventureRefreshRed();
  Listeners().RefreshTaskShow();
}

void GreatAdventureDataMgr::UpadateGreatAdventureGiftData(const Ref<net::CSJiangHuActivityGiftData>& notify) {
  if (notify->GiftCnt == 0) return;
  // Gifts are only added or replaced here; one that the message leaves out stays until logout.
  for (const auto& gift : Entries(notify->GiftData, notify->GiftCnt)) m_actGiftData[gift->GiftID] = gift;
  Listeners().RefreshGiftShow();
  Listeners().GreatAdventureRefreshRed();
}

void GreatAdventureDataMgr::UpadateGreatAdventureRoundAwardData(const Ref<net::CSNotifyEachAwardData>& notify) {
  // Unlike tasks and gifts, an empty message still raises both events.
  for (const auto& round : Entries(notify->EachAwardData, notify->EachAwardCnt))
    m_allRoundData[round->Each] = round;
  Listeners().RefreshRoundAwardShow();
  Listeners().GreatAdventureRefreshRed();
}

void GreatAdventureNetMgr::Init() {
  GreatAdventureDataMgr* data = &GreatAdventureDataMgr::Instance();
  RegCmdHandle<&GreatAdventureDataMgr::UpadateGreatAdventureData>(data);
  RegCmdHandle<&GreatAdventureDataMgr::UpadateGreatAdventureShopData>(data);
  RegCmdHandle<&GreatAdventureDataMgr::UpadateGreatAdventureTaskData>(data);
  RegCmdHandle<&GreatAdventureDataMgr::UpadateGreatAdventureGiftData>(data);
  RegCmdHandle<&GreatAdventureDataMgr::UpadateGreatAdventureRoundAwardData>(data);
  // The reply to a gift purchase is handled by this class, as it only shows a reward and changes
  // no cached data.
  RegCmdHandle<&GreatAdventureNetMgr::GreatAdventureGetGiftAwardRes>(this);

  GreatAdventureConfigMgr* rows = &GreatAdventureConfigMgr::Instance();
  RegCmdHandle<&GreatAdventureConfigMgr::UpdateSendJHExchangeShopCfg>(rows);
  RegCmdHandle<&GreatAdventureConfigMgr::UpdateSendJHEachBootyCfg>(rows);
  RegCmdHandle<&GreatAdventureConfigMgr::UpdateSendJHExchangeShopUnlockCfg>(rows);
  RegCmdHandle<&GreatAdventureConfigMgr::UpdateSendJHActivityGiftCfg>(rows);
  RegCmdHandle<&GreatAdventureConfigMgr::UpdateSendJHParamCfg>(rows);
  // The task rows take a detour through this class, because the task window must be refreshed
  // after they are stored.
  RegCmdHandle<&GreatAdventureNetMgr::GreatAdventureActivityTaskCfg>(this);
}

void GreatAdventureNetMgr::GreatAdventureActivityTaskCfg(const Ref<net::CSSendJHActivityTaskCfg>& rows) {
  // Must come before the event, or the window would be drawn from the old rows.
  GreatAdventureConfigMgr::Instance().UpdateSendJHActivityTaskCfg(rows);
  Listeners().RefreshTaskShow();
}
void GreatAdventureNetMgr::GreatAdventureGetGiftAwardRes(const Ref<net::CSUseCurrencyBuyGiftRes>& reply) {
  if (reply->BootyList->AwardItemCnt > 0) GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
}
