// Duels, for the pages of battles and rankings. It is always about the player whose request is being answered.
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerBaseData;
struct CSLevelNotifyEnterStage;
}  // namespace net

namespace stand_in {

struct OtherPlayer;
// With what they won from the player this season, and lost to him.
int32_t DuelScoreOf(GameServer& server, const OtherPlayer& player);
// Seasons follow each other without a pause. Their first day (GameServer::DayOf).
uint32_t DuelSeasonOf(uint32_t day);
uint32_t DuelSeasonAfter(uint32_t day);

// Before a duel begins. Refuses those whom the player wasn't offered.
void ChooseOpponent(GameServer& server, uint64_t role);
// Whom he fights, with all that he has raised.
GameServer::Role OpponentOf(GameServer& server);
// Who fights whom, each with his line-up.
void FillDuel(GameServer& server, net::CSLevelNotifyEnterStage& stage);
// The pets of his line-up, which fight beside him wherever plants stand on a board.
void BringBoardPets(GameServer& server, net::CSBattlePlayerBaseData& fighter);

}  // namespace stand_in
