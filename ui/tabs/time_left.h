// How long an activity still goes on: `words` with the time, or the time alone with 0, and `over` while it isn't
// open. Empty when it has no end. A format without seconds says 0 in the last minute.
//
//   ShowTimeLeft(m_textTime, kActivity, texts::kTimeLeft, texts::kActivityIsOver);
#pragma once

#include "engine/ui/text.h"
#include "game/text/time_util.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

void ShowTimeLeft(Handle<Text> text, ResDef::ActivityType activity, int32_t words, int32_t over,
                  FormatTimeType format = FormatTimeType::DayHourMinType);
