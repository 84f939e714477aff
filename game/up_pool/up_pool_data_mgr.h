// What runs beside the plants of a box: rewards for coming back, for a plant's levels, for tasks, and presents.
// Other activities of the same kinds are kept here, too: all is asked by the activity.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSLoginActCfgEntry;
struct CSNotifyCommGodGiftConfig;
struct CSNotifyCommGodGiftData;
struct CSNotifyLoginActCfg;
struct CSNotifyLoginActData;
struct CSNotifyPlantUpLevelActCfg;
struct CSNotifyPlantUpLevelActData;
struct CSNotifyTaskStandardConfig;
struct CSNotifyTaskStandardData;
struct CSTaskStandardCfgEntry;
struct CSTaskStandardDataEntry;
}  // namespace net

class UpPoolDataMgr : public DataCenterModule<UpPoolDataMgr> {
 public:
  using ActivityType = ResDef::ActivityType;

  void OnRoleLogout() override;

  // --- Days on which the player comes back (IWelfareUI.OnLoginWelfareConfigUpdate, OnLoginWelfareDataUpdata)
  void UpdateLoginActCfg(const Ref<net::CSNotifyLoginActCfg>& notify);
  void UpdateLoginActData(const Ref<net::CSNotifyLoginActData>& notify);
  Ref<net::CSNotifyLoginActCfg> GetLoginActCfgByActType(ActivityType type) const { return m_logins.Get(type); }
  Ref<net::CSNotifyLoginActData> GetLoginActDataByActType(ActivityType type) const {
    return m_loginDays.Get(type);
  }
  Ref<net::CSLoginActCfgEntry> GetLoginActEntryConfigByDay(ActivityType type, int32_t day) const;
  bool IsPPPLoginWelfareGoods(ActivityType type) const;  // the better rewards are bought
  bool HaveLoginWelfareRewardToGet(ActivityType type) const;

  // --- Levels of a plant (IUpPoolUI.UpdatePlantUpLevelData)
  void UpdatePlantUpLevelActCfg(const Ref<net::CSNotifyPlantUpLevelActCfg>& notify);
  void UpdatePlantUpLevelActData(const Ref<net::CSNotifyPlantUpLevelActData>& notify);
  Ref<net::CSNotifyPlantUpLevelActCfg> GetPlantUpLevelActCfgByType(ActivityType type) const {
    return m_plantLevels.Get(type);
  }
  Ref<net::CSNotifyPlantUpLevelActData> GetPlantUpLevelActDataByType(ActivityType type) const {
    return m_plantLevelData.Get(type);
  }
  bool IsCurUpLevelHaveCanGet(ActivityType type) const;  // of what is free

  // --- Presents (IUpPoolUI.UpdateGodGiftCfg, UpdateGodGiftData)
  void UpdateCommGodGiftCfg(const Ref<net::CSNotifyCommGodGiftConfig>& notify);
  void UpdateCommGodGiftData(const Ref<net::CSNotifyCommGodGiftData>& notify);
  Ref<net::CSNotifyCommGodGiftConfig> GetCSNotifyCommGodGiftConfig(ActivityType type) const {
    return m_presents.Get(type);
  }
  Ref<net::CSNotifyCommGodGiftData> GetCSNotifyCommGodGiftData(ActivityType type) const {
    return m_presentData.Get(type);
  }
  bool CheckIsCommGodGiftCanGet(ActivityType type) const;
  bool CheckIsHaveCommGodGiftDraw(ActivityType type) const;  // it isn't taken, also while nothing is known

  // --- Tasks (IUpPoolUI.UpdateUpToParTaskData)
  using Task = Ref<net::CSTaskStandardCfgEntry>;
  using TaskState = Ref<net::CSTaskStandardDataEntry>;
  void UpdateTaskStandardCfg(const Ref<net::CSNotifyTaskStandardConfig>& notify);
  void UpdateTaskStandardData(const Ref<net::CSNotifyTaskStandardData>& notify);
  // Empty ones before the server has told them.
  List<Task> GetTaskStandardCfgsByType(ActivityType type) const { return m_tasks.Get(type); }
  List<TaskState> GetTaskStandardDatasByType(ActivityType type) const { return m_taskStates.Get(type); }
  Task GetTaskStandardCfg(ActivityType type, uint32_t taskId) const;
  TaskState GetTaskStandardData(ActivityType type, uint32_t taskId) const;
  bool CheckIsHaveTaskStandardCanGet(ActivityType type) const;
  bool CheckIsHaveTaskNoCom(ActivityType type) const;  // a reward isn't taken yet, also while nothing is known

 private:
  Dict<ActivityType, Ref<net::CSNotifyLoginActCfg>> m_logins;
  Dict<ActivityType, Ref<net::CSNotifyLoginActData>> m_loginDays;
  Dict<ActivityType, Ref<net::CSNotifyPlantUpLevelActCfg>> m_plantLevels;
  Dict<ActivityType, Ref<net::CSNotifyPlantUpLevelActData>> m_plantLevelData;
  Dict<ActivityType, Ref<net::CSNotifyCommGodGiftConfig>> m_presents;
  Dict<ActivityType, Ref<net::CSNotifyCommGodGiftData>> m_presentData;
  Dict<ActivityType, List<Task>> m_tasks;
  Dict<ActivityType, List<TaskState>> m_taskStates;
};
inline UpPoolDataMgr& UpPoolData() { return UpPoolDataMgr::Instance(); }
