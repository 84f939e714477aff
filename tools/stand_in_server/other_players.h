// How players are seen by others, and the other players: friends, rivals in rankings, opponents.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerBaseData;
struct CSPublicRoleData;
struct CSRoleBaseShowData;
struct CSShowPlantData;
}  // namespace net

namespace stand_in {

constexpr uint16_t kThisServer = 1;  // rankings of all servers name others, too
struct OtherPlayer {
  uint64_t Role;
  const char* Name;
  uint8_t Sex;
  uint32_t Level;
  uint32_t Fight;
  uint16_t Head = 1;
  uint32_t HeadFrame = 0;
  uint32_t Title = 0;
  uint16_t World = kThisServer;
};

enum class Bond { Stranger, Applies, Friend, Blocked };
struct Acquaintance {
  uint64_t Role;
  uint32_t HoursAway;  // 0: the player is there
  Bond Is;
};
// What the page of friends tells others: `server.Of<Friendships>().Has(role)`.
struct Friendships {
  std::function<std::vector<Acquaintance>()> All;  // whom the player who asks knows, friends or not
  bool Has(uint64_t role, Bond bond = Bond::Friend) const;
  std::vector<uint64_t> Friends() const;
};

// How often others have liked to fight beside a player, and he beside each of them: `player.Of<Likes>()`.
struct Likes {
  int32_t Received = 0;
  std::map<uint64_t, int32_t> Given;  // by role
};

constexpr uint32_t kMoss = 15002;  // a friend who always has time
// The first role of a league's members; the others follow it. No account has such a role.
constexpr uint64_t kFirstMember = 9'000'001;
std::span<const OtherPlayer> OtherPlayers();        // the strongest last, without the members of leagues
const OtherPlayer* FindOtherPlayer(uint64_t role);  // null: nobody
const OtherPlayer* OtherPlayerNamed(const std::string& name);  // anybody whom one can meet, in letters of any case
// Fills in the player as he is seen in lists. What he wears goes with his head.
void ShowPlayer(net::CSRoleBaseShowData& shown, const OtherPlayer& player);
void ShowSelf(net::CSRoleBaseShowData& shown, GameServer& server);  // the player who asks
uint32_t ClothesOf(const OtherPlayer& player);
uint32_t WeaponOf(const OtherPlayer& player);
void ShowPlants(net::CSShowPlantData& shown, const OtherPlayer& player);  // the plants that fight for him
void ShowPlants(net::CSShowPlantData& shown, const GameServer::Role& player);
void SetHero(net::CSBattlePlayerBaseData& fighter, const OtherPlayer& player);  // what he has in battles
// Fills in what only his card tells: how far he has come, his pets and beasts.
void ShowProgress(net::CSPublicRoleData& shown, const OtherPlayer& player);
struct ChapterReached {
  int32_t Chapter, Stage;  // the furthest one, and how many of its stages he has passed
};
ChapterReached ChapterOf(const OtherPlayer& player);
int32_t FarmLevelOf(const OtherPlayer& player);  // 0: his farm is locked
int32_t FarmProsperityOf(const OtherPlayer& player);
int32_t LikesOf(const OtherPlayer& player, GameServer& server);  // also those of the player who asks

}  // namespace stand_in
