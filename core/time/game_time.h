// The time of the running frame phase. Game code reads this snapshot, so that everything in one phase agrees.
#pragma once

#include <cstdint>

struct GameTime {
  static inline float time = 0;  // scaled seconds since start
  static inline float deltaTime = 0;
  static inline int32_t frameCount = 0;
  static inline float unscaledTime = 0;
  static inline float unscaledDeltaTime = 0;

  // Called by the application before each phase.
  static void StartFrame();
  // Read live, not from the snapshot.
  static float realtimeSinceStartup();
};
