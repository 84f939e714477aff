#include "features/battle/hud/wave_clock_view.h"

void WaveClockView::Open(Handle<BattleTimeWaveWidget> timeWave, Handle<BattleLimitTimeClock> limitClock,
                         bool isHurried) {
  m_timeWave = timeWave;
  m_limitClock = limitClock;
  m_isHurried = isHurried;
  Refresh();
}

void WaveClockView::ShowWave(bool isOn) {
  m_showsWave = isOn;
  Refresh();
}

void WaveClockView::Refresh() {
  const bool isLimited = m_clock.Now() == WaveClock::Kind::Limit;
  m_limitClock->Show(isLimited);
  m_timeWave->Show(m_showsWave && (m_isHurried || !isLimited));
  m_timeWave->SetActiveGoTime(!isLimited);
}

void WaveClockView::Update() {
  constexpr int32_t kLast = 5;
  const bool isNew = m_clock.Update(), isLimited = m_clock.Now() == WaveClock::Kind::Limit;
  if (isLimited) m_limitClock->SetClockSlider(m_clock.LeftOfLimit());
  if (!isNew) return;
  if (m_clock.HasSwitched()) Refresh();
  m_limitClock->SetTimeAnimState(m_isHurried && isLimited && m_clock.Seconds() < kLast);
  isLimited ? m_limitClock->SetClockTimeText(m_clock.Text(":")) : m_timeWave->SetTimeText(m_clock.Text(" : "));
}
