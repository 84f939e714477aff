/*
 * Feeds a countdown with an activity's end and a function that words the seconds left.
 */
#include "ui/tabs/time_left.h"

#include "game/data/activity_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/activity.h"
#include "ui/window/countdown.h"

void ShowTimeLeft(Handle<Text> text, ResDef::ActivityType activity, int32_t words, int32_t over,
                  FormatTimeType format) {
  const auto endOf = [activity] {
    // Without an entry the end is 1, a moment long past, so no seconds are left and `over` is
    // shown.
    constexpr uint32_t kLongAgo = 1;
    const auto entry = ActivityDataMgr::Instance().GetActivityEntry(activity);
    return entry ? entry->EndTime : kLongAgo;
  };
  Countdown::Show(text, endOf, [words, over, format](int32_t seconds) {
    if (seconds <= 0) return G::R(over);
    const std::string left = TimeUtil::GetFormatTime(seconds, format, " : ");
    return words == 0 ? left : G::R(words, left);
  });
}
