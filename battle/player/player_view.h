// What windows and records read of a player, and none of its managers tells. Nothing here changes the battle.
#pragma once

#include "battle/num/fp.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

// The perk that waives all payments for a while.
struct InfiniteSun {
  bool isOn = false;
  FP left;  // seconds; -1 when it has run out
};
InfiniteSun GetGPSkillInfiniteSunCDTime(const BattlePlayer& player);

// The hit points of all actors that fight for the player and can be hit.
struct SideHp {
  int64_t hp = 0;
  int64_t maxHp = 0;
};
SideHp GetPvpHPData(const BattlePlayer& player);

// The damage of the player's plants, pets, hero and spells in this chapter.
int64_t GetCurAllDamage(const BattlePlayer& player);
int64_t GetMonsterTypeDamage(const BattlePlayer& player, int32_t type);

// The first plant of the player's plan; 0 when there is none.
int32_t GetFirstBasePlantId(const BattlePlayer& player);
int32_t GetReRandSkillCnt(const BattlePlayer& player, int32_t key);  // how often offers were drawn anew
// The mission of that star. Null when it is of another type, or when there is none.
const StarMissionData* GetStarMission(const BattlePlayer& player, int32_t type, size_t index);

}  // namespace BattleCore
