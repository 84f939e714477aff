// How the farm grows: its level, prosperity, statue, tasks and privileges, and which seeds the player may sow and
// process. Part of HomeDataMgr.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/tables/row_list.h"

namespace net {
struct CSFarmDailyTaskEntry;
struct CSFarmFactoryDataNotify;
struct CSFarmPrivilegeDataNotify;
struct CSFarmPrivilegeEntry;
struct CSPlayerFarmDataNotify;
}  // namespace net
namespace ResDef {
struct FarmSeedConfig;
}

class FarmGrowth {
 public:
  int32_t FarmLevel = 0;
  int32_t FarmExp = 0;
  bool LevelChange = false;  // stays true until somebody has celebrated the new level, and clears it
  bool ExpChange = false;    // by the last news

  int32_t ProsperousVal = 0;
  int32_t ProsperousLevel = 0;  // activated so far
  bool CheckHasCanActiveBoomDegreeLevel() const;

  int32_t GodStatueLevel = 0;
  bool HasGodStatueRedPoint() const;

  // --- Tasks of the day
  Ref<net::CSFarmDailyTaskEntry> GetFarmTaskData(int32_t taskId) const { return m_farmTaskDict.Get(taskId); }
  int32_t CustomConditionTaskCnt(bool isFinish, bool isAward) const;
  bool IsGotProgressAward() const { return m_isTaskProgressAward; }
  bool HashTaskRedPoint() const;

  // --- Privileges
  const List<Ref<net::CSFarmPrivilegeEntry>>& PivilegeEntryList() const { return m_privilegeEntrys; }
  List<Ref<net::CSFarmPrivilegeEntry>> GetCurPrivilegeByType(int32_t type) const;
  void UpdateFarmPrivilegeData(const Ref<net::CSFarmPrivilegeDataNotify>& notify);

  // --- Seeds. Some are only shown when the player has one.
  RowList<ResDef::FarmSeedConfig> GetAllHomeFarmSeedConfig() const;
  bool CheckSeedIsUnlock(const ResDef::FarmSeedConfig& seed, bool showTip) const;

  // --- The workshop and its handbook
  RowList<ResDef::FarmSeedConfig> GetAllSeedProcessingConfig() const;
  int32_t RemainGoal = 0;  // points that wait for the next seed
  const List<int32_t>& GetUnLockSeedIDList() const { return m_farmSeedUnLockList; }       // claimed entries
  const List<int32_t>& GetCanUnLockSeedIDList() const { return m_farmCanGetSeedIDList; }  // those to claim
  void OnNotifySeedProcessingData(const Ref<net::CSFarmFactoryDataNotify>& notify);

 protected:
  void UpdateGrowth(const net::CSPlayerFarmDataNotify& notify, bool isFirst);
  void UpdateTasks(const net::CSPlayerFarmDataNotify& notify);
  void ForgetGrowth();

 private:
  Dict<int32_t, Ref<net::CSFarmDailyTaskEntry>> m_farmTaskDict;
  bool m_isTaskProgressAward = false;
  List<Ref<net::CSFarmPrivilegeEntry>> m_privilegeEntrys;
  List<int32_t> m_farmSeedUnLockList;
  List<int32_t> m_farmCanGetSeedIDList;
};
