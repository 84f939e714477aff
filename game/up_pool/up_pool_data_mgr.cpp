/*
 * Keeps the latest server messages by activity type and answers from them what can be claimed.
 * Configuration and state come as separate messages in either order, so queries that need both
 * cope with one being absent. An update replaces what is kept for its type before it raises its
 * event, so listeners already read the new state. Login and task messages of types that don't
 * belong here are dropped without an event.
 */
#include "game/up_pool/up_pool_data_mgr.h"

#include "config/rows/activity.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/god_gift.h"
#include "proto/login_activity.h"
#include "proto/second_week.h"

using ResDef::ActivityType;

namespace {
// These activities belong here; other features hear the same messages for theirs.
constexpr ActivityType kLogins[] = {
    ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY, ActivityType::ACTIVITY_TYPE_TASK_STANDARD_LOGIN,
    ActivityType::ACTIVITY_TYPE_WISHING_WELL_LOGIN, ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN,
    ActivityType::ACTIVITY_TYPE_CO_BRAND_LOGIN};
// Both login updates pass through this, so a type added to kLogins has its configuration and its
// days kept and announced.
bool IsKept(ActivityType type) {
  return std::find(std::begin(kLogins), std::end(kLogins), type) != std::end(kLogins);
}

// Messages carry the type as a plain number. The cast doesn't check it against the known
// enumerators: an unknown number simply becomes another key.
template <class Notify>
ActivityType TypeOf(const Ref<Notify>& notify) {
  return static_cast<ActivityType>(notify->ActivityType);
}
// Takes the raw byte of a message, hence the casts. Two statuses allow a claim; others, such as
// LOGIN_ACT_HAD_RECV_STATUS, give false.
bool CanClaim(uint8_t status) {
  return status == static_cast<uint8_t>(net::LoginActSignStatus::LOGIN_ACT_SUPP_SIGNIN_STATUS) ||
         status == static_cast<uint8_t>(net::LoginActSignStatus::LOGIN_ACT_CAN_RECV_STATUS);
}
// Null means either that there is no list or that the id isn't in it. If an id came twice, the
// first entry would win.
template <class Entry>
Ref<Entry> TaskOf(const List<Ref<Entry>>* tasks, uint32_t taskId) {
  if (!tasks) return nullptr;
  auto task = std::find_if(tasks->begin(), tasks->end(), [&](auto& each) { return each->TaskID == taskId; });
  return task == tasks->end() ? nullptr : *task;
}
}  // namespace

// Each of the eight maps is emptied, so that the next role doesn't see this one's state; a new map
// needs its line here, too. No event is raised.
void UpPoolDataMgr::OnRoleLogout() {
  m_logins.Clear();
  m_loginDays.Clear();
  m_plantLevels.Clear();
  m_plantLevelData.Clear();
  m_presents.Clear();
  m_presentData.Clear();
  m_tasks.Clear();
  m_taskStates.Clear();
}

// --- coming back

void UpPoolDataMgr::UpdateLoginActCfg(const Ref<net::CSNotifyLoginActCfg>& notify) {
  if (!IsKept(TypeOf(notify))) return;
  m_logins[TypeOf(notify)] = notify;
  GameEvent::Get<IWelfareUI>().OnLoginWelfareConfigUpdate(notify->ActivityType);
}
void UpPoolDataMgr::UpdateLoginActData(const Ref<net::CSNotifyLoginActData>& notify) {
  if (!IsKept(TypeOf(notify))) return;
  m_loginDays[TypeOf(notify)] = notify;
  GameEvent::Get<IWelfareUI>().OnLoginWelfareDataUpdata(notify->ActivityType);
}
Ref<net::CSLoginActCfgEntry> UpPoolDataMgr::GetLoginActEntryConfigByDay(ActivityType type, int32_t day) const {
  const auto config = GetLoginActCfgByActType(type);
  if (!config) return nullptr;
  // Searches by LoginDay and not by position, so days may be left out: if only day 2 is
  // configured, asking for day 1 gives null.
  for (const auto& entry : Entries(config->LoginActList, config->LoginActCnt)) {
    if (entry->LoginDay == day) return entry;
  }
  return nullptr;
}
bool UpPoolDataMgr::IsPPPLoginWelfareGoods(ActivityType type) const {
  const auto data = GetLoginActDataByActType(type);
  return data && data->IsPPP == 1;
}
// A day counts if its free or its PPP status can be claimed and the configuration has an entry for
// it. State that arrives before its configuration therefore gives false for the moment, and the
// answer changes without a new state message.
bool UpPoolDataMgr::HaveLoginWelfareRewardToGet(ActivityType type) const {
  const auto data = GetLoginActDataByActType(type);
  if (!data) return false;
  const auto days = Entries(data->LoginActList, data->LoginActCnt);
  return std::any_of(days.begin(), days.end(), [&](auto& day) {
    return (CanClaim(day->LoginStatus) || CanClaim(day->PPPStatus)) &&
           GetLoginActEntryConfigByDay(type, day->LoginDay);
  });
}

// --- levels of a plant

void UpPoolDataMgr::UpdatePlantUpLevelActCfg(const Ref<net::CSNotifyPlantUpLevelActCfg>& notify) {
  // Unlike logins and tasks, plant levels aren't filtered by type. Configuration and state raise
  // the same event, so the first of the two is announced while the other is still absent;
  // IsCurUpLevelHaveCanGet gives false then.
  m_plantLevels[TypeOf(notify)] = notify;
  GameEvent::Get<IUpPoolUI>().UpdatePlantUpLevelData();
}
void UpPoolDataMgr::UpdatePlantUpLevelActData(const Ref<net::CSNotifyPlantUpLevelActData>& notify) {
  m_plantLevelData[TypeOf(notify)] = notify;
  GameEvent::Get<IUpPoolUI>().UpdatePlantUpLevelData();
}
bool UpPoolDataMgr::IsCurUpLevelHaveCanGet(ActivityType type) const {
  const auto config = GetPlantUpLevelActCfgByType(type);
  const auto data = GetPlantUpLevelActDataByType(type);
  if (!config || !data) return false;
  // Rows are paired by index, so both lists must have the same order; the smaller count keeps the
  // index within both. With levels 3 and 6 and a plant at level 5, row 0 is reached and row 1
  // isn't, so the result depends on whether row 0 has been received.
  for (uint32_t i = 0; i < std::min(config->BootyCnt, data->BootyCnt); ++i) {
    if (data->Level >= config->BootyList[i]->Level && data->BootyList[i]->FreeBootyReceived == 0) return true;
  }
  return false;
}

// --- presents

void UpPoolDataMgr::UpdateCommGodGiftCfg(const Ref<net::CSNotifyCommGodGiftConfig>& notify) {
  m_presents[TypeOf(notify)] = notify;
  // Listeners of this login event hear of presents as well, so they have to go by the activity
  // passed to them and can't expect one of kLogins.
  GameEvent::Get<IWelfareUI>().OnLoginWelfareDataUpdata(notify->ActivityType);
  GameEvent::Get<IUpPoolUI>().UpdateGodGiftCfg();
}
void UpPoolDataMgr::UpdateCommGodGiftData(const Ref<net::CSNotifyCommGodGiftData>& notify) {
  m_presentData[TypeOf(notify)] = notify;
  GameEvent::Get<IUpPoolUI>().UpdateGodGiftData();
}
// Differs from CheckIsHaveCommGodGiftDraw while nothing is known: false here, true there. With
// data, both give true for an IsGetAward of 0 and false for 1.
bool UpPoolDataMgr::CheckIsCommGodGiftCanGet(ActivityType type) const {
  const auto data = GetCSNotifyCommGodGiftData(type);
  return data && data->IsGetAward == 0;
}
bool UpPoolDataMgr::CheckIsHaveCommGodGiftDraw(ActivityType type) const {
  const auto data = GetCSNotifyCommGodGiftData(type);
  return !data || data->IsGetAward != 1;
}

// --- tasks

static bool HasTasks(ActivityType type) {
  // Both task updates ask this first. For a type that isn't listed nothing is ever kept, so
  // CheckIsHaveTaskStandardCanGet stays false and CheckIsHaveTaskNoCom stays true.
  switch (type) {
    case ActivityType::ACTIVITY_TYPE_SUMMON_TASK:
    case ActivityType::ACTIVITY_TYPE_WISHING_WELL_TASK:
    case ActivityType::ACTIVITY_TYPE_QXZB:
    case ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT:
    case ActivityType::ACTIVITY_TYPE_SVR_OPEN_CHAPTER_TASK:
    case ActivityType::ACTIVITY_TYPE_SVR_OPEN_LEVEL_TASK:
    case ActivityType::ACTIVITY_TYPE_SVR_OPEN_PLANT_COLLECT_TASK:
    case ActivityType::ACTIVITY_TYPE_SVR_OPEN_THREE_STAR_TASK:
    case ActivityType::ACTIVITY_TYPE_GROTTO_TASK_ACT:
    case ActivityType::ACTIVITY_TYPE_SVR_OPEN_ELEMENT_TOWER_TASK:
    case ActivityType::ACTIVITY_TYPE_SVR_OPEN_SHENG_WU_FIGHTVAL_TASK:
    case ActivityType::ACTIVITY_TYPE_LEAGUE_BOSS: return true;
    default: return false;
  }
}
void UpPoolDataMgr::UpdateTaskStandardCfg(const Ref<net::CSNotifyTaskStandardConfig>& notify) {
  if (!HasTasks(TypeOf(notify))) return;
  // An empty list is stored, too, and isn't the same as none: once both messages have come without
  // tasks, CheckIsHaveTaskNoCom turns from true to false.
  m_tasks[TypeOf(notify)] = Entries(notify->TaskList, notify->TaskCnt);
  GameEvent::Get<IUpPoolUI>().UpdateUpToParTaskData();
}
void UpPoolDataMgr::UpdateTaskStandardData(const Ref<net::CSNotifyTaskStandardData>& notify) {
  if (!HasTasks(TypeOf(notify))) return;
  m_taskStates[TypeOf(notify)] = Entries(notify->TaskList, notify->TaskCnt);
  GameEvent::Get<IUpPoolUI>().UpdateUpToParTaskData();
}
UpPoolDataMgr::Task UpPoolDataMgr::GetTaskStandardCfg(ActivityType type, uint32_t taskId) const {
  return TaskOf(m_tasks.Find(type), taskId);
}
UpPoolDataMgr::TaskState UpPoolDataMgr::GetTaskStandardData(ActivityType type, uint32_t taskId) const {
  return TaskOf(m_taskStates.Find(type), taskId);
}
// Goes by the states alone, without the configuration. A CompleteTime of 60 with HaveDrawn 0 is a
// waiting reward; a CompleteTime of 0 means the task isn't completed yet.
bool UpPoolDataMgr::CheckIsHaveTaskStandardCanGet(ActivityType type) const {
  const auto* states = m_taskStates.Find(type);
  return states && std::any_of(states->begin(), states->end(),
                               [](auto& task) { return task->CompleteTime != 0 && task->HaveDrawn == 0; });
}
bool UpPoolDataMgr::CheckIsHaveTaskNoCom(ActivityType type) const {
  const auto* tasks = m_tasks.Find(type);
  if (!tasks || !m_taskStates.Contains(type)) return true;
  // Walks the configured tasks and not the states, so that a task without a state counts as open:
  // tasks 1 and 2 with a state for 1 alone give true.
  return std::any_of(tasks->begin(), tasks->end(), [&](auto& task) {
    const TaskState state = GetTaskStandardData(type, task->TaskID);
    return !state || state->HaveDrawn == 0;
  });
}
