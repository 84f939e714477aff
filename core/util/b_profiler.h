// Counts how many nested samples are open, for the engine's profiler. A level below 0 counts all of them, any
// other level only the outermost ones.
#pragma once

#include <cstdint>

class BProfiler {
 public:
  static void SetProfileLevel(int32_t level) { m_profileLevel = level; }
  static void BeginSample() {
    ++m_currLevel;
    if (m_profileLevel < 0 || m_profileLevel >= m_currLevel) ++m_sampleLevel;
  }
  static void EndSample() {
    if (m_sampleLevel >= m_currLevel) --m_sampleLevel;
    --m_currLevel;
  }
  static int32_t OpenSamples() { return m_sampleLevel; }

 private:
  static inline int32_t m_profileLevel = -1;
  static inline int32_t m_currLevel = 0;
  static inline int32_t m_sampleLevel = 0;
};

// The name that the game's code uses for it.
using QexProfiler = BProfiler;
