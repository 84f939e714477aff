// The tasks of an activity as a list: what can be claimed comes first, what is claimed last.
//
//   m_tasks = CreateWidget<ClaimList>(m_scrollTasks->GetNode());
//   ShowTasks(*m_tasks, {.Activity = ActivityType::ACTIVITY_TYPE_WISHING_WELL_TASK, .Window = "WishReachUI"});
//   IUpPoolUI.UpdateUpToParTaskData
#pragma once

#include "ui/claim/coming_rows.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

struct ActivityTasks {
  ResDef::ActivityType Activity{};
  std::string Window{};     // a task that leads away closes it
  bool MarksTaken = false;  // rewards that were taken bear a mark, and their task has no bar
  Ptr<ComingRows> ComeIn{};
};
void ShowTasks(ClaimList& list, const ActivityTasks& what);
