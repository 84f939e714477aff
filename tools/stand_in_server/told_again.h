// After a broken line, what may have been lost with it is told again to a player whose role is still in play.
#pragma once

#include <cstdint>

namespace stand_in {

struct Packet;

// His data are: a copy changes nothing. What the game shows or begins each time it comes isn't; nobody should
// believe that he was given something twice.
bool IsToldAgain(const Packet& packet);

}  // namespace stand_in
