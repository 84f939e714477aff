// A monster hits a hero who has one of the behaviours that protect.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;

// Gives the hero one behaviour per row and lets the monster hit him three times for 10. Each row
// has a world of its own, so draws, stacks and lost hit points don't carry over.
TEST(BuffDefence, AgainstHits) {
  struct Case {
    const char* name;
    Type func;
    std::vector<int32_t> params;
    int32_t hp[3];  // of the hero, who has 100, after each hit of 10
    int32_t monsterHp;
    uint64_t draws;  // each hit draws one by itself
  };
  const int32_t sure = 20000;
  // What comes back is a share of the hero's attack: 5000 ten-thousandths of 20 are 10, so one
  // returned hit leaves the monster 90 and three leave it 70. The shield holds 20 + 5 = 25, which
  // covers two hits and half of the third, hence 95. In the row for some skills, three draws mean
  // that no chance is drawn for a skill that doesn't match.
  const Case cases[] = {
      {"none", Type::FuncNone, {}, {90, 80, 70}, 100, 3},
      {"two hits swallowed", Type::FuncIgnoreDamage, {2}, {100, 100, 90}, 100, 3},
      {"all swallowed", Type::FuncIgnoreDamage, {0}, {100, 100, 100}, 100, 3},
      // The hit that is sent back draws three numbers: for hitting, for a critical hit, and for a second kill.
      {"one sent back", Type::FuncIgnoreDamage, {1, 1, 5000}, {100, 90, 80}, 90, 6},
      {"swallowed by chance", Type::FuncBeHitIgnoreDamage, {sure}, {100, 100, 100}, 100, 6},
      {"or not", Type::FuncBeHitIgnoreDamage, {0}, {90, 80, 70}, 100, 6},
      {"sent back", Type::FuncBeHitReboundDmg, {sure, 5000, -1}, {90, 80, 70}, 70, 6},
      {"only for some skills", Type::FuncBeHitReboundDmg, {sure, 5000, 2}, {90, 80, 70}, 100, 3},
      {"shield", Type::FuncAddShield, {3, 10000, 5}, {100, 100, 95}, 100, 3},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero({.Atk = 20, .Hp = 100});
    ActorEntity& monster = world.Monster({.Hp = 100});
    world.Buff(hero, {.func = each.func, .params = each.params});
    // Throws away the count of numbers drawn during the setup, so that the check below covers the
    // three hits alone.
    world.Draws();
    for (int32_t expected : each.hp) {
      world.Hit(monster, hero, {.damage = 10});
      EXPECT_EQ(hero.Data->Hp(), expected);
    }
    EXPECT_EQ(monster.Data->Hp(), each.monsterHp);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

TEST(BuffDefence, IsUsedUpByAnAttackerWhoHasGone) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Hp = 100});
  ActorEntity& monster = world.Monster({.Hp = 100});
  // Nine seconds are far more than the one frame that runs below, so the end of the buff must come
  // from the hit and not from its time.
  const int32_t id = world.Buff(hero, {.func = Type::FuncIgnoreDamage, .params = {1, 1, 5000}, .seconds = 9});
  // The attacker is gone before his hit lands. The hit must still be swallowed and use up the
  // single charge, though nobody is left to send it back to.
  monster.Destroy();
  world.Hit(monster, hero, {.damage = 10});
  world.Frames(1);
  EXPECT_EQ(hero.Data->Hp(), 100);
  EXPECT_FALSE(hero.BuffMgr->GetBuffItem(id));
  EXPECT_EQ(world.Reported(), "");
}

// Both swallow hits and send them back, so each hit goes to and fro.
TEST(BuffDefence, OfBothSidesComesToAnEnd) {
  for (Type func : {Type::FuncIgnoreDamage, Type::FuncBeHitReboundDmg}) {
    TestWorld world;
    ActorEntity& hero = world.Hero({.Hp = 100});
    ActorEntity& monster = world.Monster({.Atk = 20, .Hp = 100});
    const bool isByChance = func == Type::FuncBeHitReboundDmg;
    for (ActorEntity* actor : {&hero, &monster}) {
      world.Buff(*actor,
                 {.func = func, .params = isByChance ? std::vector{20000, 0, -1} : std::vector{0, 1, 10000}});
    }
    // An endless exchange would show here as a call that doesn't return. The behaviour by chance
    // lets the 10 points through, hence 90, while swallowing keeps the hero at 100.
    world.Hit(monster, hero, {.damage = 10});
    EXPECT_EQ(hero.Data->Hp(), isByChance ? 90 : 100);
  }
}

TEST(BuffDefence, PushesTheAttackerUpTheField) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster();
  world.Buff(hero, {.func = Type::FuncBeHitMoveAttack, .params = {20000, 20000}});
  const TSVector before = monster.Position();
  world.Hit(monster, hero, {.damage = 1});
  // 20000 ten-thousandths are 2 units along the third axis. No frame runs in between, so the push
  // has to happen within the hit itself.
  EXPECT_EQ(monster.Position(), before + TSVector(0, 0, 20000 * FP::EN4));
}

TEST(BuffDefence, MakesCriticalHitsLookSmaller) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Hp = 100});
  ActorEntity& monster = world.Monster({.Hp = 100});
  monster.Data->SetHP(10, false);
  world.Buff(hero, {.func = Type::FuncBeCritDamageReduce, .params = {5001}});
  world.Buff(monster, {.func = Type::FuncHealBasedOnDamage, .params = {-1, 10000, 10000, 0}});
  // The reduction of 0.5001 leaves 9.998 of the 20 points. Healing by that from 10 ends at 19 in
  // whole points, not at 20.
  world.Hit(monster, hero, {.damage = 20, .isCrit = true});
  EXPECT_EQ(hero.Data->Hp(), 80) << "the hit points are lost already";
  EXPECT_EQ(monster.Data->Hp(), 19) << "healed by what is left of the damage";
}

TEST(BuffDefence, HealsFromDamageThatWasDealt) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Hp = 100});
  ActorEntity& monster = world.Monster({.Hp = 1000});
  // Heals half of the damage, but at most a quarter of all hit points, and only every two seconds.
  world.Buff(hero, {.func = Type::FuncHealBasedOnDamage, .params = {-1, 5001, 2501, 2}});
  world.Hit(hero, monster, {.damage = 20});
  EXPECT_EQ(world.Reported(), "") << "nothing to heal starts no interval";
  hero.Data->SetHP(10, false);
  world.Hit(hero, monster, {.damage = 20});
  EXPECT_EQ(hero.Data->Hp(), 20);
  world.Hit(hero, monster, {.damage = 20});
  EXPECT_EQ(hero.Data->Hp(), 20);
  EXPECT_EQ(world.Reported(), "BuffFuncType.FuncHealBasedOnDamage = 78, is in Trigger CD Time!\n");
  world.Frames(61);
  // Half of 200 would be 100, but the cap of 0.2501 * 100 allows 25 whole points: 20 + 25 = 45.
  // The 61 frames before this hit have outlasted the two seconds.
  world.Hit(hero, monster, {.damage = 200});
  EXPECT_EQ(hero.Data->Hp(), 45);
}

TEST(BuffDefence, DropsABuffWithTheLastShield) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster();
  const int32_t other = world.Buff(hero, {.seconds = 99});
  world.Buff(hero, {.func = Type::FuncShieldChangeRemoveBuff, .params = {other}});
  // A shield of 5 points: the first hit of 4 leaves 1 and the other buff stays, the second hit
  // breaks the shield and the other buff goes.
  world.Buff(hero, {.func = Type::FuncAddShield, .params = {0, 0, 5}});
  world.Hit(monster, hero, {.damage = 4});
  world.Frames(1);
  EXPECT_TRUE(hero.BuffMgr->GetBuffItem(other));
  world.Hit(monster, hero, {.damage = 4});
  world.Frames(1);
  EXPECT_FALSE(hero.BuffMgr->GetBuffItem(other));
}

}  // namespace
}  // namespace BattleCore
