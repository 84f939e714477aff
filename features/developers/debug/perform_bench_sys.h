// Loads whose cost a profiler shows: arrays, lists, calls, links. The game never runs them; the command "bt" says
// how large they are.
#pragma once

#include <cstdint>

#include "core/singleton/singleton.h"

class PerformBenchSys : public Singleton<PerformBenchSys> {
 public:
  void OnUpdate() const;
  int32_t m_testCount = 1000;  // of each load
};
