// A moment that comes after so many seconds, as long as the owner of the alarm updates it.
#pragma once

struct Alarm {
  float Left = 0;  // 0: never
  bool IsDue(float passed) {
    if (Left <= 0) return false;
    Left -= passed;
    return Left <= 0;
  }
};
