#include <gtest/gtest.h>

#include "battle/shot/damage_info.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"

namespace {

using BattleCore::DamageInfo;

TEST(DamageTips, SayHowMuch) {
  TestTables tables;
  tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n20360036\t1\t{0}K\n20360037\t1\t{0}M\n");
  const struct {
    int64_t damage, shield;
    const char* text;
  } kCases[] = {{999, 0, "999"},       {0, 40, "40"},          {1540, 0, "1.5K"},    {-1500, 0, "1.5K"},
                {999'600, 0, "1000K"}, {1'250'000, 0, "1.2M"}, {123'456, 0, "123K"}, {230'400'000, 0, "230M"}};
  for (const auto& [amount, shield, text] : kCases) {
    DamageInfo damage;
    damage.damage = amount;
    damage.m_hitShield = shield;
    EXPECT_EQ(DamageTipsMgr::GetDamageTipsResult(damage), text);
  }
}

// If several styles fit a hit, the more special one counts.
TEST(DamageTips, HaveAStyleForEachKindOfHit) {
  const struct {
    const char* name;
    DamageInfo damage;
    int32_t style;
  } kCases[] = {
      {"plain", {.damage = 5}, 1},
      {"healing", {.damage = -5, .isCrit = true}, 2},
      {"mana", {.addMP = 1}, 3},
      {"a miss", {.damage = 5, .isMiss = true, .isBlockDamage = true}, 5},
      {"head shot", {.damage = 5, .isCrit = true, .isHeadShot = true}, 6},
      {"fire", {.damage = 5, .magicType = 4}, 10},
      {"critical", {.damage = 5, .isCrit = true, .magicType = 4}, 13},
      {"immune", {.isImmunity = true}, 14},
      {"weak to it", {.damage = 5, .magicType = 4, .m_totalDamageRatio = 1}, 15},
      {"resists", {.damage = 5, .magicType = 4, .m_totalDamageRatio = -1}, 16},
      {"blocked", {.damage = 5, .isBlockDamage = true}, 17},
  };
  for (const auto& [name, damage, style] : kCases) EXPECT_EQ(DamageTipsMgr::GetAttrID(damage), style) << name;
}

}  // namespace
