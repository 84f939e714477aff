#include "ui/claim/activity_tasks.h"

#include <algorithm>
#include <tuple>

#include "core/service/upcalls.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/god_gift.h"

namespace {
using ActivityTask = UpPoolDataMgr::Task;
using TaskState = UpPoolDataMgr::TaskState;

auto PlaceOf(const ActivityTask& task, const TaskState& state) {
  return std::tuple(state && state->HaveDrawn != 0, !state || state->CompleteTime == 0, task->TaskID);
}
}  // namespace

void ShowTasks(TaskList& list, ResDef::ActivityType activity, const std::string& window) {
  const auto stateOf = [activity](const ActivityTask& task) {
    return UpPoolDataMgr::Instance().GetTaskStandardData(activity, task->TaskID);
  };
  auto tasks = UpPoolDataMgr::Instance().GetTaskStandardCfgsByType(activity);
  std::sort(tasks.begin(), tasks.end(), [&](const ActivityTask& a, const ActivityTask& b) {
    return PlaceOf(a, stateOf(a)) < PlaceOf(b, stateOf(b));
  });
  list.ShowAll(std::move(tasks), [activity, stateOf, window](ClaimRow& row, const ActivityTask& task) {
    row.OnClaim = Delegate<void()>::Fn(
        &row, [activity, id = task->TaskID] { UpPoolNetMgr::Instance().SendTaskStandardAwardReq(activity, id); });
    row.OnGo = Delegate<void()>::Fn(&row, [window, way = task->TaskJump] {
      Upcall<IUiUpcalls>().CloseWindow(window);
      UIJumpMgr::Instance().JumpUI(way);
    });
    ShowTask(row, *task, stateOf(task));
  });
}
