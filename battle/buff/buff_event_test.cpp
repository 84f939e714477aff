// Behaviours that add a counting buff at an event: checks who has how many stacks, and how many numbers were
// drawn.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/buff/buff_item.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;

// Sets up a hero, a monster and a buff without a time limit that serves as a counter: each time a
// behaviour gives it, its stacks go up by one, so Count tells how often that happened.
class BuffEvents : public testing::Test {
 protected:
  static constexpr int32_t kCounter = 500;
  static constexpr int32_t kSure = 20000;

  TestWorld world;
  ActorEntity* hero = nullptr;
  ActorEntity* monster = nullptr;

  void SetUp() override {
    // The rows must exist before a behaviour gives the counter. BUFF_REPLACE_ADD_ATTR makes a
    // repeated buff add a stack, on which all counts here rely.
    world.Row<BuffConfig>([](auto& row) {
      row.BuffID = kCounter;
      row.TimeType = BuffTimeType::BUFF_TIME_INFINIT;
      row.ReplaceType = BuffReplaceType::BUFF_REPLACE_ADD_ATTR;
    });
    world.Row<BuffAttrConfig>([](auto& row) {
      row.BuffID = kCounter;
      row.StackNum = 1;
    });
    hero = &world.Hero({.Hp = 1000});
    hero->WeaponSkillId = 7;
    // With 1000 hit points a hit for 1 leaves the monster close to full, which is why the row with
    // a limit of 5000 gives nothing and the one with kSure does.
    monster = &world.Monster({.Hp = 1000});
  }
  static int32_t Count(ActorEntity& actor) { return actor.BuffMgr->GetBuffStackNum(kCounter); }
  void Hit(ActorEntity& caster, ActorEntity& target, uint32_t skill, int32_t shoot, int64_t damage = 1) {
    DamageInfo info{.damage = damage};
    SkillImpactData impact;
    impact.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
    impact.m_shootId = shoot;
    // Hands the hit straight to the target, so the skill and shot ids can be chosen freely to meet
    // or miss a filter.
    ActorEntityHelper::SendSkillImpacted(target, caster, info, impact, {.m_skillId = skill});
  }
};

TEST_F(BuffEvents, OfHits) {
  struct Case {
    Type func;
    std::vector<int32_t> params;
    bool isHit;  // the hero is hit by the monster, instead of hitting it
    uint32_t skill;
    int32_t heroCount, monsterCount;
    uint64_t draws;  // being hit draws one by itself
  };
  // The draws show how far a hit gets. A chance of 0 still draws one number, while a wrong skill
  // or shot stops before that. When the hero is hit, 2 is the hit's own number plus the chance,
  // and 1 in the row that needs a critical hit means that the chance wasn't reached. The id -2
  // matches skill 7, the hero's weapon.
  const Case cases[] = {
      {Type::FuncHitAddBuff, {11, 0, kSure, kCounter, 2}, false, 11, 0, 1, 1},
      {Type::FuncHitAddBuff, {11, 0, kSure, kCounter, 1}, false, 11, 1, 0, 1},
      {Type::FuncHitAddBuff, {11, 0, 0, kCounter, 1}, false, 11, 0, 0, 1},
      {Type::FuncHitAddBuff, {11, 0, kSure, kCounter, 1}, false, 12, 0, 0, 0},
      {Type::FuncHitAddBuff, {-2, 0, kSure, kCounter, 1}, false, 7, 1, 0, 1},
      {Type::FuncHitAddBuff, {0, 5, kSure, kCounter, 1}, false, 7, 0, 0, 0},
      {Type::FuncHitAddBuff, {0, 0, kSure, kCounter, 1, 1}, false, 0, 0, 0, 0},
      {Type::FuncHitAddBuff2, {0, 1, kSure, kCounter, 2}, false, 11, 0, 1, 0},
      {Type::FuncHitAddBuff2, {0, 1, 5000, kCounter, 2}, false, 11, 0, 0, 0},
      {Type::FuncHitAddbuffByState, {-1, 0, kCounter, 2}, false, 11, 0, 1, 0},
      {Type::FuncHitAddbuffByState, {0, 0, kCounter, 2}, false, 11, 0, 0, 0},
      {Type::FuncHitAddbuffByState, {-1, -1, kCounter, 2}, false, 11, 0, 0, 0},
      {Type::FuncBeHitAddBuff, {0, 0, kSure, kCounter, 1}, true, 11, 0, 1, 2},
      {Type::FuncBeHitAddBuff, {0, 0, kSure, kCounter, 3}, true, 11, 1, 0, 2},
      {Type::FuncBeHitAddBuff, {0, 0, kSure, kCounter, 2, 1}, true, 11, 0, 0, 1},
      {Type::FuncHurtAddBuff, {kSure, kCounter}, true, 11, 1, 0, 2},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "case " << &each - cases << " of type " << static_cast<int>(each.func));
    const int32_t id = world.Buff(*hero, {.func = each.func, .params = each.params});
    world.Draws();
    // The shot id is 1 in all cases, so a filter for 5 misses and one for 0 passes.
    each.isHit ? Hit(*monster, *hero, each.skill, 1) : Hit(*hero, *monster, each.skill, 1);
    EXPECT_EQ(Count(*hero), each.heroCount);
    EXPECT_EQ(Count(*monster), each.monsterCount);
    EXPECT_EQ(world.Draws(), each.draws);
    // All cases share one world, so the behaviour and both counters must go, or the next case
    // would start with their stacks.
    hero->BuffMgr->RmvBuff(id);
    hero->BuffMgr->RmvBuff(kCounter);
    monster->BuffMgr->RmvBuff(kCounter);
  }
}

TEST_F(BuffEvents, OfHitsWhoseShooterHasGone) {
  const struct {
    Type func;
    std::vector<int32_t> params;
    int32_t heroCount;
    uint64_t draws;
  } kCases[] = {
      {Type::FuncBeHitAddBuff, {0, 0, kSure, kCounter, 2}, 1, 2},
      {Type::FuncBeHitReboundDmg, {kSure, 10000, -1}, 0, 2},
      {Type::FuncBeHitMoveAttack, {kSure, 10000}, 0, 2},
  };
  // Destroyed once, before all cases. The two draws show that the chance is still tested for a
  // shooter who is gone; sending back and pushing then simply have no one to act on.
  monster->Destroy();
  for (const auto& each : kCases) {
    SCOPED_TRACE(static_cast<int>(each.func));
    const int32_t id = world.Buff(*hero, {.func = each.func, .params = each.params});
    world.Draws();
    Hit(*monster, *hero, 11, 1);
    EXPECT_EQ(Count(*hero), each.heroCount);
    EXPECT_EQ(world.Draws(), each.draws);
    EXPECT_EQ(world.Reported(), "");
    hero->BuffMgr->RmvBuff(id);
    hero->BuffMgr->RmvBuff(kCounter);
  }
}

TEST_F(BuffEvents, OfDeaths) {
  world.Buff(*hero, {.func = Type::FuncKillEnemyNumAddBuff, .params = {3, kCounter}});
  world.Buff(*hero, {.func = Type::FuncKillEnemyAddBuff, .params = {11, 0, kSure, kCounter}});
  // Skill 12 doesn't match the second behaviour, so the first one alone counts: seven deaths make
  // two groups of three, with one left over.
  for (int32_t i = 0; i < 7; ++i) Hit(*hero, world.Monster(), 12, 0, 1000);
  EXPECT_EQ(Count(*hero), 2) << "for each three, whoever killed them";
  Hit(*hero, world.Monster(), 11, 0, 1000);
  EXPECT_EQ(Count(*hero), 2) << "it has all its stacks already";
  hero->BuffMgr->RmvBuff(kCounter);
  // With the one left over and the monster before, this death completes a group of three and gives
  // one stack. That already fills the counter, so the kill by skill 11 adds none. The death must
  // be heard before the kill; the other way round both would give one and the count would be 2.
  Hit(*hero, world.Monster(), 11, 0, 1000);
  EXPECT_EQ(Count(*hero), 1) << "the third monster again, and then it has all its stacks";
}

TEST_F(BuffEvents, OfOtherBuffs) {
  const auto count = [&](Type func, std::vector<int32_t> params, auto happens) {
    const int32_t id = world.Buff(*hero, {.func = func, .params = std::move(params)});
    happens(id);
    // Counted before the cleanup, because removing a behaviour may itself give the counter, as
    // FuncDeathAddBuff does.
    const int32_t counted = Count(*hero);
    hero->BuffMgr->RmvBuff(id);
    hero->BuffMgr->RmvBuff(kCounter);
    return counted;
  };
  const auto nothing = [](int32_t) {};
  const int32_t other = world.Buff(*hero, {.replace = BuffReplaceType::BUFF_REPLACE_ADD_ATTR});
  const auto stack = [&](int32_t) {  // raises it to two, three and four stacks
    for (int32_t i = 0; i < 3; ++i) hero->BuffMgr->AddBuff(other, *hero, BuffSource::None);
  };
  const auto stun = [&](int32_t) { world.Buff(*hero, {.state = BuffStateID::BUFF_STATE_STUN}); };
  EXPECT_EQ(count(Type::FuncAddBuffToMaster, {kCounter}, nothing), 1);
  EXPECT_EQ(count(Type::FuncDeathAddBuff, {kCounter}, [&](int32_t id) { hero->BuffMgr->RmvBuff(id); }), 1);
  // The order of these checks matters, since they share the other buff. Here it goes from one
  // stack to four and passes at 2 and 4; the later use of stack starts from four.
  EXPECT_EQ(count(Type::FuncCheckBuffStackAddBuff, {other, 2, kCounter}, stack), 2);
  EXPECT_EQ(count(Type::FuncAddbuffByStackNum, {1, kCounter, 1}, nothing), 1);
  EXPECT_EQ(count(Type::FuncAddbuffByStackNum, {2, kCounter, 1}, nothing), 0);
  EXPECT_EQ(count(Type::FuncAddbuffByStackNum, {6, kCounter, 1, 0, other}, stack), 2) << "five, six and seven";
  EXPECT_EQ(count(Type::FuncAddBuffByState, {1, 2, kCounter}, stun), 1);
  // Takes the other buff away for good, so it has to come after the checks that add stacks to it.
  EXPECT_EQ(count(Type::FuncBuffExistReplaceBuff, {other, kCounter}, nothing), 1);
  EXPECT_FALSE(hero->BuffMgr->GetBuffItem(other));
}

TEST_F(BuffEvents, DropABuffThatIsFull) {
  const int32_t other = world.Buff(*hero, {.seconds = 9, .replace = BuffReplaceType::BUFF_REPLACE_ADD_ATTR});
  world.Buff(*hero, {.func = Type::FuncCheckBuffStackRemoveBuff, .params = {other, 3, other}});
  // The buff starts with one stack. The first round makes it two and it stays; the second makes it
  // three, the number in the parameters, and it is gone after the frame.
  for (bool stays : {true, false}) {
    hero->BuffMgr->AddBuff(other, *hero, BuffSource::None);
    world.Frames(1);
    EXPECT_EQ(hero->BuffMgr->GetBuffItem(other) != nullptr, stays);
  }
}

TEST_F(BuffEvents, OfSkillsEndTheirOwnBuff) {
  const int32_t id = world.Buff(*hero, {.func = Type::FuncPlaySkillAddBuff, .params = {1, 2, 3, kCounter, 2}});
  // Skill 1 gives the first stack, 4 isn't in the list, and 3 gives the second, which reaches the
  // limit and ends the behaviour. Skill 2 is in the list but finds nobody listening.
  for (uint32_t skill : {1, 4, 3, 2}) hero->Event.ActorSkillPlay.Send(skill);
  EXPECT_EQ(Count(*hero), 2);
  EXPECT_FALSE(hero->BuffMgr->GetBuffItem(id));
}

TEST_F(BuffEvents, OfLevels) {
  world.Buff(*hero, {.func = Type::FuncLevelUpAddBuff, .params = {3, kCounter}});
  // Level 4 skips the required 3 and still gives the buff, and level 5 doesn't give it again. The
  // first pair is written out because the element type can't be deduced from bare braces.
  for (const auto& [level, expected] : {std::pair(2, 0), {4, 1}, {5, 1}}) {
    hero->Data->SetExpLevel(level);
    EXPECT_EQ(Count(*hero), expected);
  }
}

}  // namespace
}  // namespace BattleCore
