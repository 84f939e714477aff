// Small activities: a card that gives something each day of a week, rewards for time spent online, and the thanks
// for a review. What the server hasn't told yet is none.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSNoviceOnlineRewardActCfgEntry;
struct CSNoviceOnlineRewardDataEntry;
struct CSNotifyLuckyWeekCardCfg;
struct CSNotifyLuckyWeekCardData;
struct CSNotifyNoviceRewardActCfg;
struct CSNotifyNoviceRewardActData;
struct CSStoreCommentGuideConfigNotify;
struct CSStoreCommentGuideDataNotify;
}  // namespace net

class SmallOffers {
 public:
  void UpdateLuckyWeekCardCfg(const Ref<net::CSNotifyLuckyWeekCardCfg>& notify);
  void UpdateLuckyWeekCardData(const Ref<net::CSNotifyLuckyWeekCardData>& notify);
  Ref<net::CSNotifyLuckyWeekCardCfg> LuckyWeekCardCfg;
  Ref<net::CSNotifyLuckyWeekCardData> LuckyWeekCardData;

  void NotifyNoviceRewardActCfg(const Ref<net::CSNotifyNoviceRewardActCfg>& notify);
  void NotifyNoviceRewardActData(const Ref<net::CSNotifyNoviceRewardActData>& notify);
  List<Ref<net::CSNoviceOnlineRewardActCfgEntry>> NoviceOnlineRewardActCfgList;  // by task
  Ref<net::CSNoviceOnlineRewardDataEntry> GetNoviceOnlineRewardActDataEntry(uint32_t taskId) const {
    return m_noviceTasks.Get(taskId);
  }
  uint32_t NoviceLastestOnlineTime = 0, NoviceOnlineMaxUnlockTaskID = 0;
  int32_t NoviceDataRecvTime = 0;  // server seconds of the last notice: his time online has gone on since

  void UpdateStoreCommentCfg(const Ref<net::CSStoreCommentGuideConfigNotify>& notify);
  void UpdateStoreCommentData(const Ref<net::CSStoreCommentGuideDataNotify>& notify);
  Ref<net::CSStoreCommentGuideConfigNotify> StoreCommentCfg;
  Ref<net::CSStoreCommentGuideDataNotify> StoreCommentData;

 protected:
  void ForgetSmallOffers();

 private:
  Dict<uint32_t, Ref<net::CSNoviceOnlineRewardDataEntry>> m_noviceTasks;
};
