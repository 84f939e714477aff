// Privileges that players have paid for, for pages that give more to those who have them.
#pragma once

#include <cstdint>

namespace stand_in {

class GameServer;

// The numbers of the privileges.
constexpr uint32_t kLongerTours = 2, kMoreStamina = 4, kFasterBattles = 5, kQuickTours = 6;

struct TowerPass {
  int32_t MorePlants = 0;  // that fight in the towers beside his line-up
};

// How much that privilege of the asking player is worth; 0: he hasn't got it.
uint32_t PrivilegeOf(const GameServer& server, uint32_t privilege);

}  // namespace stand_in
