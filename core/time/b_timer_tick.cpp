#include "core/time/b_timer_tick.h"

#include "engine/frame/clock.h"

void BTimerTick::Init(float interval, bool immediate, bool resetInterval, Delegate<void()> handle) {
  m_interval = interval;
  m_resetInterval = resetInterval;
  m_handle = std::move(handle);
  if (!immediate) m_lastTime = Clock::Time();
}

void BTimerTick::OnUpdate() {
  const double now = Clock::Time();
  if (m_lastTime + m_interval >= now) return;
  m_lastTime = m_resetInterval || m_lastTime == 0 ? now : m_lastTime + m_interval;
  m_handle();
}
