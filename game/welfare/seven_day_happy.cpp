#include "game/welfare/seven_day_happy.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/text/time_util.h"
#include "proto/carnival.h"
#include "proto/result.h"

// All of his progress, or only what has changed.
void SevenDayHappyDataMgr::UpdateTaskData(const Ref<net::CSNotifyCarnivalTaskData>& notify) {
  TaskCompleteCnt = notify->TaskProgressCnt;
  CurDay = notify->ActDayIdx;
  m_startTime = notify->ActOpenTime;
  EndTime = notify->ActEndTime;
  if (notify->FullList == 1) {
    m_taskDataDic.Clear();
    m_giftBuyCntDic.Clear();
    m_taskCntAwardStateDic.Clear();
  }
  for (const auto& task : Entries(notify->TaskList, notify->TaskCnt)) {
    m_taskDataDic[task->TaskID][task->TaskSubID] = task;
  }
  for (const auto& gift : Entries(notify->GiftRecord, notify->GiftCnt))
    m_giftBuyCntDic[gift->GiftID] = gift->BuyCnt;
  for (const auto& box : Entries(notify->AwardRecord, notify->AwardCnt)) {
    m_taskCntAwardStateDic[box->NeedPoint] = box->HaveDrawn != 0;
  }
  ShowRed = HasRed();
  GameEvent::Get<IWelfareUI>().CheckSevenDayEntrance();
  GameEvent::Get<IWelfareUI>().OnSevenDayDataChange();
}
void SevenDayHappyDataMgr::UpdateSubTaskCfg(const Ref<net::CSNotifyCarnivalSubTaskCfg>& notify) {
  m_subTaskCfgDic.Clear();
  for (const SubTask& task : Entries(notify->CfgList, notify->CfgCnt)) {
    m_subTaskCfgDic[task->TaskID][task->TaskSubID] = task;
  }
  GameEvent::Get<IWelfareUI>().OnSevenDaySubTaskCfgChange();
}
void SevenDayHappyDataMgr::UpdateTaskCfg(const Ref<net::CSNotifyCarnivalTaskCfg>& notify) {
  m_taskCfgDic.Clear();
  m_dayTaskListDic.Clear();
  for (const Task& task : Entries(notify->CfgList, notify->CfgCnt)) {
    m_taskCfgDic[task->TaskID] = task;
    List<int32_t>& tasks = m_dayTaskListDic[task->Days];
    tasks.insert(std::upper_bound(tasks.begin(), tasks.end(), task->TaskID), task->TaskID);
  }
  GameEvent::Get<IWelfareUI>().OnSevenDayTaskCfgChange();
}
void SevenDayHappyDataMgr::UpdateTaskAwardCfg(const Ref<net::CSNotifyCarnivalTaskCntAwardCfg>& notify) {
  m_taskCntAwardDic.Clear();
  for (const auto& box : Entries(notify->CfgList, notify->CfgCnt))
    m_taskCntAwardDic[box->NeedPoint] = box->BootyList;
  GameEvent::Get<IWelfareUI>().OnSevenDayTaskCntAwardCfgChange();
}

const Dict<uint32_t, SevenDayHappyDataMgr::SubTask>& SevenDayHappyDataMgr::GetSubTaskCfgDic(
    uint32_t taskId) const {
  static const Dict<uint32_t, SubTask> kNone;
  const auto* tasks = m_subTaskCfgDic.Find(taskId);
  return tasks ? *tasks : kNone;
}
Ref<net::CSCarnivalTaskDataEntry> SevenDayHappyDataMgr::GetTaskDataEntry(uint32_t taskId, uint32_t subId) const {
  const auto* tasks = m_taskDataDic.Find(taskId);
  return tasks ? tasks->Get(subId) : nullptr;
}

// A goal that is reached, or a gift that costs nothing: from its own day on.
bool SevenDayHappyDataMgr::CheckSubTaskHasRed(uint32_t taskId, uint32_t subId) const {
  const Task task = GetTaskCfg(static_cast<int32_t>(taskId));
  if (!task) return false;
  const bool hasBegun = static_cast<int64_t>(CurDay) >= task->Days;
  const Ref<net::CSCarnivalTaskDataEntry> progress = GetTaskDataEntry(taskId, subId);
  if (progress && progress->GiftID == 0) {
    if (progress->HaveDrawn != 0) return false;
    if (progress->CompleteTime != 0 && hasBegun) return true;
  }
  const SubTask gift = GetSubTaskCfgEntry(taskId, subId);
  return gift && gift->GiftBootyList->AwardItemCnt > 0 && gift->SalePrice == 0 && hasBegun &&
         static_cast<int64_t>(GetGiftBuyNum(gift->GiftID)) < gift->LimitCnt;
}
bool SevenDayHappyDataMgr::CheckTaskHasRed(uint32_t taskId) const {
  const Dict<uint32_t, SubTask>& tasks = GetSubTaskCfgDic(taskId);
  return std::any_of(tasks.begin(), tasks.end(), [&](auto& task) { return CheckSubTaskHasRed(taskId, task.Key); });
}
bool SevenDayHappyDataMgr::CheckDayTaskRed(int32_t day) const {
  if (day > static_cast<int64_t>(CurDay)) return false;
  const List<int32_t> tasks = GetTaskIDListByDay(day);
  return std::any_of(tasks.begin(), tasks.end(),
                     [this](int32_t task) { return CheckTaskHasRed(static_cast<uint32_t>(task)); });
}
bool SevenDayHappyDataMgr::HasRed() const {
  return std::any_of(m_dayTaskListDic.begin(), m_dayTaskListDic.end(),
                     [this](auto& day) { return CheckDayTaskRed(day.Key); }) ||
         std::any_of(m_taskCntAwardDic.begin(), m_taskCntAwardDic.end(), [this](auto& box) {
           return TaskCompleteCnt >= box.Key && !TaskCntAwardIsTaked(static_cast<uint32_t>(box.Key));
         });
}

bool SevenDayHappyDataMgr::CheckActivityIsOpen() const {
  const auto now = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
  return now > m_startTime && now < EndTime;
}
uint32_t SevenDayHappyDataMgr::GetLastTime() const {
  const auto now = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
  return now < EndTime ? EndTime - now : 0;
}

// His points, gifts and boxes stay until the next login tells them anew.
void SevenDayHappyDataMgr::OnRoleLogout() {
  m_taskDataDic.Clear();
  m_subTaskCfgDic.Clear();
  m_taskCfgDic.Clear();
  m_dayTaskListDic.Clear();
  m_taskCntAwardDic.Clear();
  m_startTime = EndTime = 0;
}
