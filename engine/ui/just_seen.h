// Whether the player has only just come to see something. The frame that shows it may itself take long: the time
// counts from the one after it.
#pragma once

#include "engine/frame/clock.h"

class JustSeen {
 public:
  static constexpr double kMoment = 0.35;

  explicit JustSeen(double seconds = kMoment) : m_seconds(seconds) {}
  void Restart() {
    m_since = Clock::UnscaledTime();
    m_isDrawn = false;
  }
  void Update() {  // once a frame
    if (m_isDrawn || Clock::UnscaledTime() <= m_since) return;
    m_since = Clock::UnscaledTime();
    m_isDrawn = true;
  }
  // It lasts so long from its beginning on, not from now.
  void Lengthen(double seconds) { m_seconds = seconds; }
  explicit operator bool() const { return !m_isDrawn || Clock::UnscaledTime() - m_since < m_seconds; }

 private:
  double m_seconds;
  double m_since = -1000;
  bool m_isDrawn = true;
};
