#include "game/welfare/new_server_revelry.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/second_week.h"

void NewServerRevelryDataMgr::UpdateCfg(const Ref<net::CSNotifySecondWeekActCfg>& notify) {
  Days.Clear();
  DayList.clear();
  AllTaskCount = notify->TaskCfgCnt;
  for (const auto& gift : Entries(notify->GiftCfgList, notify->GiftCfgCnt))
    Days[gift->TaskDay].Gifts.push_back(gift);
  for (const auto& task : Entries(notify->TaskCfgList, notify->TaskCfgCnt)) {
    Days[task->TaskDay].Tasks.push_back(task);
    if (task->TaskDay != 0 && !DayList.Contains(task->TaskDay)) DayList.push_back(task->TaskDay);
  }
  std::sort(DayList.begin(), DayList.end());
  for (const auto& award : Entries(notify->AwardCfgList, notify->AwardCfgCnt)) Days[award->TaskDay].Award = award;
  GameEvent::Get<IWelfareUI>().UpdateNewServerRevelryData();
}

void NewServerRevelryDataMgr::UpdateData(const Ref<net::CSNotifySecondWeekActData>& notify) {
  TaskData.Clear();
  GiftBuyCnt.Clear();
  IsDayAwarded.Clear();
  AllCompleteCount = 0;
  for (const auto& gift : Entries(notify->GiftDataList, notify->GiftDataCnt))
    GiftBuyCnt[gift->GiftID] = gift->BuyCnt;
  for (const auto& task : Entries(notify->TaskDataList, notify->TaskDataCnt)) {
    TaskData[task->TaskID] = task;
    if (task->HaveDrawn == 1) ++AllCompleteCount;
  }
  for (const auto& day : Entries(notify->AwardDataList, notify->AwardDataCnt)) {
    IsDayAwarded[day->TaskDay] = day->HaveDrawn == 1;
  }
  GameEvent::Get<IWelfareUI>().UpdateNewServerRevelryData();
}

void NewServerRevelryDataMgr::OnRoleLogout() {
  Days.Clear();
  DayList.clear();
  TaskData.Clear();
  GiftBuyCnt.Clear();
  IsDayAwarded.Clear();
}
