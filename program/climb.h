// A newcomer's way through the levels, to see where it gets too hard, or where nothing is left to do.
#pragma once

#include <cstdint>

class Walker;

// Up to that level. He makes his moves every `pace` seconds, and raises between two battles what he can pay for.
// Tells of each chapter what it took. False when he gets stuck.
bool Climb(Walker& player, float pace, uint32_t lastLevel);
