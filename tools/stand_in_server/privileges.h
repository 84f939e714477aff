// Privileges that players have paid for, for pages that give more to those who have them.
#pragma once

#include <cstdint>
#include <map>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

// The numbers of the privileges.
constexpr uint32_t kLongerTours = 2, kMoreStamina = 4, kFasterBattles = 5, kQuickTours = 6;

struct TowerPass {
  int32_t MorePlants = 0;  // that fight in the towers beside his line-up
};

// A player's own: player.Of<Privileges>().
struct Privileges {
  std::map<uint32_t, uint32_t> All;  // how much each is worth
};
// How much that privilege of the asking player is worth; 0: he hasn't got it.
inline uint32_t PrivilegeOf(const GameServer& server, uint32_t privilege) {
  const auto& all = server.AskingPlayer().Of<Privileges>().All;
  const auto found = all.find(privilege);
  return found == all.end() ? 0 : found->second;
}

}  // namespace stand_in
