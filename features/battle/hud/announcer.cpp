#include "features/battle/hud/announcer.h"

#include "engine/frame/clock.h"

void Announcer::Update() {
  if (Clock::Delta() <= 0) return;  // the battle is paused
  m_left -= Clock::Delta();
  while (m_left <= 0 && !m_waiting.empty()) {
    const Show next = std::move(m_waiting.front());
    m_waiting.pop_front();
    m_left = next();
  }
}

void Announcer::Clear() {
  m_waiting.clear();
  m_left = 0;
}
