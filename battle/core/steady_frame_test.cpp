#include <gtest/gtest.h>

#include "base/count_allocations.h"
#include "battle/testing/crowd.h"

namespace BattleCore {
namespace {

TEST(SteadyFrame, TakesNoMemory) {
  Crowd crowd(30);
  const TSVector before = crowd.monsters[7]->Position();
  const size_t count = allocations;
  crowd.world.Frames(1000);
  EXPECT_EQ(allocations, count);
  EXPECT_FALSE(crowd.monsters[7]->Position() == before) << "nobody walks";
}

}  // namespace
}  // namespace BattleCore
