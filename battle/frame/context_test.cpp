/*
 * Checks the pools, references, scratch lists, id counters and weighted draws that the parts of a
 * battle share. Each test makes its own pools or context, so use counts, ids and draw counts start
 * afresh. Seeds are fixed, which lets the tests on random draws expect exact draw counts.
 */
#include <gtest/gtest.h>

#include "battle/frame/random_util.h"

namespace BattleCore {
namespace {

struct Bullet : FMemPoolObject {
  int speed = 5;
  int taken = 0;
  void InitFromPool() { ++taken; }
};

TEST(FMemPool, GivesTheLastReturnedOutFirstAndAsItWasLeft) {
  FMemPoolMgr pools;
  Bullet* a = pools.Alloc<Bullet>();
  Bullet* b = pools.Alloc<Bullet>();
  b->speed = 8;
  pools.Free(a);
  pools.Free(b);
  // The use count of b went from 1 to 2 with the first Free. It is even now, so this call returns
  // before b gets into the free list a second time.
  pools.Free(b);
  pools.Free<Bullet>(nullptr);
  EXPECT_EQ(pools.Alloc<Bullet>(), b);
  EXPECT_EQ(b->speed, 8);
  // InitFromPool ran once for each of the two Allocs of b, and nothing reset the counter in
  // between.
  EXPECT_EQ(b->taken, 2);
  EXPECT_EQ(pools.Alloc<Bullet>(), a);
  Bullet* fresh = pools.Alloc<Bullet>();
  EXPECT_TRUE(fresh != a && fresh != b) << "nobody shares an object that came back twice";

  pools.Free(a);
  pools.ClearAllPool(nullptr);
  // The cleared pool has forgotten a but still holds its memory, so the new object must have
  // another address.
  EXPECT_NE(pools.Alloc<Bullet>(), a);
}

TEST(PoolRef, IsNoneOnceTheObjectWentBack) {
  FMemPoolMgr pools;
  Bullet* bullet = pools.Alloc<Bullet>();
  PoolRef<Bullet> ref = bullet;
  EXPECT_EQ(ref.Get(), bullet);
  pools.Free(bullet);
  EXPECT_FALSE(ref);
  EXPECT_EQ(pools.Alloc<Bullet>(), bullet);
  // The reference remembers use count 1. Free made it 2 and the new Alloc 3, so it doesn't match
  // although the address is the same.
  EXPECT_FALSE(ref) << "somebody else has it now";
  EXPECT_THROW(ref->speed = 1, GameError);
}

TEST(Scratch, MayNest) {
  FMemPoolMgr pools;
  Scratch<int> outer(pools);
  outer->Add(1);
  for (int i = 0; i < 3; ++i) {
    // The outer list is still taken, so the pool hands out another one. It goes back at the end of
    // each round, cleared, and the next round finds it empty.
    Scratch<int> inner(pools);
    EXPECT_TRUE(inner->Empty());
    inner->Add(i);
  }
  EXPECT_EQ(outer->Count(), 1);
}

TEST(BattleContext, CountsIdsAndRepeatsItsNumbers) {
  BattleContext one(30, 77), other(30, 77);
  EXPECT_EQ(one.deltaTime, FP::One / 30);
  EXPECT_EQ(one.AllocNextSkillGID(), 1u);
  EXPECT_EQ(one.AllocNextSkillGID(), 2u);
  EXPECT_EQ(one.AllocNextHandleGID(), 1u);
  for (int i = 0; i < 100; ++i) EXPECT_EQ(one.Next(FP(-1), FP(i)), other.Next(FP(-1), FP(i)));
}

struct Item {
  uint32_t weight;
};
constexpr Item kLight{5}, kNothing{0}, kHeavy{20};
uint32_t WeightOf(const Item* item) { return item->weight; }

TEST(RandomUtil, PicksByWeight) {
  BattleContext context(30, 3);
  const OrderedList<const Item*> items{&kLight, &kNothing, &kHeavy};
  int heavy = 0;
  for (int i = 0; i < 1000; ++i) {
    OrderedList<const Item*> picked;
    const auto never = [](const Item*) { return false; };
    ASSERT_TRUE(RandomUtil::RandomItem(context, items, 2, WeightOf, never, picked, true));
    ASSERT_EQ(picked.Count(), 2);
    ASSERT_TRUE(picked[0] != picked[1] && !picked.Contains(&kNothing));
    heavy += picked[0] == &kHeavy;
  }
  // The running totals are 5, 5 and 25. A first draw below 5 picks kLight, one from 5 up picks
  // kHeavy: 20 of 25, or about 800 of 1000 rounds. kNothing has the same total as the item before
  // it, so it is never the first above a draw.
  EXPECT_NEAR(heavy, 800, 50);
  EXPECT_EQ(context.random.DrawCount(), 2000u);
}

TEST(RandomUtil, StopsWhenNoWeightIsLeft) {
  BattleContext context(30, 3);
  OrderedList<const Item*> picked{&kHeavy};
  const auto never = [](const Item*) { return false; };
  EXPECT_FALSE(RandomUtil::RandomItem(context, {&kLight, &kNothing}, 2, WeightOf, never, picked, false));
  // kHeavy was there before and isn't cleared. kLight joins it, which brings the sum from 5 to 0,
  // and the second round gives up.
  EXPECT_EQ(picked.Count(), 2);

  EXPECT_EQ(RandomUtil::RandomOneItem(context.random, OrderedList<const Item*>{}, WeightOf), nullptr);
  EXPECT_EQ(RandomUtil::RandomOneItem(context.random, OrderedList<const Item*>{&kNothing}, WeightOf), nullptr);
  // Only the draw of kLight counts. The two calls above ask for a number between 0 and 0, which
  // uses up no draw.
  EXPECT_EQ(context.random.DrawCount(), 1u);
  EXPECT_EQ(RandomUtil::RandomOneItem(context.random, OrderedList<const Item*>{&kNothing, &kLight}, WeightOf),
            &kLight);
}

}  // namespace
}  // namespace BattleCore
