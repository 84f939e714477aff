// Mails of the stand-in game server: each account finds the same ones, reads them and takes what is in them.
#pragma once

namespace stand_in {
class GameServer;
void AddMailbox(GameServer& server);
}  // namespace stand_in
