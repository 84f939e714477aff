// The engine's clock, one reading per frame.
#pragma once

#include <cstdint>

class Clock {
 public:
  static double Time();  // scaled seconds since start
  static float Delta();  // scaled; in a fixed step: the length of the step
  static double UnscaledTime();
  static float UnscaledDelta();
  static int32_t FrameCount();
  static double SinceStart();  // real seconds, read anew at each call
  static float Scale();
  static void SetScale(float scale);  // 0 stops scaled time; below 0 counts as 0
};
