// A player whose server answers everything but one kind of request, or that one very late, or whose line breaks
// after its answer, so that what should follow by itself is lost.
#pragma once

#include <cstdint>
#include <string>

class StandInWorld;
namespace stand_in {
class GameServer;
}

// Tries each kind of request that is sent at a login, in battles and in small games. False when the player can't
// tap or leave any more, when he doesn't get what he has asked for, or pays in vain. Begins and ends at the login.
// `only`: the number of the only request to try; 0: all.
bool MissAnswers(StandInWorld& world, int32_t only = 0);
// The same for the windows of the main screen, in an order by the seed.
bool MissAnswersInWindows(StandInWorld& world, int32_t seed, int32_t only = 0);

// Such as "ActLoginReq 2001".
std::string RequestName(uint16_t command);
// The messages that went with the line (LineTroubles::BreakAfter), by name.
std::string LostWith(const stand_in::GameServer& server);
