/*
 * Tells the seconds since its first reading, or a frozen value that tests move by hand.
 */
#include "base/machine_clock.h"

#include <ctime>
#include <optional>

static std::optional<double> stoodStillAt;

static double SecondsGone() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  static const timespec start = now;
  return static_cast<double>(now.tv_sec - start.tv_sec) + static_cast<double>(now.tv_nsec - start.tv_nsec) / 1e9;
}

double machine_clock::Seconds() { return stoodStillAt ? *stoodStillAt : SecondsGone(); }

void machine_clock::StandStill() { stoodStillAt = Seconds(); }
// Freezes a running clock too, at its present time plus `seconds`.
void machine_clock::Pass(double seconds) { stoodStillAt = Seconds() + seconds; }
void machine_clock::GoOn() { stoodStillAt.reset(); }
