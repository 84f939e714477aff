#include "core/text/time_util.h"

#include <algorithm>

#include "core/time/game_time.h"

namespace {
constexpr uint32_t kDay = 86400;
}

void TimeUtil::SetServerTime(uint64_t curSvrTime, int32_t secsWest) {
  lastUpdateSeverTime = GameTime::realtimeSinceStartup();
  ServerTime = static_cast<int64_t>(curSvrTime);
  ServerTimeGreenwich = secsWest;
}

int32_t TimeUtil::GetServerSeconds() {
  return static_cast<int32_t>(ServerTime) + static_cast<int32_t>(GameTime::realtimeSinceStartup()) -
         static_cast<int32_t>(lastUpdateSeverTime);
}

int32_t TimeUtil::GetSvrLocalSec() { return GetServerSeconds() + ServerTimeGreenwich; }

double TimeUtil::UTCToSvrLocalSec(double utc) { return utc + ServerTimeGreenwich; }

uint32_t TimeUtil::CalcDiffDay(uint32_t t1, uint32_t t2, uint32_t offsetZeroSecond) {
  uint32_t earlier = std::min(t1, t2), later = std::max(t1, t2);
  return (later - offsetZeroSecond - (earlier - offsetZeroSecond) / kDay * kDay) / kDay;
}
