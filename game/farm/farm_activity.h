// The farm in the list of all activities.
#pragma once

#include "config/rows/activity.h"

constexpr auto kFarmPass = ResDef::ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING;  // its season pass
