#include "battle/record/run_data.h"

namespace BattleCore {

constexpr int32_t kBoss = 3;

const MonsterDamageData* GetMonsterDamageData(const List<MonsterDamageData>& damages, int32_t type) {
  for (const MonsterDamageData& damage : damages) {
    if (damage.Type == type) return &damage;
  }
  return nullptr;
}

void SetDamageData(List<MonsterDamageData>& damages, int64_t damage, int32_t type) {
  auto* entry = const_cast<MonsterDamageData*>(GetMonsterDamageData(damages, type));
  if (!entry) {
    entry = &damages.emplace_back();
    entry->Type = type;
  }
  entry->Damage += damage;
}

void AddDamages(List<MonsterDamageData>& damages, const List<MonsterDamageData>& more) {
  for (const MonsterDamageData& each : more) SetDamageData(damages, each.Damage, each.Type);
}

int64_t GetMonsterTypeDamage(const List<MonsterDamageData>& damages, int32_t type) {
  const MonsterDamageData* damage = GetMonsterDamageData(damages, type);
  return damage ? damage->Damage : 0;
}

int64_t GetExceptBossDamage(const List<MonsterDamageData>& damages) {
  return GetAllDamage(damages) - GetMonsterTypeDamage(damages, kBoss);
}

int64_t GetAllDamage(const List<MonsterDamageData>& damages) {
  int64_t sum = 0;
  for (const MonsterDamageData& damage : damages) sum += damage.Damage;
  return sum;
}

}  // namespace BattleCore
