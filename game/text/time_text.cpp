// Times as players read them. Words come from the text table, so their order may differ with the language.
#include <cmath>

#include "base/format.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"

namespace {

// A length of time in its units; Hours and Minutes count on over the larger ones.
struct Span {
  // Rounds to whole milliseconds once and takes each unit from that integer, so the units agree
  // with each other: 59.9996 seconds become 1 minute and 0 seconds, not 59 and a rest. 90061
  // seconds give Days 1, Hours 25 and Minutes 1501, but Hour, Minute and Second 1 each.
  explicit Span(double seconds)
      : Milliseconds(std::llround(seconds * 1000)),
        Days(Milliseconds / 86400000),
        Hours(Milliseconds / 3600000),
        Minutes(Milliseconds / 60000),
        Hour(Hours % 24),
        Minute(Minutes % 60),
        Second(Milliseconds / 1000 % 60),
        Millisecond(Milliseconds % 1000) {}

  // Members are initialized in the order declared here, so Milliseconds, Hours and Minutes must
  // stay ahead of the ones computed from them.
  int64_t Milliseconds, Days, Hours, Minutes, Hour, Minute, Second, Millisecond;
};

std::string Two(int64_t number) { return NumberText(number, "00"); }

std::string MinuteText(const Span& span, bool hideLastZero) {
  // Below one minute the seconds are all there is to tell.
  const bool isRound = span.Millisecond == 0 && (span.Minutes > 0 || span.Second == 0);
  // From one minute on, whole seconds are left out even if they aren't zero: 125 gives "02"
  // minutes, while 54 keeps its seconds.
  if (hideLastZero && isRound) return G::R(21001006, Two(span.Minutes));
  // The middle argument is the separator between minutes and seconds, empty here; GetFormatTime
  // passes its own for ChineseMinSecTypeWithFenGe.
  return G::R(20010193, Two(span.Minutes), "", Two(span.Second));
}

std::string HourMinuteText(const Span& span, bool hideLastZero, bool isSimple) {
  if (span.Hours < 1) return MinuteText(span, hideLastZero);
  auto digits = [&](int64_t number) { return isSimple ? std::to_string(number) : Two(number); };
  // Uses Hours and not Hour, so a full day shows as 24 and not as 00. Only the minutes decide;
  // seconds are not looked at.
  if (span.Minute == 0 && hideLastZero) return G::R(20010124, digits(span.Hours));
  return G::R(isSimple ? 21108001 : 20010115, digits(span.Hours), digits(span.Minute));
}

}  // namespace

std::string TimeUtil::GetTimeStr(float time) {
  // Cuts to whole units: 7199 seconds are 1 hour.
  auto whole = [&](float unit) { return static_cast<int64_t>(time / unit); };
  if (time >= 86400) return G::R(21001004, whole(86400));
  if (time >= 3600) return G::R(21001005, whole(3600));
  return time >= 60 ? G::R(21001006, whole(60)) : G::R(21002003, whole(1));
}

std::string TimeUtil::GetFormatTime(double time, FormatTimeType formatType, const std::string& fenge,
                                    bool hideLastZero, bool isSimple) {
  const Span t(time);
  // Hour is what remains within the day, so forms built from it alone lose the days; those that
  // need them add t.Days or use t.Hours.
  const std::string hour = Two(t.Hour), minute = Two(t.Minute), second = Two(t.Second);
  switch (formatType) {
    case FormatTimeType::HourMinSecType: return hour + fenge + minute + fenge + second;
    case FormatTimeType::HourType: return std::to_string(t.Hour);
    case FormatTimeType::TotalHorType: return NumberText(static_cast<double>(t.Milliseconds) / 3600000);
    case FormatTimeType::HourMinType: return hour + fenge + minute;
    // Counts the hours of the current day into the minutes but no days: 3725 gives 62:05, 90061
    // gives 61:01.
    case FormatTimeType::MinSecType: return Two(t.Hour * 60 + t.Minute) + fenge + second;
    // Hundredths, cut and not rounded: 678 milliseconds show as 67.
    case FormatTimeType::SecMillType: return second + fenge + Two(t.Millisecond / 10);
    case FormatTimeType::DayHourMinType: return G::R(20010119, t.Days, hour, minute);
    case FormatTimeType::DayHourType: return G::R(20010196, t.Days, hour);
    case FormatTimeType::DayHourMinSecType:
      return t.Days < 1 ? hour + ":" + minute + ":" + second : G::R(20010118, t.Days, hour, minute, second);
    case FormatTimeType::ChineseHourMinType: return HourMinuteText(t, hideLastZero, isSimple);
    case FormatTimeType::ChineseHourMinSecType: return G::R(20010169, hour, minute, second);
    case FormatTimeType::ChineseDayHourMinSecType: return G::R(20010127, t.Days, hour, minute, second);
    case FormatTimeType::DayToHourMinSecType: return Two(t.Hours) + fenge + minute + fenge + second;
    case FormatTimeType::ChineseMinSecTypeWithFenGe: return G::R(20010193, Two(t.Minutes), fenge, second);
    case FormatTimeType::ChineseMinSecType: return MinuteText(t, hideLastZero);
    case FormatTimeType::ChineseMinType: return G::R(21110002, Two(t.Minutes));
  }
  // Reached only by a value outside the enumeration, since each of its names has a case above.
  return {};
}

std::string TimeUtil::GetDateFormat(uint32_t time, const DateFormatParam& param, bool toSvrLocalTime) {
  const Date date = toSvrLocalTime ? UTCToSvrLocalDateTime(time) : Date::FromSeconds(time);
  std::string text;
  auto add = [&](DateFormatParam::Part part, const std::string& number, const std::string& unit) {
    if (param.mask & part) text += number + unit;
  };
  // Words win over two digits, so `twoDigits` matters only while numToChinese is off.
  auto number = [&](int32_t value, bool twoDigits) {
    if (param.numToChinese) return TextConfigMgr::NumberToChinese(value);
    return twoDigits ? Two(value) : std::to_string(value);
  };
  // The year needs its own way into words, because NumberToChinese leaves anything above 99 as
  // digits.
  const std::string year =
      param.numToChinese ? TextConfigMgr::NumToChineseLikeYear(date.Year) : std::to_string(date.Year);
  add(DateFormatParam::kYear, year, param.strYear);
  add(DateFormatParam::kMonth, number(date.Month, param.showDouble), param.strMonth);
  add(DateFormatParam::kDay, number(date.Day, param.showDouble), param.strDay);
  add(DateFormatParam::kHour, number(date.Hour, true), param.strHour);
  add(DateFormatParam::kMinute, number(date.Minute, true), param.strMin);
  add(DateFormatParam::kSecond, number(date.Second, true), param.strSec);
  return text;
}

std::string TimeUtil::GetTimeLeftFormat(uint32_t timeLeft, const DateFormatParam& param, const std::string& format,
                                        bool ignoreFirstZero) {
  const Span span(timeLeft);
  std::string text;
  // What a hidden unit hands down, already counted in the next smaller unit.
  int64_t carried = 0;
  // `units`: how many of the next smaller unit one of these has.
  auto add = [&](DateFormatParam::Part part, int64_t value, int64_t units, const std::string& unit) {
    value += carried;
    // Cleared once it is added, so that a shown unit passes nothing on. For 3725 without hours,
    // the hour leaves 60 here, the minutes become 62, and the seconds start from 0 again.
    carried = 0;
    if (!(param.mask & part)) {
      carried = value * units;
    } else if (!ignoreFirstZero || value != 0 || !text.empty() || part == DateFormatParam::kSecond) {
      const std::string number = part == DateFormatParam::kDay ? std::to_string(value) : Two(value);
      text += (format.empty() ? number : Format(format, number)) + unit;
    }
  };
  // The calls must run from the largest unit to the smallest, both for the carrying and for the
  // order of the text.
  add(DateFormatParam::kDay, span.Days, 24, param.strDay);
  add(DateFormatParam::kHour, span.Hour, 60, param.strHour);
  add(DateFormatParam::kMinute, span.Minute, 60, param.strMin);
  // Nothing is smaller than a second, so hidden seconds are dropped.
  add(DateFormatParam::kSecond, span.Second, 0, param.strSec);
  return text;
}

std::string TimeUtil::GetSpanTimeFormat(uint32_t time, bool showHourMin) {
  // Clocks differ a little: what lies ahead is now.
  const auto elapsed = static_cast<uint32_t>(std::max(int64_t{GetServerSeconds()} - int64_t{time}, int64_t{0}));
  if (elapsed < 60) return G::R(20060001);
  if (elapsed < 3600) return G::R(20060002, elapsed / 60);
  // Days are handled before the hours, so the two lines below see only 3600 to 86399 seconds.
  if (elapsed >= 86400) return G::R(20060004, elapsed / 86400);
  if (showHourMin) return G::R(20060003, elapsed / 3600, elapsed / 60 % 60);
  return G::R(20060005, elapsed / 3600);
}
