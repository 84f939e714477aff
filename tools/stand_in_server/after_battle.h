// What a won chapter brings beside its rewards. It is always about the player whose request is being answered.
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerRunData;
}

namespace stand_in {

// The next level with its reward, and plants of the board that he keeps.
void RewardWin(GameServer& server, const net::CSBattlePlayerRunData& end);

}  // namespace stand_in
