#include "battle/record/run_data.h"

#include <gtest/gtest.h>

namespace BattleCore {

TEST(RunData, DamageIsAddedUpByKindOfMonster) {
  List<MonsterDamageData> damages;
  SetDamageData(damages, 10, 1);
  SetDamageData(damages, 5, 3);
  SetDamageData(damages, 20, 1);
  SetDamageData(damages, 7, 4);
  EXPECT_EQ(damages.Count(), 3);
  EXPECT_EQ(GetMonsterTypeDamage(damages, 1), 30);
  EXPECT_EQ(GetMonsterTypeDamage(damages, 2), 0);
  EXPECT_EQ(GetExceptBossDamage(damages), 37);
  EXPECT_EQ(GetAllDamage(damages), 42);
}

}  // namespace BattleCore
