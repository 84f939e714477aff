// How much damage somebody has done in this chapter, by kind of monster.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

// Adds damage to the entry of this MonsterType, or makes the entry.
void SetDamageData(List<MonsterDamageData>& damages, int64_t damage, int32_t type);
void AddDamages(List<MonsterDamageData>& damages, const List<MonsterDamageData>& more);
// The entry of this MonsterType; null when there is none.
const MonsterDamageData* GetMonsterDamageData(const List<MonsterDamageData>& damages, int32_t type);
int64_t GetMonsterTypeDamage(const List<MonsterDamageData>& damages, int32_t type);
// The damage to all kinds of monsters but bosses; world bosses count.
int64_t GetExceptBossDamage(const List<MonsterDamageData>& damages);
int64_t GetAllDamage(const List<MonsterDamageData>& damages);

}  // namespace BattleCore
