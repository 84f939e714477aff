// Battles of the stand-in game server. Until the tables have levels for each chapter, every chapter is the same
// garden, and whoever ends it has ended the chapter.
#pragma once

namespace stand_in {
class GameServer;
}

void AddBattles(stand_in::GameServer& server);
