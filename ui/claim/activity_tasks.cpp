/*
 * Puts an activity's tasks in order and fills one claim row for each. The task list and each
 * task's state come from UpPoolData; TaskData turns the pair into what a row shows, and a tap on
 * the row sends a claim or leads to another window.
 */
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

// False sorts before true: claimable task 7 gives (false, false, 7), open task 3 (false, true, 3),
// claimed task 1 (true, false, 1), so they stand as 7, 3, 1. The id keeps equals in a fixed order.
auto PlaceOf(const ActivityTask& task, const TaskState& state) {
  return std::tuple(state && state->HaveDrawn != 0, !state || state->CompleteTime == 0, task->TaskID);
}
}  // namespace

static void ShowActivityTask(ClaimRow& row, const ActivityTask& task, const TaskState& state,
                             const ActivityTasks& what) {
  row.OnClaim = Delegate<void()>::Fn(&row, [activity = what.Activity, id = task->TaskID] {
    UpPoolNetMgr::Instance().SendTaskStandardAwardReq(activity, id);
  });
  row.OnGo = Delegate<void()>::Fn(&row, [window = what.Window, way = task->TaskJump] {
    Upcall<IUiUpcalls>().CloseWindow(window);
    UIJumpMgr::Instance().JumpUI(way);
  });
  ClaimData data = TaskData(*task, state);
  data.MarksTaken = what.MarksTaken;
  if (what.MarksTaken && data.Is == ClaimData::Claimed) {
    // TaskData has already filled the bar; a need of 0 and empty words make the row hide both.
    data.Needed = 0;
    data.Progress.clear();
  }
  row.Show(data);
}

void ShowTasks(ClaimList& list, const ActivityTasks& what) {
  const auto stateOf = [activity = what.Activity](const ActivityTask& task) {
    return UpPoolData().GetTaskStandardData(activity, task->TaskID);
  };
  auto tasks = UpPoolData().GetTaskStandardCfgsByType(what.Activity);
  std::sort(tasks.begin(), tasks.end(), [&](const ActivityTask& a, const ActivityTask& b) {
    return PlaceOf(a, stateOf(a)) < PlaceOf(b, stateOf(b));
  });
  const auto show = [stateOf, what](ClaimRow& row, const ActivityTask& task) {
    ShowActivityTask(row, task, stateOf(task), what);
  };
  what.ComeIn ? what.ComeIn->Show(list, std::move(tasks), show) : list.ShowAll(std::move(tasks), show);
}
