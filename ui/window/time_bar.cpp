#include "ui/window/time_bar.h"

#include "game/text/time_util.h"

void TimeBar::Show(Handle<Slider> slider, double until, double seconds) {
  TimeBar& bar = slider->GetNode()->GetOrAdd<TimeBar>();
  bar.m_slider = slider;
  bar.m_until = until;
  bar.m_seconds = seconds;
  bar.m_isFull = false;
  bar.Update();
}

void TimeBar::Update() {
  if (m_isFull) return;
  const double left = m_until - TimeUtil::GetServerDetailSeconds();
  m_isFull = left <= 0;
  const double part = m_isFull ? 1 : m_seconds > 0 ? std::max(1 - left / m_seconds, 0.0) : 0;
  m_slider->SetValue(m_slider->Min + static_cast<float>(part) * (m_slider->Max - m_slider->Min));
}
