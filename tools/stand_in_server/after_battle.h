// What a won chapter brings beside its rewards. It is always about the player whose request is being answered.
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerRunData;
}

namespace stand_in {

// The next level with its reward. `keepsPlants`: also plants of the board, for his next chapter.
void RewardWin(GameServer& server, const net::CSBattlePlayerRunData& end, bool keepsPlants);

}  // namespace stand_in
