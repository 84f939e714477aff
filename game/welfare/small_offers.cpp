#include "game/welfare/small_offers.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/text/time_util.h"
#include "proto/novice_reward.h"
#include "proto/week_card.h"

static const IWelfareUI& Tell() { return GameEvent::Get<IWelfareUI>(); }

void SmallOffers::UpdateLuckyWeekCardCfg(const Ref<net::CSNotifyLuckyWeekCardCfg>& notify) {
  LuckyWeekCardCfg = notify;
  Tell().OnLuckyWeekCardChange();
}
void SmallOffers::UpdateLuckyWeekCardData(const Ref<net::CSNotifyLuckyWeekCardData>& notify) {
  LuckyWeekCardData = notify;
  Tell().OnLuckyWeekCardChange();
}

void SmallOffers::NotifyNoviceRewardActCfg(const Ref<net::CSNotifyNoviceRewardActCfg>& notify) {
  NoviceOnlineRewardActCfgList = Entries(notify->TaskCfgList, notify->TaskCfgCnt);
  std::stable_sort(NoviceOnlineRewardActCfgList.begin(), NoviceOnlineRewardActCfgList.end(),
                   [](auto& a, auto& b) { return a->ActivityTaskID < b->ActivityTaskID; });
  Tell().OnNoviceOnlineDataChange();
}
// Only tasks that have changed.
void SmallOffers::NotifyNoviceRewardActData(const Ref<net::CSNotifyNoviceRewardActData>& notify) {
  NoviceLastestOnlineTime = notify->LastestOnlineTime;
  NoviceOnlineMaxUnlockTaskID = notify->MaxUnlockTaskID;
  NoviceDataRecvTime = TimeUtil::GetServerSeconds();
  for (const auto& task : Entries(notify->TaskList, notify->TaskCnt)) m_noviceTasks[task->ActivityTaskID] = task;
  Tell().OnNoviceOnlineDataChange();
}

void SmallOffers::UpdateStoreCommentCfg(const Ref<net::CSStoreCommentGuideConfigNotify>& notify) {
  StoreCommentCfg = notify;
  Tell().UpdateStoreCommentConfig();
}
void SmallOffers::UpdateStoreCommentData(const Ref<net::CSStoreCommentGuideDataNotify>& notify) {
  StoreCommentData = notify;
  Tell().UpdateStoreCommentData();
}

void SmallOffers::ForgetSmallOffers() { *this = SmallOffers(); }
