// The server's clock, its days, and times as players read them. The clock goes on by the time that has passed
// since the server last told it, asleep or awake, so the clock of the device never counts.
#pragma once

#include <cstdint>
#include <string>

#include "base/date.h"

enum class FormatTimeType : int32_t {
  HourMinSecType,
  HourType,
  TotalHorType,
  HourMinType,
  MinSecType,
  SecMillType,
  DayHourMinType,
  DayHourType,
  DayHourMinSecType,
  ChineseHourMinType,
  ChineseHourMinSecType,
  ChineseDayHourMinSecType,
  DayToHourMinSecType,
  ChineseMinSecTypeWithFenGe,
  ChineseMinSecType,
  ChineseMinType
};

// Which parts of a date are shown, and the word behind each.
struct DateFormatParam {
  enum Part : uint32_t { kYear = 1, kMonth = 2, kDay = 4, kHour = 8, kMinute = 16, kSecond = 32 };

  uint32_t mask = 0;
  std::string strYear{};
  std::string strMonth{};
  std::string strDay{};
  std::string strHour{};
  std::string strMin{};
  std::string strSec{};
  bool numToChinese = false;
  bool showDouble = false;  // month and day with two digits
};

struct TimeUtil {
  // `secsWest`: the server's zone, added to its UTC seconds.
  static void SetServerTime(uint64_t curSvrTime, int32_t secsWest);
  static int32_t GetServerSeconds();
  static double GetServerDetailSeconds();
  // In the server's zone, from here on.
  static int32_t GetSvrLocalSec();
  static double UTCToSvrLocalSec(double utc);
  static Date UTCToSvrLocalDateTime(double utc);
  static Date GetSvrDateTime();
  static uint32_t GetServerTodaySeconds();

  static void SetFeedBackTime();
  // Below 0 when the player may write to the makers again.
  static int32_t GetCanFeedBackCoolTime();

  // How many days began between the two times. Days begin this long after midnight.
  static uint32_t CalcDiffDay(uint32_t t1, uint32_t t2, uint32_t offsetZeroSecond);
  static uint32_t CalcPassTimes(uint32_t t1, uint32_t t2, uint32_t offsetZeroSecond) {
    return CalcDiffDay(t1, t2, offsetZeroSecond);
  }
  // The same with a sign, in the device's zone.
  static int32_t GetSpanDay(int32_t pre, int32_t rear, int32_t offsetZeroSecond);
  // From `time` to its next midnight and `offset` seconds on; 0 for no time.
  static int32_t GetHowManySecondToNextTime(int32_t time, int32_t offset);
  static bool IsTheSameDay(int32_t lhs, int32_t rhs);
  // Whether that moment, in UTC as the server tells it, lies on the server's present day.
  static bool IsToday(int64_t time);

  // In the largest unit that fits: "3天".
  static std::string GetTimeStr(float time);
  static std::string GetFormatTime(double time, FormatTimeType formatType, const std::string& fenge = ":",
                                   bool hideLastZero = false, bool isSimple = false);
  static std::string GetDateFormat(uint32_t time, const DateFormatParam& param, bool toSvrLocalTime = true);
  // Units that aren't shown count in the next smaller one. `format`, when there is one, shapes each number.
  static std::string GetTimeLeftFormat(uint32_t timeLeft, const DateFormatParam& param,
                                       const std::string& format = {}, bool ignoreFirstZero = false);
  // How long ago: "2小时前".
  static std::string GetSpanTimeFormat(uint32_t time, bool showHourMin);

  static inline int64_t LoginTime = 0;

 private:
  static inline int64_t ServerTime = 0;
  static inline int32_t ServerTimeGreenwich = 0;
  static inline double lastUpdateSeverTime = 0;
  static inline int32_t LastFeedBackTime = 0;
};
