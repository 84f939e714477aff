// A wait without limit, for ShowWaitUI and its kin: for players who have to see the end of a battle, or other
// players. Waits with other numbers are for answers, and end by themselves after a while.
#pragma once

#include <cstdint>

constexpr uint32_t kPatientWait = 1000007;
