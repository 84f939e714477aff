// For tests: opens these activities, and no others; until `end`, when there is one. The clock begins to run with
// them.
#pragma once

#include <vector>

#include "game/data/activity_data_mgr.h"
#include "game/text/time_util.h"
#include "proto/activity.h"

inline void OpenActivities(const std::vector<ResDef::ActivityType>& types, uint32_t end = 0) {
  if (TimeUtil::GetServerSeconds() == 0) TimeUtil::SetServerTime(1, 0);
  auto open = MakeRef<net::CSNotifyActivityOpenConfig>();
  for (ResDef::ActivityType type : types) {
    net::CSActivityOpenEntry& entry = *open->ActivityList[open->ActivityCount++];
    entry.ActivityType = static_cast<int32_t>(type);
    entry.OpenTime = end != 0;  // without a start it is always open
    entry.EndTime = end;
  }
  ActivityDataMgr::Instance().OnActivityOpenConfig(open);
}
