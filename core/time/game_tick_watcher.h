// Measures how long something takes, by the device's clock, in whole milliseconds.
#pragma once

#include <chrono>

class GameTickWatcher {
 public:
  void Refresh() { m_start = Clock::now(); }
  float ElapseTime() const {
    auto elapsed = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - m_start);
    return static_cast<float>(elapsed.count()) / 1000;
  }

 private:
  using Clock = std::chrono::system_clock;
  Clock::time_point m_start = Clock::now();
};

// The name that the framework's code uses for it.
using BTickWatcher = GameTickWatcher;
