// Other players of the stand-in game server: each account has some as friends and can win others.
#pragma once

namespace stand_in {
class GameServer;
void AddFriends(GameServer& server);
}  // namespace stand_in
