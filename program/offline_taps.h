// A player who taps buttons while the line is away, and again once it is back.
#pragma once

#include <cstdint>

class StandInWorld;

// Visits so many windows, by the seed. Each button that asks the server something has to tell the player that
// there is no connection, and to ask once there is one. False when one doesn't, or at an exception.
bool TapOffline(StandInWorld& world, int32_t seed, size_t windows);
