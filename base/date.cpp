#include "base/date.h"

#include <chrono>
#include <ctime>

#include "base/format.h"

namespace {
int64_t FloorDivide(int64_t value, int64_t by) { return value / by - (value % by < 0); }
}  // namespace

Date Date::FromSeconds(int64_t seconds) {
  int64_t day = FloorDivide(seconds, 86400);
  int32_t rest = static_cast<int32_t>(seconds - day * 86400);
  std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(day))};
  return {static_cast<int>(date.year()),
          static_cast<int32_t>(static_cast<unsigned>(date.month())),
          static_cast<int32_t>(static_cast<unsigned>(date.day())),
          rest / 3600,
          rest / 60 % 60,
          rest % 60,
          0};
}

Date Date::LocalNow() {
  auto now = std::chrono::system_clock::now().time_since_epoch();
  std::time_t seconds = std::chrono::duration_cast<std::chrono::seconds>(now).count();
  std::tm local{};
  localtime_r(&seconds, &local);
  auto milliseconds = std::chrono::duration_cast<std::chrono::milliseconds>(now).count() % 1000;
  return {local.tm_year + 1900,
          local.tm_mon + 1,
          local.tm_mday,
          local.tm_hour,
          local.tm_min,
          local.tm_sec,
          static_cast<int32_t>(milliseconds)};
}

int64_t Date::DayNumber() const {
  std::chrono::year_month_day date{std::chrono::year(Year), std::chrono::month(static_cast<unsigned>(Month)),
                                   std::chrono::day(static_cast<unsigned>(Day))};
  return std::chrono::sys_days(date).time_since_epoch().count();
}

int64_t Date::ToSeconds() const { return DayNumber() * 86400 + Hour * 3600 + Minute * 60 + Second; }

std::string Date::Text(std::string_view pattern) const {
  std::string text;
  auto put = [&](int32_t value, size_t width) {
    std::string digits = std::to_string(value);
    if (digits.size() < width) text.append(width - digits.size(), '0');
    text += digits;
  };
  for (size_t i = 0; i < pattern.size();) {
    char letter = pattern[i];
    size_t run = 1;
    while (i + run < pattern.size() && pattern[i + run] == letter) ++run;
    switch (letter) {
      case 'y': put(run <= 2 ? Year % 100 : Year, run); break;
      case 'M': put(Month, run); break;
      case 'd': put(Day, run); break;
      case 'H': put(Hour, run); break;
      case 'h': put(Hour % 12 == 0 ? 12 : Hour % 12, run); break;
      case 'm': put(Minute, run); break;
      case 's': put(Second, run); break;
      case 'f': put(run == 1 ? Millisecond / 100 : run == 2 ? Millisecond / 10 : Millisecond, run); break;
      default: text.append(pattern, i, run);
    }
    i += run;
  }
  return text;
}
