// Tasks of an activity outside the game: sharing it, visiting its page, joining a group. Each gives a reward once
// it was done often enough.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSFbActCfg;
struct CSFbActConfigEntry;
struct CSFbActData;
struct CSFbActGetAwardRes;
struct CSFbActOpRes;
struct CSFbActTaskEntry;
}  // namespace net

class FBActDataMgr : public DataCenterModule<FBActDataMgr> {
 public:
  using Task = Ref<net::CSFbActConfigEntry>;
  void OnRoleLogout() override;

  const List<Task>& FbCfgEntryList() const { return m_fbCfgEntryList; }
  Ref<net::CSFbActTaskEntry> GetTaskDataEntry(uint32_t taskID) const;  // none: nothing has been done
  bool HasTaskRecved(uint32_t taskID) const;
  bool CheckCanTaskGetAward(const net::CSFbActConfigEntry& task) const;

  bool CheckGotAllReward() const;
  // Whether a reward can be claimed, or the player hasn't looked today.
  bool CheckFBActRedPoint() const;
  void HasLookedToday();

  // Opens the task's page in the app around the game, and tells the server.
  void GoToFBPage(const net::CSFbActConfigEntry& task);

  void UpdateActCfg(const Ref<net::CSFbActCfg>& notify);
  void UpdateActData(const Ref<net::CSFbActData>& notify);

 private:
  List<Task> m_fbCfgEntryList;  // in the order in which they are shown
  List<Ref<net::CSFbActTaskEntry>> m_fbDataList;
};
inline FBActDataMgr& FBActData() { return FBActDataMgr::Instance(); }

class FBActNetMgr : public DataCenterModule<FBActNetMgr> {
 public:
  void Init() override;
  void ReqFBActStatus(uint32_t taskType);
  void ReqFBActGetAward(uint32_t taskID);

 private:
  void HandleFBActStatusRes(const Ref<net::CSFbActOpRes>&) {}
  void HandleFBActGetAwardRes(const Ref<net::CSFbActGetAwardRes>& reply);
};
