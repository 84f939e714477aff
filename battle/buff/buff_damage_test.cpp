// Asks each behaviour what the damage calculation would ask: parameters, situation, answer and random numbers.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_item.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"
#include "battle/shot/damage_info.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;
using State = BuffStateID;

// Converts the way the behaviours read their ratios: 1000 becomes 0.1.
constexpr FP Rate(int32_t tenThousandths) { return tenThousandths * FP::EN4; }

// The hero (weapon skill 7) hits a monster (weapon skill 8). The monster has two stacks of burning, a negative
// state.
class BuffDamage : public testing::Test {
 protected:
  TestWorld world;
  ActorEntity* hero = nullptr;
  ActorEntity* monster = nullptr;

  void SetUp() override {
    // The negative tag of burning is what the cases with state -1 depend on.
    world.Row<BuffStateForbidRule>([](auto& row) {
      row.StateID = static_cast<int32_t>(State::BUFF_STATE_BURN);
      row.NegativeTag = 1;
    });
    hero = &world.Hero({.Atk = 100, .Hp = 100});
    hero->WeaponSkillId = 7;
    monster = &world.Monster({.Hp = 100});
    monster->WeaponSkillId = 8;
    // Half of the hit points are left, so bounds of 4999, 5000 and 6000 fall on known sides of the
    // monster's health.
    monster->Data->SetHP(50, false);
    world.Buff(*monster, {.state = State::BUFF_STATE_BURN, .stacks = 2});
  }
};

TEST_F(BuffDamage, RatioOfHits) {
  struct Case {
    Type func;
    std::vector<int32_t> params;
    uint32_t skill;
    FP expected;  // for two stacks
    // Left at 0, this still checks something: that the answer took no random number.
    uint64_t draws = 0;
  };
  const int32_t burn = static_cast<int32_t>(State::BUFF_STATE_BURN);
  // Twice a full chance, so the roll cannot fail.
  const int32_t sure = 20000;
  // Trailing parameters may be left out: the first case names no shoot id and accepts any. For the
  // behaviour that counts a state's stacks, 0.1 times two buff stacks times two of burning gives
  // 0.4, and a cap of 1 brings it to 0.2.
  const Case cases[] = {
      {Type::FuncAdjustSkillDamageByRatio, {11, sure, 1000}, 11, Rate(1000) * 2, 1},
      {Type::FuncAdjustSkillDamageByRatio, {11, 0, 1000}, 11, 0, 1},
      {Type::FuncAdjustSkillDamageByRatio, {11, sure, 1000}, 12, 0, 0},
      {Type::FuncAdjustSkillDamageByRatio, {11, sure, 1000, 5}, 11, 0, 0},
      {Type::FuncAdjustSkillDamageByRatio, {-2, sure, 1000}, 8, Rate(1000) * 2, 1},  // -2: the target's weapon
      {Type::FuncAdjustSkillDamageByRatio, {-2, sure, 1000}, 7, 0, 0},
      {Type::FuncAdjustSkillDamageByRatio, {-1, sure, 1000}, 7, 0, 0},
      {Type::FuncAdjustSkillDamageByState, {0, -1, 1000}, 11, Rate(1000) * 2},
      {Type::FuncAdjustSkillDamageByState, {-1, burn, 1000}, 11, 0},
      {Type::FuncAdjustSkillDamageByState, {-2, burn, 1000}, 7, Rate(1000) * 2},  // -2: the bearer's weapon
      {Type::FuncAdjustSkillDamageByState, {-3, burn, 1000}, 99, Rate(1000) * 2},
      {Type::FuncAdjustSkillDamageByState, {11, burn + 1, 1000}, 11, 0},
      {Type::FuncAdjustSkillDamageByRandom, {1000, 1000}, 11, Rate(1000), 0},
      {Type::FuncDamageHealthIncreased, {0, 5000, 1000}, 11, Rate(1000)},
      {Type::FuncDamageHealthIncreased, {1, 6000, 1000}, 11, 0},
      {Type::FuncXWaveIncreasedDamage, {1, 1000}, 11, Rate(1000)},
      {Type::FuncXWaveIncreasedDamage, {0, 1000}, 11, 0},
      {Type::FuncDamageWhenWallHp, {0, 10000, 1000}, 11, 0},
      {Type::FuncMonsterDamageVerticalxDistance, {0, 1000}, 11, Rate(1000)},
      {Type::FuncMonsterDamageVerticalxDistance, {-1, 1000}, 11, 0},
      {Type::FuncIncreaseSkillDamageByBuffStack, {11, burn, 1000, 9}, 11, Rate(1000) * 2 * 2},
      {Type::FuncIncreaseSkillDamageByBuffStack, {11, burn, 1000, 1}, 11, Rate(1000) * 2},
      {Type::FuncIncreaseSkillDamageByBuffStack, {-3, burn, 1000, 1}, 11, 0},
  };
  for (const Case& each : cases) {
    // Works out the index from the address, so the loop variable must stay a reference.
    SCOPED_TRACE(testing::Message() << "case " << &each - cases << " of type " << static_cast<int>(each.func));
    const int32_t id = world.Buff(*hero, {.func = each.func, .params = each.params, .stacks = 2});
    HitInfo hit;
    hit.skillID = each.skill;
    DamageInfo damage;
    // Drops the count of numbers drawn up to now, so that the next reading covers the answer
    // alone.
    world.Draws();
    EXPECT_EQ(hero->BuffMgr->ProcessSkillDamageRatio(*monster, hit, damage), each.expected);
    EXPECT_EQ(world.Draws(), each.draws);
    // Each case must leave the list empty, or its share would be added to the next one's.
    // FuncDotDamageDist does not, so it has a test of its own.
    hero->BuffMgr->RmvBuff(id);
    EXPECT_EQ(hero->BuffMgr->ProcessSkillDamageRatio(*monster, hit, damage), FP::Zero) << "after its end";
  }
}

TEST_F(BuffDamage, FromGemsGoesToTheirOwnList) {
  // State -1 makes the skill id irrelevant, which is why the questions below can pass an empty
  // hit. With one stack the share counts once.
  world.Buff(*hero,
             {.func = Type::FuncAdjustSkillDamageByState, .params = {0, -1, 1000}, .source = BuffSource::FromGem});
  DamageInfo damage;
  EXPECT_EQ(hero->BuffMgr->ProcessSkillDamageRatio(*monster, {}, damage), FP::Zero);
  EXPECT_EQ(hero->BuffMgr->ProcessGemDamageRatio(*monster, {}, damage), Rate(1000));
}

TEST_F(BuffDamage, AdjustersOfTheAttackAddUp) {
  for (int32_t add : {3, 4}) {
    // Both adjusters are made with the same first argument, yet neither replaces the other. The
    // number is captured by value because the loop variable is gone when the hook is asked.
    hero->BuffMgr->ProcessAtkVal.Add(
        HookList<int32_t(ActorRef)>::Adjuster::Fn(this, [add](ActorRef) { return add; }));
  }
  EXPECT_EQ(hero->BuffMgr->ProcessAtkVal(*monster), 7);
}

TEST_F(BuffDamage, ByFlightCountsTwiceAfterItsEnd) {
  const int32_t id = world.Buff(*hero, {.func = Type::FuncDotDamageDist, .params = {100, 3000}});
  DamageInfo damage;
  damage.bulletFlyDis = 10;
  EXPECT_EQ(hero->BuffMgr->ProcessSkillDamageRatio(*monster, {}, damage), 10 * Rate(100));
  hero->BuffMgr->RmvBuff(id);
  world.Frames(2);
  EXPECT_EQ(hero->BuffMgr->ProcessSkillDamageRatio(*monster, {}, damage), 10 * Rate(100) * 2);
  damage.bulletFlyDis = 100;
  // The cap works on each adjuster, not on the sum: 1 is cut to 0.3 twice, giving 0.6.
  EXPECT_EQ(hero->BuffMgr->ProcessSkillDamageRatio(*monster, {}, damage), Rate(3000) * 2);
}

TEST_F(BuffDamage, OtherHooks) {
  BuffManger& buffs = *hero->BuffMgr;
  const int32_t burn = static_cast<int32_t>(State::BUFF_STATE_BURN);
  DamageInfo damage;
  struct Case {
    Type func;
    std::vector<int32_t> params;
    // The hooks take different arguments, so each case brings its own question. It is run twice,
    // before and after the end of the buff.
    std::function<FP()> ask;
    FP expected;
    uint64_t draws = 0;
  };
  const auto crit = [&] { return buffs.ProcessCritRatio(*monster); };
  const auto dot = [&] { return buffs.ProcessDotDamageRatio(5, *monster, damage); };
  const auto push = [&] { return buffs.ProcessHitMoveImapact(*monster, 7, 1, 0); };
  const auto second = [&] { return buffs.ProcessSecondKillDamage(*monster).AsFP(); };
  // Not every behaviour here scales with its two stacks: the cases that ask for crit expect the
  // bare ratio. FuncIncreaseDotDamageByBuffType expects 0.1 * 2 * 1.1 = 0.22. The
  // FuncAddDotDamageRatio case with 6 takes one random number though it answers 0.
  const Case cases[] = {
      {Type::FuncTargetHpAddCrip, {1, 4999, 3000}, crit, Rate(3000)},
      {Type::FuncTargetHpAddCrip, {2, 4000, 3000}, crit, 0},
      {Type::FuncTargetHpAddCrip, {3, 0, 3000}, crit, Rate(3000)},
      {Type::FuncAttackingMustCritical, {1, 4999}, crit, 1},
      {Type::FuncAttackingMustCritical, {2, 4000}, crit, 0},
      {Type::FuncCritRateToExtraAttribute,
       {10000, 5000},
       [&] { return buffs.ProcessCritExtraDamageRatio(3); },
       Rate(5000) * Rate(10000)},
      {Type::FuncMaxHPDamageRatio, {1000}, [&] { return buffs.ProcessMaxHPDamageRatioImapact(); }, Rate(1000) * 2},
      {Type::FuncHitMoveImapact, {20000, -2}, push, Rate(20000)},
      {Type::FuncHitMoveImapact, {20000, 8}, push, 0},
      {Type::FuncHitMoveImapact, {20000, 0, 2}, push, 0},
      {Type::FuncIncreaseDotDamageByBuffType, {burn, 1000}, dot, Rate(1000) * 2 * (1 + Rate(1000))},
      {Type::FuncAddDotDamageRatio, {5, 1000}, dot, Rate(1000) * 2},
      {Type::FuncAddDotDamageRatio, {6, 1000, 0, 0, 20000}, dot, 0, 1},
      {Type::FuncAddDotDamageRatio, {5, 1000, burn + 1}, dot, 0},
      {Type::FuncAddBuffDotParam,
       {5, 0, 0, 1000},
       [&] { return buffs.ProcessBuffDotParam(5).param3; },
       Rate(1000) * 2},
      {Type::FuncAddBuffDotParam, {6, 0, 0, 1000}, [&] { return buffs.ProcessBuffDotParam(5).param3; }, 0},
      {Type::FuncEtraDamage,
       {1000, 2000},
       [&] { return buffs.ProcessAdjustEtraDamageFunc(1).ratio; },
       Rate(1000) * 2},
      {Type::FuncSecondKill, {20000, 0, 0, 5000}, second, 101, 1},
      {Type::FuncSecondKill, {20000, 9000, 0, 5000}, second, 0},
      {Type::FuncSecondKill, {20000, 0, 0, 4000}, second, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "case " << &each - cases << " of type " << static_cast<int>(each.func));
    const int32_t id = world.Buff(*hero, {.func = each.func, .params = each.params, .stacks = 2});
    world.Draws();
    EXPECT_EQ(each.ask(), each.expected);
    EXPECT_EQ(world.Draws(), each.draws);
    buffs.RmvBuff(id);
    EXPECT_EQ(each.ask(), FP::Zero) << "after its end";
  }
}

TEST_F(BuffDamage, OfCriticalHitsHasAClockForEachSkill) {
  world.Seconds(3);
  world.Buff(*hero, {.func = Type::FuncCritEtraDamage, .params = {1000, 2000, 20000, 0}});
  // Asking has an effect: an answer starts the wait for its skill, so the order of the lines below
  // matters.
  const auto ask = [&](uint32_t skill) { return hero->BuffMgr->ProcessAdjustCritEtraDamageFunc(skill).maxLimit; };
  EXPECT_EQ(ask(1), Rate(2000));
  EXPECT_EQ(ask(1), FP::Zero);
  // Skill 2 still gets its share while skill 1 waits.
  EXPECT_EQ(ask(2), Rate(2000));
  world.Frames(61);
  EXPECT_EQ(ask(1), Rate(2000));
}

TEST_F(BuffDamage, ByTheCountOfHits) {
  world.Buff(*hero, {.func = Type::FuncSingleHitCountExtraDamage, .params = {1, 3, 10000, -1}});
  // Only a count of 3 doubles 100 to 200; the 4 shows that passing 3 is not enough. The first pair
  // is spelled out so that the list's type can be deduced from it.
  for (const auto& [hitCount, expected] : {std::pair(0, 100), {2, 100}, {3, 200}, {4, 100}}) {
    // The hook changes the record in place, so each turn needs a fresh one; otherwise the 200 of
    // the third hit would carry over to the fourth.
    DamageInfo damage{.damage = 100};
    hero->BuffMgr->ProcessSingleHitCountExtraDamagFunc(hitCount, 0, damage);
    EXPECT_EQ(damage.damage, expected);
  }
}

}  // namespace
}  // namespace BattleCore
