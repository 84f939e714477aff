// A newcomer plays through the levels, to show where battles get too hard, or where nothing is left to do.
#pragma once

#include <cstdint>

class Walker;

// Plays up to `lastLevel`. The player makes his moves every `pace` seconds, and between battles he raises what he
// can pay for. Prints what each chapter took. False when he gets stuck.
bool Climb(Walker& player, float pace, uint32_t lastLevel);
