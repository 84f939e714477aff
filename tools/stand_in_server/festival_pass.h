// The festival's pass, for what brings it on. It is about the player whose request is being answered.
#pragma once

#include <cstdint>

namespace stand_in {

class GameServer;
void RaiseFestivalPass(GameServer& server, int32_t experience);

}  // namespace stand_in
