/*
 * Plays queued announcements in order. Update counts battle time down, hides what has run out and
 * shows the next; one that returns 0 is hidden at once within the same call.
 */
#include "features/battle/hud/announcer.h"

#include <utility>

#include "engine/frame/clock.h"

void Announcer::HideShown() {
  if (const Hide hide = std::exchange(m_hide, nullptr)) hide();
}

void Announcer::Update() {
  if (Clock::Delta() <= 0) return;  // the battle is paused
  m_left -= Clock::Delta();
  while (m_left <= 0) {
    HideShown();
    if (m_waiting.empty()) return;
    const Announcement next = std::move(m_waiting.front());
    m_waiting.pop_front();
    m_hide = next.hide;
    m_left = next.show();
  }
}

void Announcer::Clear() {
  HideShown();
  m_waiting.clear();
  m_left = 0;
}
