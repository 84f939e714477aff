// The machine's clock, which goes on while the machine sleeps: for times that are agreed with others, such as the
// server's. The game's own time is that of its frames.
#pragma once

namespace machine_clock {
// The time since the first call.
double Seconds();

// For tests, which take longer on a busy machine: all of them begin with a clock that only Pass moves.
void StandStill();
void Pass(double seconds);
void GoOn();
}  // namespace machine_clock
