// The time at the start of the running phase of the frame. Game code reads it, so that all of one phase agrees.
#pragma once

#include <cstdint>

struct GameTime {
  static inline double time = 0;  // scaled seconds since start; a float would count too coarsely after a day
  static inline float deltaTime = 0;
  static inline int32_t frameCount = 0;
  static inline double unscaledTime = 0;
  static inline float unscaledDeltaTime = 0;

  // The application calls it before each phase.
  static void StartFrame();
  // Read from the clock at each call, not once a phase.
  static double realtimeSinceStartup();
};
