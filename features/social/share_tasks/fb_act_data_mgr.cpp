/*
 * Keeps the tasks of the sharing activity and how far the player has come with them. The server
 * sends the two as separate lists, which are joined by TaskID; each notification replaces its
 * whole list and has the window refreshed. FBActNetMgr binds those notifications to the data
 * manager and sends the player's requests. The red point is worked out from both lists and from
 * the saved time of the last look.
 */
#include "features/social/share_tasks/fb_act_data_mgr.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "core/package/base_config_info.h"
#include "core/package/sdk_event.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IFBActUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "proto/social_task.h"

namespace {
// One of the tasks doesn't count in that area, so the window there doesn't show it.
bool IsLeftOut(const net::CSFbActConfigEntry& task) {
  constexpr uint32_t kNotShown = 101;
  return BaseConfigInfo::LocalAreaType == LocalAreaType::US && task.TaskID == kNotShown;
}

constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_FB_SHARE;

// Account, role and activity form the key, so every role has its own record of the last look.
// Without a current player the role counts as 0.
std::string SavedName() {
  return Format("{0}{1}{2}", Upcall<IShellUpcalls>().AccountUin(), CurPlayer() ? CurPlayer()->roleid : 0,
                static_cast<int32_t>(kActivity));
}
}  // namespace

// Both lists belong to the role, so the next one must not start with them.
void FBActDataMgr::OnRoleLogout() {
  m_fbCfgEntryList.clear();
  m_fbDataList.clear();
}

void FBActDataMgr::UpdateActCfg(const Ref<net::CSFbActCfg>& notify) {
  m_fbCfgEntryList = Entries(notify->CSFbActCfgList, notify->CSFbActCfgCnt);
  // Tasks with the same SortID stay in the order in which the server sent them.
  std::stable_sort(m_fbCfgEntryList.begin(), m_fbCfgEntryList.end(),
                   [](const auto& a, const auto& b) { return a->SortID < b->SortID; });
  GameEvent::Get<IFBActUI>().RefreshFBActUI();
}
void FBActDataMgr::UpdateActData(const Ref<net::CSFbActData>& notify) {
  m_fbDataList = Entries(notify->TaskList, notify->TaskListCnt);
  GameEvent::Get<IFBActUI>().RefreshFBActUI();
}

// Null means that the server has sent no state for the task. The callers take that as neither
// claimable nor received.
Ref<net::CSFbActTaskEntry> FBActDataMgr::GetTaskDataEntry(uint32_t taskID) const {
  const auto found = std::find_if(m_fbDataList.begin(), m_fbDataList.end(),
                                  [taskID](const auto& entry) { return entry->TaskID == taskID; });
  return found == m_fbDataList.end() ? nullptr : *found;
}
bool FBActDataMgr::HasTaskRecved(uint32_t taskID) const {
  const auto state = GetTaskDataEntry(taskID);
  return state && state->IsGetAward == 1;
}
bool FBActDataMgr::CheckCanTaskGetAward(const net::CSFbActConfigEntry& task) const {
  const auto state = GetTaskDataEntry(task.TaskID);
  // With a TaskMaxCnt of 3, a count of 2 isn't enough and 3 is, until IsGetAward becomes 1.
  return state && state->TaskCnt >= task.TaskMaxCnt && state->IsGetAward != 1;
}

bool FBActDataMgr::CheckGotAllReward() const {
  // A task that isn't shown can't hold back the result. With no tasks at all the answer is true,
  // as all_of gives true for an empty list.
  return std::all_of(m_fbCfgEntryList.begin(), m_fbCfgEntryList.end(),
                     [this](const Task& task) { return IsLeftOut(*task) || HasTaskRecved(task->TaskID); });
}

bool FBActDataMgr::CheckFBActRedPoint() const {
  if (!ActivityDataMgr::Instance().IsActivtyOpen(kActivity)) return false;
  // A waiting reward lights the point even if the player has looked today. Only without one does
  // the last look decide.
  if (std::any_of(m_fbCfgEntryList.begin(), m_fbCfgEntryList.end(),
                  [this](const Task& task) { return !IsLeftOut(*task) && CheckCanTaskGetAward(*task); })) {
    return true;
  }
  const int32_t* lastLook = Saved<NewActivityRedSaveData>().m_recordDic.Find(SavedName());
  return !lastLook || !TimeUtil::IsToday(*lastLook);
}
void FBActDataMgr::HasLookedToday() {
  // Saved before the refresh below, because CheckFBActRedPoint reads this record to tell whether
  // the player has looked.
  Saved<NewActivityRedSaveData>().m_recordDic[SavedName()] = static_cast<int32_t>(TimeUtil::GetServerSeconds());
  Saved<NewActivityRedSaveData>().Save();
  GameEvent::Get<IFBActUI>().RefreshFBRed();
}

void FBActDataMgr::GoToFBPage(const net::CSFbActConfigEntry& task) {
  constexpr std::string_view kActions[] = {"FBShare", "FBJump", "FBJoinGroups"};
  // The server hears of each visit, also when the type is unknown or nothing can be reported to
  // the SDK.
  FBActNetMgr::Instance().ReqFBActStatus(task.TaskType);
  // Types count from 1 and the array from 0: type 1 gives "FBShare" and type 3 "FBJoinGroups". A 0
  // or a 4 must be stopped here, as it would read outside the array.
  const bool isKnown = task.TaskType >= 1 && task.TaskType <= std::size(kActions);
  if (isKnown && VqQexLib::IsSDKVersion()) ReportToSdk(kActions[task.TaskType - 1], task.JmupUrl);
}

void FBActNetMgr::Init() {
  FBActDataMgr* data = &FBActData();
  RegCmdHandle<&FBActDataMgr::UpdateActCfg>(data);
  RegCmdHandle<&FBActDataMgr::UpdateActData>(data);
}
void FBActNetMgr::ReqFBActStatus(uint32_t taskType) {
  Request<net::CSFbActOpReq> request;
  request->TaskType = taskType;
  request.Send<&FBActNetMgr::HandleFBActStatusRes>(this);
}
void FBActNetMgr::ReqFBActGetAward(uint32_t taskID) {
  Request<net::CSFbActGetAwardReq> request;
  request->TaskID = taskID;
  request.Send<&FBActNetMgr::HandleFBActGetAwardRes>(this);
}
void FBActNetMgr::HandleFBActGetAwardRes(const Ref<net::CSFbActGetAwardRes>& reply) {
  // Only the reward is shown. The task counts as received once UpdateActData brings a state whose
  // IsGetAward is 1.
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->Booty);
}
