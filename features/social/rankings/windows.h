// The parts of this room beside the general rankings.
#pragma once

#include <cstdint>

void AddRaces();  // the races of new servers
void AddSpendingRanking();
void AddFriendRanking();

void ShowFriendRanking(int32_t rankId);  // the host app draws it
