// Behaviours by the clock and by hit points: how many stacks of a counting buff they have given after a while.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;

// The buffs 500 and 501 count how often they were given.
class BuffTimers : public testing::Test {
 protected:
  static constexpr int32_t kCounter = 500, kOther = 501;

  TestWorld world;
  ActorEntity* hero = nullptr;

  // A counter has no end and counts on beyond its single row, so its stacks are the number of
  // times it was given until a test removes it.
  void SetUp() override {
    for (int32_t id : {kCounter, kOther}) {
      world.Row<BuffConfig>([&](auto& row) {
        row.BuffID = id;
        row.TimeType = BuffTimeType::BUFF_TIME_INFINIT;
        row.ReplaceType = BuffReplaceType::BUFF_REPLACE_ADD_ATTR;
      });
      world.Row<BuffAttrConfig>([&](auto& row) {
        row.BuffID = id;
        row.StackNum = 1;
      });
    }
    hero = &world.Hero({.Hp = 100});
  }
  int32_t Count(int32_t buffId = kCounter) const { return hero->BuffMgr->GetBuffStackNum(buffId); }
};

TEST_F(BuffTimers, AddByTheClock) {
  struct Case {
    const char* name;
    Type func;
    std::vector<int32_t> params;
    int32_t counts[6];  // after half a second, and then after each second
  };
  // Checks fall at 0.5, 1.5, 2.5 seconds and so on, between the ticks. With both delays at 0.99
  // and two loops, the counter comes at about 1, 2, 3, 4 and 5 seconds. With 1.99 first and
  // LoopBuff2 once, it comes at about 2, 3 and 4, and then no more.
  const Case cases[] = {
      {"each second", Type::FuncIntervalTimeAddBuff, {9900, kCounter}, {0, 1, 2, 3, 4, 5}},
      {"in turn", Type::FuncIntervalTimeAddTwoBuff, {9900, kCounter, kOther}, {1, 0, 1, 0, 1, 0}},
      {"in turn, without a time", Type::FuncIntervalTimeAddTwoBuff, {0, kCounter, kOther}, {0, 0, 0, 0, 0, 0}},
      {"delays in turn, twice more",
       Type::FuncLoopAddBuff,
       {9900, kCounter, 9900, kOther, 1, 2},
       {0, 1, 2, 3, 4, 5}},
      {"first delay once", Type::FuncLoopAddBuff, {19900, kCounter, 9900, kOther, 2, 1}, {0, 0, 1, 2, 3, 3}},
      {"one delay, twice more", Type::FuncLoopAddBuff, {9900, kCounter, 0, 0, 1, 2}, {0, 1, 2, 3, 3, 3}},
      {"no loop", Type::FuncLoopAddBuff, {9900, kCounter, 0, 0, 0, 9}, {0, 1, 1, 1, 1, 1}},
      {"as long as nobody is hit", Type::FuncNoBeHitAddbuff, {19900, kCounter, 9900}, {0, 0, 1, 2, 3, 4}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    const int32_t id = world.Buff(*hero, {.func = each.func, .params = each.params});
    world.Frames(15);
    for (int32_t expected : each.counts) {
      EXPECT_EQ(Count(), expected);
      world.Seconds(1);
    }
    const int32_t last = Count();
    hero->BuffMgr->RmvBuff(id);
    world.Seconds(2);
    EXPECT_EQ(Count(), last) << "nothing comes after its end";
    // Otherwise the next row would count on from here. Both go, because FuncIntervalTimeAddTwoBuff
    // leaves one of the two behind.
    hero->BuffMgr->RmvBuff(kCounter);
    hero->BuffMgr->RmvBuff(kOther);
  }
}

// At exactly 50 percent nothing happens, as only less counts. At 49 the first buff comes at once,
// and at 80 the timer stops. At 20 two more come, and then the limit of 3 holds, however long he
// stays low.
TEST_F(BuffTimers, AddWhileHitPointsAreLow) {
  world.Buff(*hero, {.func = Type::FuncHpBelowTriggeAddBuff, .params = {5000, kCounter, 3, 1}});
  hero->Data->SetHP(50, false);
  EXPECT_EQ(Count(), 0);
  hero->Data->SetHP(49, false);
  EXPECT_EQ(Count(), 1);
  hero->Data->SetHP(80, false);
  world.Seconds(3);
  EXPECT_EQ(Count(), 1);
  hero->Data->SetHP(20, false);
  world.Seconds(9);
  EXPECT_EQ(Count(), 3);
}

// Losses add up to 0.29, and healing doesn't take from them. 100 to 80 makes 0.2; after the rise
// to 95, the fall to 80 makes 0.35, which gives a buff and sets the sum to 0. Falling to 60 makes
// 0.2, and to 40 makes 0.4, which gives the second.
TEST_F(BuffTimers, AddForLostHitPoints) {
  world.Buff(*hero, {.func = Type::FuncSelfBelowTriggeAddBuff, .params = {2900, kCounter}});
  for (const auto& [hp, expected] : {std::pair(80, 0), {95, 0}, {80, 1}, {60, 1}, {40, 2}}) {
    hero->Data->SetHP(hp, false);
    EXPECT_EQ(Count(), expected) << "at " << hp;
  }
}

}  // namespace
}  // namespace BattleCore
