// A player who doesn't wait: he taps a button, and does something else before the answer comes; or the event ends.
#pragma once

#include <cstdint>

class StandInWorld;

// Taps `buttons` buttons in windows that have samples, each for a new player. False at an exception; when a prize
// is never shown that a patient player sees; when he pays more; or when he can't get home, or into a battle that
// begins. The same seed tries the same buttons.
bool TryLateAnswers(StandInWorld& world, int32_t seed, int32_t buttons);
