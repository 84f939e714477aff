// The server's clock. It goes on by the engine's time since the server last told it, so the clock of the device
// never counts.
#pragma once

#include <cstdint>

struct TimeUtil {
  // `secsWest`: the server's zone, added to its UTC seconds.
  static void SetServerTime(uint64_t curSvrTime, int32_t secsWest);
  static int32_t GetServerSeconds();
  static int32_t GetSvrLocalSec();
  static double UTCToSvrLocalSec(double utc);
  // How many days began between the two times. Days begin this long after midnight.
  static uint32_t CalcDiffDay(uint32_t t1, uint32_t t2, uint32_t offsetZeroSecond);

 private:
  static inline int64_t ServerTime = 0;
  static inline int32_t ServerTimeGreenwich = 0;
  static inline float lastUpdateSeverTime = 0;
};
