// What a won chapter brings beside its rewards, and how players grow. All functions are about the player whose
// request is being answered.
#pragma once

#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerRunData;
}

namespace stand_in {

struct KeptPlant {
  uint8_t Type;
  int32_t Item;
  uint32_t MergeLv;
};
struct KeptPlants {
  std::vector<KeptPlant> All;  // for his next chapter
};
// Keeps the strongest plants of his board for that.
void KeepPlants(GameServer& server, const net::CSBattlePlayerRunData& end);
// The experience that a level needs; 0: there is no next one.
uint32_t ExperienceOf(uint32_t level);
// Raises the player by each level that his experience is enough for, with its reward. The rest stays.
void GrowUp(GameServer& server);

}  // namespace stand_in
