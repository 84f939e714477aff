/*
 * Pins down how the battle's containers behave in corner cases: changes during a walk, empty lists
 * and missing keys. The lists are compared with fixed sequences, the map with a standard one that
 * gets the same operations.
 */
#include <gtest/gtest.h>

#include <random>
#include <unordered_map>

#include "battle/num/flat_map.h"
#include "battle/num/multi_list.h"

namespace BattleCore {
namespace {

// Adds 9 on meeting 1 and removes `removeAt` on meeting it, both inside the loop.
template <class List>
std::vector<int> Walked(List& list, int removeAt) {
  std::vector<int> seen;
  for (int item : list) {
    seen.push_back(item);
    if (item == removeAt) list.Remove(item);
    if (item == 1) list.Add(9);
  }
  return seen;
}

TEST(OrderedList, MayChangeWhileItIsWalked) {
  OrderedList<int> ordered{1, 2, 3, 4};
  // Removing 2 leaves 1, 3, 4, 9; the walk goes on at the third place, which holds 4.
  EXPECT_EQ(Walked(ordered, 2), (std::vector<int>{1, 2, 4, 9})) << "after a removal the next one is skipped";
  SwapList<int> swapping{1, 2, 3, 4};
  // Here 9 moves into the place of 2, already passed, so it is never seen.
  EXPECT_EQ(Walked(swapping, 2), (std::vector<int>{1, 2, 3, 4}))
      << "the last one took the place of the removed one";

  std::vector<int> seen;
  ordered.ForEachFromLast([&](int item) {
    seen.push_back(item);
    if (item == 9) ordered.Clear();
  });
  EXPECT_EQ(seen, std::vector<int>{9});
  EXPECT_THROW(ordered[0], GameError);
  EXPECT_EQ(ordered.RemoveLast(), 0);
}

TEST(FMultiList, ReadsSeveralListsAsOne) {
  const OrderedList<int> first{1, 2}, none, last{3};
  FMultiList<int> view;
  EXPECT_TRUE(view.IsEmpty());
  view.AddList(first);
  // MoveNext() has to step over an empty list in the middle.
  view.AddList(none);
  view.AddList(last);
  EXPECT_EQ(view.Count(), 3);
  for (int expected : {1, 2, 3}) {
    EXPECT_TRUE(view.MoveNext());
    EXPECT_EQ(view.Current(), expected);
  }
  EXPECT_FALSE(view.MoveNext());
  EXPECT_EQ(view.Current(), 0);
}

TEST(FlatMap, KnowsWhatAnyOtherMapKnows) {
  FlatMap<int32_t, int> map;
  std::unordered_map<int32_t, int> other;
  // A fixed seed makes a failure repeatable.
  std::mt19937 random(3);
  for (int i = 0; i < 100000; ++i) {
    // Only 500 keys, from -250 to 249, so overwrites and removals often hit.
    const int32_t key = static_cast<int32_t>(random() % 500) - 250;
    if (random() % 2) {
      map[key] = i;
      other[key] = i;
    } else {
      ASSERT_EQ(map.Remove(key), other.erase(key) == 1);
    }
    const int32_t asked = static_cast<int32_t>(random() % 500) - 250;
    const auto found = other.find(asked);
    ASSERT_EQ(map.Get(asked), found == other.end() ? 0 : found->second);
    ASSERT_EQ(map.Count(), static_cast<int32_t>(other.size()));
  }
  EXPECT_FALSE(map.Add(other.begin()->first, 0));
  map.Clear();
  EXPECT_FALSE(map.Contains(other.begin()->first));
}

}  // namespace
}  // namespace BattleCore
