// The carnival of seven days: each day opens some tasks, each with goals to reach and gifts to buy. Their points
// open boxes.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSCarnivalSubTaskCfgEntry;
struct CSCarnivalTaskCfgEntry;
struct CSCarnivalTaskDataEntry;
struct CSNotifyCarnivalSubTaskCfg;
struct CSNotifyCarnivalTaskCfg;
struct CSNotifyCarnivalTaskCntAwardCfg;
struct CSNotifyCarnivalTaskData;
}  // namespace net

class SevenDayHappyDataMgr : public DataCenterModule<SevenDayHappyDataMgr> {
 public:
  using Task = Ref<net::CSCarnivalTaskCfgEntry>;
  using SubTask = Ref<net::CSCarnivalSubTaskCfgEntry>;

  void OnRoleLogout() override;
  void UpdateTaskData(const Ref<net::CSNotifyCarnivalTaskData>& notify);
  void UpdateSubTaskCfg(const Ref<net::CSNotifyCarnivalSubTaskCfg>& notify);
  void UpdateTaskCfg(const Ref<net::CSNotifyCarnivalTaskCfg>& notify);
  void UpdateTaskAwardCfg(const Ref<net::CSNotifyCarnivalTaskCntAwardCfg>& notify);

  List<int32_t> GetTaskIDListByDay(int32_t day) const { return m_dayTaskListDic.Get(day); }  // ascending
  Task GetTaskCfg(int32_t taskId) const { return m_taskCfgDic.Get(taskId); }
  const Dict<uint32_t, SubTask>& GetSubTaskCfgDic(uint32_t taskId) const;
  SubTask GetSubTaskCfgEntry(uint32_t taskId, uint32_t subId) const { return GetSubTaskCfgDic(taskId).Get(subId); }
  // None before the player has done anything for that task.
  Ref<net::CSCarnivalTaskDataEntry> GetTaskDataEntry(uint32_t taskId, uint32_t subId) const;
  uint32_t GetGiftBuyNum(uint32_t giftId) const { return m_giftBuyCntDic.Get(giftId); }

  // Boxes, by the points that they take.
  const Dict<int32_t, Ref<net::CSBootyAwardList>>& GetTaskCntAwardDic() const { return m_taskCntAwardDic; }
  bool TaskCntAwardIsTaked(uint32_t points) const { return m_taskCntAwardStateDic.Get(points); }

  bool CheckSubTaskHasRed(uint32_t taskId, uint32_t subId) const;
  bool CheckTaskHasRed(uint32_t taskId) const;
  bool CheckDayTaskRed(int32_t day) const;
  bool ShowRed = false;  // something can be claimed; as it was when the server last told the player's progress

  bool CheckActivityIsOpen() const;
  uint32_t GetLastTime() const;  // seconds
  int32_t TaskCompleteCnt = 0;   // the player's points
  uint32_t CurDay = 0;           // the first one is 1
  uint32_t EndTime = 0;

 private:
  bool HasRed() const;

  Dict<uint32_t, Dict<uint32_t, Ref<net::CSCarnivalTaskDataEntry>>> m_taskDataDic;
  Dict<uint32_t, uint32_t> m_giftBuyCntDic;
  Dict<uint32_t, bool> m_taskCntAwardStateDic;
  Dict<uint32_t, Dict<uint32_t, SubTask>> m_subTaskCfgDic;
  Dict<int32_t, Task> m_taskCfgDic;
  Dict<int32_t, List<int32_t>> m_dayTaskListDic;
  Dict<int32_t, Ref<net::CSBootyAwardList>> m_taskCntAwardDic;
  uint32_t m_startTime = 0;
};
inline SevenDayHappyDataMgr& SevenDayHappyData() { return SevenDayHappyDataMgr::Instance(); }
