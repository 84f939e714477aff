// Duels, for the pages of battles and rankings. They are those of the player whose request is being answered.
#pragma once

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerBaseData;
struct CSLevelNotifyEnterStage;
}  // namespace net

namespace stand_in {

struct OtherPlayer;
// The score of another player, with what he won from this one in the season, and lost to him.
int32_t DuelScoreOf(GameServer& server, const OtherPlayer& player);
// Everybody has a score from the beginning, but a place only after his first duel of the season.
bool IsRankedInDuels(GameServer& server);
// The first day (GameServer::DayOf) of the season in which `day` lies. There is no pause between seasons.
uint32_t DuelSeasonOf(uint32_t day);
uint32_t DuelSeasonAfter(uint32_t day);

// To be called before a duel begins. Refuses opponents who weren't offered to the player.
void ChooseOpponent(GameServer& server, uint64_t role);
// The chosen opponent, with all that he has raised.
GameServer::Role OpponentOf(GameServer& server);
// Tells the battle who fights whom, each with his line-up.
void FillDuel(GameServer& server, net::CSLevelNotifyEnterStage& stage);
// The pets of his line-up, which fight beside him wherever plants stand on a board.
void BringBoardPets(GameServer& server, net::CSBattlePlayerBaseData& fighter);

}  // namespace stand_in
