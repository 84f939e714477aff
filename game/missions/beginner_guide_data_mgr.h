// Tasks that lead a new player through the game, one after another. Whoever shows the current one hears
// IGuideTaskUI.RefreshGuideTaskData.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNewGuidTaskCfgEntry;
struct CSNotifyNewGuidTaskCfg;
struct CSNotifyNewGuidTaskData;
struct CSRecvNewGuideTaskAwardRes;
}  // namespace net

class BeginnerGuideDataMgr : public BaseLogicSys<BeginnerGuideDataMgr> {
 public:
  void OnRoleLogout() override { ClearTaskData(); }
  void ClearTaskData();

  // The current task and what the server says of it; none when there is no task, or nothing is known of it.
  Ref<net::CSNotifyNewGuidTaskData> CurrentTask() const;
  Ref<net::CSNewGuidTaskCfgEntry> CurrentTaskInfo() const;
  bool CheckTaskAwardIsHave() const;
  bool IsTodayFirstClick() const;

  void UpdateNewGuideTaskCfg(const net::CSNotifyNewGuidTaskCfg& cfg);
  void UpdateNewGuideTaskData(const Ref<net::CSNotifyNewGuidTaskData>& data);

 private:
  Dict<int32_t, Ref<net::CSNewGuidTaskCfgEntry>> m_taskCfgDict;
  Ref<net::CSNotifyNewGuidTaskData> m_csNotifyNewGuidTaskData;
};

class BeginnerGuideNetMgr : public DataCenterModule<BeginnerGuideNetMgr> {
 public:
  void Init() override;
  void NewGuideTaskRewardReq(int32_t taskId);
  // The player has opened the task, for the first time today.
  void NewGuideTaskClickReq(uint8_t reserve);

 private:
  void OnReward(const Ref<net::CSRecvNewGuideTaskAwardRes>& reply);
};
