// What a tap on a land does, wherever the player taps it: on the land itself, on what grows there, in a list.
#pragma once

#include <cstdint>

// `owner` 0: the player's own farm. On other farms he helps a friend, or steals from a stranger.
void TapLand(int32_t landId, uint64_t owner);

// True, after telling the player why, when nothing can be done on lands: he is under arrest, or some work isn't
// done yet.
bool IsKeptFromLands();
