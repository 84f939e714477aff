// A player who doesn't wait: he taps a button, and turns to something else before the answer comes.
#pragma once

#include <cstdint>

class StandInWorld;

// Buttons of windows that have samples, each for a new player. False when a prize that comes to who waits is never
// shown to who doesn't, when he pays more, when he can't get home or into a battle that begins, or at an
// exception. The same seed tries the same.
bool TryLateAnswers(StandInWorld& world, int32_t seed, int32_t buttons);
