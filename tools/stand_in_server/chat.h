// The chat of the stand-in game server: some messages wait, whatever is said comes back, and partners answer.
#pragma once

namespace stand_in {
class GameServer;
void AddChat(GameServer& server);
}  // namespace stand_in
