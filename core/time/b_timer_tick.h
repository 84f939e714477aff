// A regular tick that its owner drives in every frame, for framework code that lies below the timers.
#pragma once

#include "base/delegate.h"

class BTimerTick {
 public:
  BTimerTick(float interval, Delegate<void()> handle) : m_handle(std::move(handle)), m_interval(interval) {}

  // `immediate`: the first tick doesn't wait for an interval. `resetInterval`: ticks that were missed during a
  // stall are dropped; else they follow, one in each frame.
  void Init(float interval, bool immediate, bool resetInterval, Delegate<void()> handle);
  void OnUpdate();

 private:
  Delegate<void()> m_handle;
  double m_lastTime = 0;
  float m_interval;
  bool m_resetInterval = true;
};
