/*
 * Follows buffs from being added to their end, in a small world made anew for each test. A test
 * gives an actor a buff, lets frames or seconds pass, and then looks at hit points, attributes,
 * stacks, states or whether GetBuffItem still finds the buff. Configuration rows have to be
 * written before the buff that needs them is added. A second has 30 frames, and many checks stand
 * a frame or two beside the moment at which something is due.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/actor_sm.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/attr.h"
#include "battle/config/monster.h"
#include "battle/config/skill.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Buff = TestWorld::BuffRow;
using State = BuffStateID;
using Replace = BuffReplaceType;

constexpr FP kDecimal = FP::EN1;

// Kind 1 hits by formula, 3 takes a share of the bearer's maximum and 4 heals by a share of the
// caster's. For kinds 1 and 3 the second parameter is a fixed amount on top.
SkillAttrDamageData Dot(int32_t kind, FP param1, FP param2 = 0) {
  SkillAttrDamageData dot;
  dot.AttrType = kind;
  dot.Param1 = param1;
  dot.Param2 = param2;
  return dot;
}
// Unless whenAdded is set, the first tick comes only after a whole interval.
BuffDotTickConfig Every(FP seconds, bool whenAdded = false, bool removeAfter = false) {
  BuffDotTickConfig tick;
  tick.TickTime = seconds;
  tick.TickWhenAdd = whenAdded;
  tick.RemoveAfterDot = removeAfter;
  return tick;
}

// An attack of 30 with a factor of 1 takes 30 at each tick: 100, 70, 40, 10, and then 0, not less.
TEST(Buffs, ATickingBuffKillsAMonster) {
  const auto play = [] {
    TestWorld world;
    ActorEntity& hero = world.Hero({.Atk = 30, .Hp = 100});
    ActorEntity& monster = world.Monster({.Hp = 100});
    world.Buff(monster, {.seconds = 20, .dot = Dot(1, 1), .tick = Every(1)}, hero);
    std::vector<int32_t> hp;
    for (int32_t second = 0; second < 5; ++second) {
      world.Seconds(1);
      // One frame more than the second, so that the tick due at its end has surely happened.
      world.Frames(1);
      hp.push_back(monster.Data->Hp());
    }
    EXPECT_EQ(hp, (std::vector<int32_t>{70, 40, 10, 0, 0}));
    EXPECT_TRUE(monster.IsDied());
    return world.Start().StateHash();
  };
  // The same battle played twice must end in the same state, or it couldn't be repeated from its
  // inputs.
  EXPECT_EQ(play(), play());
}

TEST(Buffs, TellTheirViewWhenTheBearerCantBeSeen) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  std::string seen;
  hero.BuffMgr->VisualInter.OnVisibleChange =
      Delegate<void(bool)>::Fn(&world, [&](bool visible) { seen += visible ? "shown " : "hidden "; });
  // The event says whether the bearer is invisible, the delegate whether he is visible, so the
  // value is turned round on its way.
  for (bool invisible : {true, false}) hero.Event.BuffImpactInvsible.Send(invisible);
  EXPECT_EQ(seen, "hidden shown ");
}

TEST(Buffs, ComeAgainByTheirRule) {
  struct Case {
    const char* name;
    Replace replace;
    int32_t stacks;     // in the second call
    int32_t expected;   // stacks
    int32_t endsAfter;  // seconds, from the first time on; the second comes after one
  };
  // The buff lasts 3 seconds and comes again after 1. Starting anew ends it at 1 + 3 = 4, adding
  // its time at 3 + 3 = 6, and the other rules leave it at 3. With 7 stacks asked for and a single
  // row, only BUFF_REPLACE_ADD_ATTR counts to 7.
  const Case cases[] = {
      {"starts anew", Replace::BUFF_REPLACE_INSTEAD, 0, 1, 4},
      {"refused", Replace::BUFF_REPLACE_FORBIT, 0, 1, 3},
      {"adds its time", Replace::BUFF_REPLACE_ADD_TIME, 0, 1, 6},
      {"counts on beyond the rows", Replace::BUFF_REPLACE_ADD_ATTR, 7, 7, 3},
      {"stops at the last row", Replace::BUFF_REPLACE_REPEAT_ADD_ATTR, 7, 1, 3},
      {"and starts anew", Replace::BUFF_REPLACE_REPEAT_ADD_ATTR_RESET_TIME, 7, 1, 4},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    const int32_t id = world.Buff(hero, {.seconds = 3, .replace = each.replace});
    world.Seconds(1);
    EXPECT_EQ(hero.BuffMgr->AddBuff(id, hero, BuffSource::None, each.stacks),
              each.replace != Replace::BUFF_REPLACE_FORBIT);
    EXPECT_EQ(hero.BuffMgr->GetBuffStackNum(id), each.expected);
    // One second has already passed. For an end after 4 seconds this plays 89 frames, one short of
    // it, and the 2 frames below go one past it.
    world.Frames((each.endsAfter - 1) * 30 - 1);
    EXPECT_TRUE(hero.BuffMgr->GetBuffItem(id));
    world.Frames(2);
    EXPECT_FALSE(hero.BuffMgr->GetBuffItem(id));
  }
}

TEST(Buffs, AddAttributesForEachStack) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Atk = 50, .Hp = 100});
  ResAttrImpactData atk;
  atk.DataType = ActorAttrDataType::Atk;
  atk.AddType = ActorAttrAddType::ABSOLUTE_VAL;
  atk.Value = 10;
  const int32_t id =
      world.Buff(hero, {.attributes = {atk}, .stacks = 3, .replace = Replace::BUFF_REPLACE_REPEAT_ADD_ATTR});
  // Three stacks of 10 on top of 50.
  EXPECT_EQ(hero.Data->AttrData().Atk, 80);
  hero.BuffMgr->RmvBuff(id);
  EXPECT_EQ(hero.Data->AttrData().Atk, 50);
  // Without a number of stacks it adds one, hence the 60 below.
  hero.BuffMgr->AddBuff(id, hero, BuffSource::None);
  hero.SendStateEvent(ActorStateEvent::Actor_Die);
  hero.BuffMgr->RmvBuff(id);
  EXPECT_EQ(hero.Data->AttrData().Atk, 60) << "the dead keep what they died with";
}

// The older shield is used up first: of 100 damage it takes 60 and ends, and the second takes the
// other 40 and keeps 10. Nothing reaches the hit points.
TEST(Buffs, ShieldsTakeHitsInTheirOrder) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  ActorEntity& monster = world.Monster({.Hp = 100});
  constexpr auto shield = BuffFuncType::FuncAddShield;
  const int32_t first = world.Buff(monster, {.func = shield, .params = {0, 0, 60}});
  const int32_t second = world.Buff(monster, {.func = shield, .params = {0, 0, 50}});
  EXPECT_EQ(monster.Data->Shield(), 110);
  world.Hit(hero, monster, {.damage = 100});
  EXPECT_EQ(monster.Data->Hp(), 100);
  EXPECT_EQ(monster.Data->Shield(), 10);
  EXPECT_FALSE(monster.BuffMgr->GetBuffItem(first));
  EXPECT_TRUE(monster.BuffMgr->GetBuffItem(second));
}

// The rules: a stunned actor can't move or cast, and an actor that can't be controlled can't be frozen.
void AddStateRules(TestWorld& world) {
  // The first two columns are what CanMove and CanSkill answer by, and NegativeTag is what
  // HasNegativeBuffState looks for.
  world.Row<BuffStateForbidRule>([](auto& row) {
    row.StateID = static_cast<int32_t>(State::BUFF_STATE_STUN);
    row.MoveForbid = row.SkillForbid = row.NegativeTag = 1;
  });
  // These columns name the states that lose: a present stun ends, and a later freeze is kept away.
  world.Row<BuffStateForbidRule>([](auto& row) {
    row.StateID = static_cast<int32_t>(State::BUFF_STATE_FORBID_ALL_NEGATIVE);
    row.StunForbid = row.FreezeForbid = 1;
  });
}

TEST(BuffStates, ForbidBarAndEndEachOther) {
  TestWorld world;
  AddStateRules(world);
  ActorEntity& monster = world.Monster();
  BuffManger& buffs = *monster.BuffMgr;
  const int32_t stun = world.Buff(monster, {.state = State::BUFF_STATE_STUN, .seconds = 5});
  EXPECT_EQ(monster.CurrState(), ActorStateID::Stun);
  EXPECT_FALSE(buffs.CanMove());
  EXPECT_FALSE(buffs.CanSkill());
  EXPECT_TRUE(buffs.HasNegativeBuffState());

  world.Buff(monster, {.state = State::BUFF_STATE_FORBID_ALL_NEGATIVE, .seconds = 2});
  EXPECT_EQ(monster.CurrState(), ActorStateID::Idle);
  EXPECT_FALSE(buffs.CanMove()) << "what a state forbids is over with the next change of buffs";
  // Even a buff that does nothing counts as a change, after which the forbidden things are worked
  // out again.
  world.Buff(monster, {});
  EXPECT_TRUE(buffs.CanMove());
  EXPECT_TRUE(buffs.GetBuffItem(stun)) << "a buff outlives its state";
  // Goes by the buffs and not by the states in force, so it stays true although the stun itself is
  // over.
  EXPECT_TRUE(buffs.IsBuffStateSet(State::BUFF_STATE_STUN));
  // No time has passed since the barring buff came, so its state still holds. Unlike the stun,
  // which was there before, the freeze doesn't even get its buff.
  const int32_t freeze = world.Buff(monster, {.state = State::BUFF_STATE_FREEZE, .seconds = 5});
  EXPECT_FALSE(buffs.GetBuffItem(freeze));
  // Drops earlier reports, so that the text below comes from this one question.
  world.Reported();
  EXPECT_FALSE(buffs.StateMgr().IsBuffState(State::BUFF_STATE_NONE));
  EXPECT_EQ(world.Reported(), "stateId out of range\n");
}

// BeControlCD runs from the start of the first stun, not from its end: 30 + 31 frames later, just
// over 2 seconds, a stun works again. Slowdown and high-level control get through meanwhile and
// don't start the time anew.
TEST(BuffStates, AControlledActorHasSomeTimeToHimself) {
  TestWorld world;
  AddStateRules(world);
  world.Row<MonsterCfg>([](auto& row) {
    row.MonsterID = 2;
    row.BeControlCD = 2;
  });
  ActorEntity& monster = world.Monster({.Hp = 100}, {}, 2);
  // Tells whether the buff was accepted. Each lasts half a second, so the first stun is long gone
  // when the second is tried.
  const auto control = [&](State state) {
    const int32_t id = world.Buff(monster, {.state = state, .seconds = FP::Half});
    return monster.BuffMgr->GetBuffItem(id) != nullptr;
  };
  EXPECT_TRUE(control(State::BUFF_STATE_STUN));
  world.Seconds(1);
  EXPECT_FALSE(control(State::BUFF_STATE_STUN));
  EXPECT_FALSE(control(State::BUFF_STATE_CHAOS));
  EXPECT_TRUE(control(State::BUFF_STATE_SLOWDOWN));
  EXPECT_TRUE(control(State::BUFF_STATE_HIGH_LEVEL_CONTROL));
  world.Frames(31);
  EXPECT_TRUE(control(State::BUFF_STATE_STUN));
}

TEST(Dots, TickByTheirKind) {
  struct Case {
    const char* name;
    SkillAttrDamageData dot;
    BuffDotTickConfig tick;
    int32_t hpAfterOneTick;
    uint64_t draws;
  };
  // From 50 hit points, the formula takes 20 * 1 + 5 = 25, the share takes 100 * 0.1 + 2 = 12, and
  // healing gives 100 * 0.1 = 10. Kind 2 changes nothing and draws nothing.
  const Case cases[] = {
      {"formula: hit, crit and second kill are drawn, and one by the impact", Dot(1, 1, 5), Every(1), 25, 4},
      {"a share of the bearer's maximum", Dot(3, kDecimal, 2), Every(1), 38, 1},
      {"healing, from the caster's maximum", Dot(4, kDecimal), Every(1), 60, 1},
      {"no such kind", Dot(2, 1), Every(1), 50, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero({.Atk = 20, .Hp = 100});
    hero.Data->SetHP(50, false);
    world.Draws();
    world.Buff(hero, {.seconds = 9, .dot = each.dot, .tick = each.tick}, hero);
    // Just past the first tick at frame 30, and well before the second at 60.
    world.Frames(32);
    EXPECT_EQ(hero.Data->Hp(), each.hpAfterOneTick);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

// The tick kills the bearer, which ends the buff to which the tick belongs.
TEST(Dots, MayEndTheirOwnBuff) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Atk = 500, .Hp = 100});
  ActorEntity& monster = world.Monster({.Hp = 100});
  world.Row<BuffConfig>([](auto& row) { row.BuffID = 900; });
  world.Row<BuffAttrConfig>([](auto& row) {
    row.BuffID = 900;
    row.StackNum = 1;
    row.DurTime = 9;
    row.RemoveWhenDie = 1;
    row.DotDamageData = Dot(1, 1);
    // Removal after the tick is asked for as well, so the buff has two reasons to end within the
    // same tick: this one and the death of its bearer.
    row.DotTickConfig = Every(1, false, true);
  });
  world.Buff(hero, {});  // makes the world read the new rows
  EXPECT_TRUE(monster.BuffMgr->AddBuff(900, hero, BuffSource::None));
  world.Frames(40);
  EXPECT_TRUE(monster.IsDied());
  // An empty report shows that the tick got through the loss of its own buff without complaint.
  EXPECT_EQ(world.Reported(), "");
}

}  // namespace
}  // namespace BattleCore
