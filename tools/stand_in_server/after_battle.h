// What a won chapter brings beside its rewards, and how players grow. All functions are about the player whose
// request is being answered.
#pragma once

#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattlePlayerBaseData;
struct CSBattlePlayerRunData;
}  // namespace net

namespace stand_in {

struct KeptPlant {
  uint8_t Type;
  int32_t Item;
  uint32_t MergeLv;
  bool NeedsCard = false;   // a victory's second plant, until he has bought the great month card
  bool IsFighting = false;  // in the chapter that he has begun last
};
struct KeptPlants {
  std::vector<KeptPlant> All;  // each waits until he brings its kind into a chapter; the newest first
};
// Keeps the strongest plants of his board.
void KeepPlants(GameServer& server, const net::CSBattlePlayerRunData& end);
// Puts kept plants into a chapter's beginning. Whoever is filled in already says which kinds he brings.
void BringKeptPlants(GameServer& server, net::CSBattlePlayerBaseData& fighter);
// They have fought: those that he brought are gone.
void UseUpKeptPlants(GameServer& server);
// The experience that a level needs; 0: there is no next one.
uint32_t ExperienceOf(uint32_t level);
// Raises the player by each level that his experience is enough for, with its reward. The rest stays.
void GrowUp(GameServer& server);

}  // namespace stand_in
