// The tasks of an activity as a list: what can be claimed comes first, what is claimed last.
//
//   m_tasks = CreateWidget<TaskList>(m_scrollTasks->GetNode());
//   ShowTasks(*m_tasks, ActivityType::ACTIVITY_TYPE_WISHING_WELL_TASK, "WishReachUI");
//   IUpPoolUI.UpdateUpToParTaskData
#pragma once

#include "ui/claim/claim_row.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

using TaskList = UILoopListViewWidget<ClaimRow>;

// A task that leads away closes that window.
void ShowTasks(TaskList& list, ResDef::ActivityType activity, const std::string& window);
