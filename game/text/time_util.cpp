/*
 * Keeps the server's time together with the machine clock's reading at that moment, and gets the
 * present by adding what the machine clock has gained since. SetServerTime has to come first, or
 * the count starts from 0. Days follow different zones: the server's in IsToday, the device's in
 * GetSpanDay, none in IsTheSameDay.
 */
#include "game/text/time_util.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "base/machine_clock.h"

namespace {

constexpr uint32_t kDay = 86400;

int64_t DeviceDay(int64_t seconds) {
  const std::time_t time = seconds;
  std::tm local{};
  localtime_r(&time, &local);
  return Date{local.tm_year + 1900, local.tm_mon + 1, local.tm_mday}.DayNumber();
}

}  // namespace

void TimeUtil::SetServerTime(uint64_t curSvrTime, int32_t secsWest) {
  lastUpdateSeverTime = machine_clock::Seconds();
  ServerTime = static_cast<int64_t>(curSvrTime);
  ServerTimeGreenwich = secsWest;
}

int32_t TimeUtil::GetServerSeconds() {
  // Each reading is cut before the subtraction, so this may differ from GetServerDetailSeconds by
  // under a second: from 10.9 to 11.1 counts as 1.
  return static_cast<int32_t>(ServerTime) + static_cast<int32_t>(machine_clock::Seconds()) -
         static_cast<int32_t>(lastUpdateSeverTime);
}

double TimeUtil::GetServerDetailSeconds() {
  return static_cast<double>(ServerTime) + machine_clock::Seconds() - lastUpdateSeverTime;
}

int32_t TimeUtil::GetSvrLocalSec() { return GetServerSeconds() + ServerTimeGreenwich; }

double TimeUtil::UTCToSvrLocalSec(double utc) { return utc + ServerTimeGreenwich; }

Date TimeUtil::UTCToSvrLocalDateTime(double utc) {
  return Date::FromSeconds(static_cast<int64_t>(std::floor(UTCToSvrLocalSec(utc))));
}

Date TimeUtil::GetSvrDateTime() { return Date::FromSeconds(GetSvrLocalSec()); }

uint32_t TimeUtil::GetServerTodaySeconds() {
  const Date now = GetSvrDateTime();
  return static_cast<uint32_t>(now.Hour * 3600 + now.Minute * 60 + now.Second);
}

void TimeUtil::SetFeedBackTime() { LastFeedBackTime = GetServerSeconds(); }

int32_t TimeUtil::GetCanFeedBackCoolTime() { return LastFeedBackTime - GetServerSeconds() + 1; }

uint32_t TimeUtil::CalcDiffDay(uint32_t t1, uint32_t t2, uint32_t offsetZeroSecond) {
  uint32_t earlier = std::min(t1, t2), later = std::max(t1, t2);
  // Moves the earlier time back to the start of its day, then counts full days from there. Both
  // times must be at least offsetZeroSecond, since the numbers are unsigned.
  return (later - offsetZeroSecond - (earlier - offsetZeroSecond) / kDay * kDay) / kDay;
}

int32_t TimeUtil::GetSpanDay(int32_t pre, int32_t rear, int32_t offsetZeroSecond) {
  // Shifting first lets the day change late: with 18000, 04:59 still belongs to the day before.
  auto day = [&](int64_t time) { return DeviceDay(time - offsetZeroSecond); };
  return static_cast<int32_t>(day(rear) - day(pre));
}

int32_t TimeUtil::GetHowManySecondToNextTime(int32_t time, int32_t offset) {
  constexpr int32_t kSeconds = kDay;
  // At midnight exactly the next one is a full day away, so the result lies between offset + 1 and
  // offset + 86400.
  return time == 0 ? 0 : offset + kSeconds - time % kSeconds;
}

bool TimeUtil::IsTheSameDay(int32_t lhs, int32_t rhs) {
  return Date::FromSeconds(lhs).DayNumber() == Date::FromSeconds(rhs).DayNumber();
}

bool TimeUtil::IsToday(int64_t time) {
  return UTCToSvrLocalDateTime(static_cast<double>(time)).DayNumber() == GetSvrDateTime().DayNumber();
}
