// What players have learnt of the game, for pages that let them fight. It is always about the player whose request
// is being answered.
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

std::set<uint32_t>& GuidesOf(GameServer& server);  // the groups of guides that the player has passed
// Whether a guide waits for the player in that level: its waves come after it.
bool IsGuided(GameServer& server, uint32_t levelId);

}  // namespace stand_in
