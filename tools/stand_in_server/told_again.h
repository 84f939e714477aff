// After a broken line, what may have been lost with it is told again to a player whose role is still in play.
#pragma once

#include <cstdint>

namespace stand_in {

struct Packet;

// His data are: a copy changes nothing. What the game shows or begins each time it comes isn't; nobody should
// believe that he was given something twice.
bool IsToldAgain(const Packet& packet);

// Whether the game shows what is in this message and wasn't in the last one. Of these only the newest may be told:
// after an older one all that has come since would be news once more.
bool ReplacesOlder(const Packet& packet);

}  // namespace stand_in
