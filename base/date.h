// Dates as plain day arithmetic on seconds since 1970, without a time zone. Only Date::LocalNow asks the device
// for its zone.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct Date {
  int32_t Year = 1970;
  int32_t Month = 1;
  int32_t Day = 1;
  int32_t Hour = 0;
  int32_t Minute = 0;
  int32_t Second = 0;
  int32_t Millisecond = 0;

  static Date FromSeconds(int64_t seconds);
  static Date LocalNow();

  int64_t ToSeconds() const;
  int64_t DayNumber() const;  // days since 1970-01-01
  // Patterns: yyyy yy MM dd HH hh mm ss fff. hh is the 12-hour clock; there is no pattern for AM and PM.
  std::string Text(std::string_view pattern) const;

  friend bool operator==(const Date&, const Date&) = default;
};
