/*
 * Checks how texts are numbered and how an object pool reuses what was freed. Both work on state
 * that the whole process shares, so the expected numbers and the list with a single pool hold only
 * if nothing else has used them before.
 */
#include <gtest/gtest.h>

#include "core/util/game_mem_pool.h"
#include "core/util/string_id.h"

namespace {
TEST(StringId, NumbersTextsInTheOrderOfTheirFirstUse) {
  EXPECT_EQ(StringId::StringToHash("a.b"), 1);
  EXPECT_EQ(StringId::StringToHash("a.B"), 2);
  EXPECT_EQ(StringId::StringToHash("a.b"), 1);
  EXPECT_EQ(StringId::HashToString(2), "a.B");
  for (int unknown : {-1, 0, 3}) EXPECT_EQ(StringId::HashToString(unknown), "");
}

struct Number : IMemPoolObject {
  void InitFromPool() override { ++Inits; }
  void Destroy() override { ++Destroys; }
  bool NeedCallClearPool() override { return true; }
  void OnClearPool() override { ++Cleared; }
  int Inits = 0;
  int Destroys = 0;
  static inline int Cleared = 0;
};

TEST(GameMemPool, HandsOutTheLastFreedObjectAgain) {
  auto& pool = GameMemPool<Number>::Instance();
  EXPECT_EQ(VqMemPoolMgr::Instance().ListPool(), std::vector<VqMemPoolBase*>{&pool});
  pool.ClearPool();
  Number* a = pool.Alloc();
  Number* b = pool.Alloc();
  pool.Free(a);
  pool.Free(b);
  pool.Free(nullptr);
  EXPECT_EQ(pool.Alloc(), b);
  // Handed out twice, but freed only once up to here.
  EXPECT_EQ(b->Inits, 2);
  EXPECT_EQ(b->Destroys, 1);
  pool.Free(b);
  pool.ClearPool();
  // Both objects lie in the pool again by now, so each is counted once.
  EXPECT_EQ(Number::Cleared, 2);
}
}  // namespace
