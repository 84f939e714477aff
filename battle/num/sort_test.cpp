/*
 * Checks the sorts of CollectionsUtil on made-up lists; where entries have an id, it is their
 * first position. Some tests pin down the exact places of equal entries, the others check order,
 * the number of comparisons and that nothing is lost. Random lists are seeded with their length,
 * so the length alone is enough to build one again.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "battle/num/collections_util.h"
#include "battle/num/state_hash.h"

namespace BattleCore {
namespace {

struct Entry {
  int key;
  int id;
  bool operator==(const Entry&) const = default;
};
// Keys here are small, so the difference can't overflow.
int ByKey(const Entry& a, const Entry& b) { return a.key - b.key; }

OrderedList<Entry> Keys(std::initializer_list<int> keys) {
  OrderedList<Entry> list;
  // Count() is read before the entry goes in, so the ids run 0, 1, 2.
  for (int key : keys) list.Add({key, list.Count()});
  return list;
}

std::vector<int> Ids(const OrderedList<Entry>& list) {
  std::vector<int> ids;
  for (const Entry& entry : list) ids.push_back(entry.id);
  return ids;
}

OrderedList<Entry> Random(int count, int differentKeys, uint32_t seed) {
  // The standard fixes the numbers of this generator but not those of its distributions; hence the
  // plain remainder below.
  std::mt19937 random(seed);
  OrderedList<Entry> list;
  for (int i = 0; i < count; ++i) list.Add({static_cast<int>(random() % differentKeys), i});
  return list;
}

bool InOrder(std::span<const Entry> items) {
  return std::is_sorted(items.begin(), items.end(), [](const Entry& a, const Entry& b) { return a.key < b.key; });
}

// Worked out by hand: equal entries change places, and the server's do in the same way.
TEST(Sort, EqualEntriesEndWhereTheStepsPutThem) {
  OrderedList<Entry> three = Keys({2, 2, 1});
  CollectionsUtil::Sort(three, ByKey);
  // A stable sort would give 2, 0, 1.
  EXPECT_EQ(Ids(three), (std::vector<int>{2, 1, 0}));

  OrderedList<Entry> four = Keys({2, 2, 1, 1});
  CollectionsUtil::Sort(four, ByKey);
  EXPECT_EQ(Ids(four), (std::vector<int>{2, 3, 0, 1})) << "short lists are sorted by insertion";

  // From 17 entries on the list is split: the pivot steps aside, mirrored places change, the pivot comes back.
  OrderedList<Entry> many = Keys({0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0});
  CollectionsUtil::Sort(many, ByKey);
  // Id 8 is the pivot and trades with id 15; then indices 1 and 14, 2 and 13, up to 7 and 8 trade,
  // and the pivot returns to index 8 in exchange for id 7.
  EXPECT_EQ(Ids(many), (std::vector<int>{0, 14, 13, 12, 11, 10, 9, 15, 8, 6, 5, 4, 3, 2, 1, 7, 16}));

  OrderedList<Entry> quick = Keys({3, 1, 3, 2});
  CollectionsUtil::QuickSort(quick, 0, 3, ByKey);
  EXPECT_EQ(Ids(quick), (std::vector<int>{1, 3, 2, 0}));
}

TEST(Sort, EveryListComesOutInOrder) {
  for (int count = 0; count < 400; ++count) {
    for (int keys : {1, 3, 1000}) {
      OrderedList<Entry> whole = Random(count, keys, count), part = whole;
      CollectionsUtil::Sort(whole, ByKey);
      ASSERT_TRUE(InOrder(whole.Items())) << count;

      const int k = count / 3;
      CollectionsUtil::SortTopK(part, k, ByKey);
      ASSERT_TRUE(InOrder(part.Items().first(k))) << count;
      // Only keys are compared, as equal entries may end in other places than after a full sort.
      for (int i = 0; i < k; ++i) ASSERT_EQ(part[i].key, whole[i].key) << count;
    }
  }
}

// A list made to defeat the quick sort: each pivot turns out to be among the largest left.
TEST(Sort, BadListsAreFinishedByTheHeap) {
  constexpr int kCount = 4000, kGas = kCount;
  std::vector<int> values(kCount, kGas);
  int solid = 0, candidate = 0;
  int64_t comparisons = 0;
  // kGas means undecided and is above every decided value, 0 to 3999. When two undecided entries
  // meet, one gets the next number, which agrees with all answers given before.
  const auto spiteful = [&](int a, int b) {
    ++comparisons;
    if (values[a] == kGas && values[b] == kGas) values[a == candidate ? a : b] = solid++;
    if (values[a] == kGas) candidate = a;
    if (values[b] == kGas) candidate = b;
    return values[a] - values[b];
  };
  OrderedList<int> list;
  for (int i = 0; i < kCount; ++i) list.Add(i);
  CollectionsUtil::Sort(list, spiteful);
  // Comparing every pair would take about 8 million calls.
  EXPECT_LT(comparisons, 400000);
  for (int i = 1; i < kCount; ++i) ASSERT_LE(values[list[i - 1]], values[list[i]]);
}

// Stone, paper, scissors: no order is right, but all entries must be there and the sort must end.
TEST(Sort, ContradictingComparisonsNeitherHangNorLoseEntries) {
  // 1 beats 0, 2 beats 1 and 0 beats 2: (0 - 2 + 4) % 3 - 1 is 1. The 4 keeps the remainder from
  // going negative.
  const auto circle = [](const Entry& a, const Entry& b) { return (a.key - b.key + 4) % 3 - 1; };
  // 0 equals 1 and 1 equals 2, yet 0 is less than 2.
  const auto nearly = [](const Entry& a, const Entry& b) {
    return std::abs(a.key - b.key) < 2 ? 0 : a.key - b.key;
  };
  for (int count = 1; count < 300; ++count) {
    for (int k : {1, count / 2, count - 1, count}) {
      OrderedList<Entry> round = Random(count, 3, count), vague = Random(count, 9, count);
      CollectionsUtil::SortTopK(round, k, circle);
      CollectionsUtil::SortTopK(vague, k, nearly);
      for (OrderedList<Entry>* list : {&round, &vague}) {
        std::vector<int> ids = Ids(*list);
        std::sort(ids.begin(), ids.end());
        // Once sorted, the ids must be 0 to count - 1; a lost or doubled one breaks the row.
        for (int i = 0; i < count; ++i) ASSERT_EQ(ids[i], i);
      }
    }
  }
}

}  // namespace
}  // namespace BattleCore
