// What windows and records read of a player beside what his managers tell. Nothing here changes the battle.
#pragma once

#include "battle/num/fp.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

// A perk waives all payments for a while.
struct InfiniteSun {
  bool isOn = false;
  FP left;  // seconds; -1 when it has run out
};
InfiniteSun GetGPSkillInfiniteSunCDTime(const BattlePlayer& player);

// Of all who fight for him and can be hit.
struct SideHp {
  int64_t hp = 0;
  int64_t maxHp = 0;
};
SideHp GetPvpHPData(const BattlePlayer& player);

// Damage in this chapter: of plants, pets, hero and spells.
int64_t GetCurAllDamage(const BattlePlayer& player);
int64_t GetMonsterTypeDamage(const BattlePlayer& player, int32_t type);
const PetRunData* GetPetRunData(const BattlePlayer& player, uint32_t petId);  // null: none so far

// Of the plant that leads his plan; 0 without one.
int32_t GetFirstBasePlantId(const BattlePlayer& player);
int32_t GetReRandSkillCnt(const BattlePlayer& player, int32_t key);  // how often offers were drawn anew
// Null when that star has another mission, or none.
const StarMissionData* GetStarMission(const BattlePlayer& player, int32_t type, size_t index);

}  // namespace BattleCore
