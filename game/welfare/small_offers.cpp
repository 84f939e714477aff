/*
 * Keeps what the server last told about three small activities and sends an event after each
 * notice, so that windows can draw themselves again. The notice is stored before the event goes
 * out, because a listener reads the new state from the members. Most notices replace the one
 * before; the data of the online rewards is merged task by task instead.
 */
#include "game/welfare/small_offers.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/text/time_util.h"
#include "proto/novice_reward.h"
#include "proto/week_card.h"

void SmallOffers::UpdateLuckyWeekCardCfg(const Ref<net::CSNotifyLuckyWeekCardCfg>& notify) {
  LuckyWeekCardCfg = notify;
  GameEvent::Get<IWelfareUI>().OnLuckyWeekCardChange();
}
void SmallOffers::UpdateLuckyWeekCardData(const Ref<net::CSNotifyLuckyWeekCardData>& notify) {
  LuckyWeekCardData = notify;
  GameEvent::Get<IWelfareUI>().OnLuckyWeekCardChange();
}

void SmallOffers::NotifyNoviceRewardActCfg(const Ref<net::CSNotifyNoviceRewardActCfg>& notify) {
  NoviceOnlineRewardActCfgList = Entries(notify->TaskCfgList, notify->TaskCfgCnt);
  std::stable_sort(NoviceOnlineRewardActCfgList.begin(), NoviceOnlineRewardActCfgList.end(),
                   [](auto& a, auto& b) { return a->ActivityTaskID < b->ActivityTaskID; });
  GameEvent::Get<IWelfareUI>().OnNoviceOnlineDataChange();
}
// Only tasks that have changed.
void SmallOffers::NotifyNoviceRewardActData(const Ref<net::CSNotifyNoviceRewardActData>& notify) {
  NoviceLastestOnlineTime = notify->LastestOnlineTime;
  NoviceOnlineMaxUnlockTaskID = notify->MaxUnlockTaskID;
  NoviceDataRecvTime = TimeUtil::GetServerSeconds();
  // Tasks that the notice doesn't name keep their entry from an earlier one.
  for (const auto& task : Entries(notify->TaskList, notify->TaskCnt)) m_noviceTasks[task->ActivityTaskID] = task;
  GameEvent::Get<IWelfareUI>().OnNoviceOnlineDataChange();
}

void SmallOffers::UpdateStoreCommentCfg(const Ref<net::CSStoreCommentGuideConfigNotify>& notify) {
  StoreCommentCfg = notify;
  GameEvent::Get<IWelfareUI>().UpdateStoreCommentConfig();
}
void SmallOffers::UpdateStoreCommentData(const Ref<net::CSStoreCommentGuideDataNotify>& notify) {
  StoreCommentData = notify;
  GameEvent::Get<IWelfareUI>().UpdateStoreCommentData();
}

// Assigning a fresh object brings each member back to its initial value, also one that is added
// later. Only this part of the manager is replaced.
void SmallOffers::ForgetSmallOffers() { *this = SmallOffers(); }
