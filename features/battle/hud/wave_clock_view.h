// The clock of a stage as the modes show it: the wave with a time, or a clock that runs out.
#pragma once

#include "features/battle/hud/hud_widgets.h"
#include "features/battle/hud/wave_clock.h"

class WaveClockView {
 public:
  // `isHurried`: while time runs out the wave stays beside the clock, and the last seconds beat. Else the clock
  // takes its place.
  void Open(Handle<BattleTimeWaveWidget> timeWave, Handle<BattleLimitTimeClock> limitClock,
            bool isHurried = false);
  // Whether waves are shown at all: in some modes only once the monsters come.
  void ShowWave(bool isOn);
  // Once a frame.
  void Update();

 private:
  void Refresh();

  WaveClock m_clock;
  Handle<BattleTimeWaveWidget> m_timeWave;
  Handle<BattleLimitTimeClock> m_limitClock;
  bool m_showsWave = true, m_isHurried = false;
};
