#include <gtest/gtest.h>

#include "base/count_allocations.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/run/battle_runner.h"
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

// Casts, bullets, hits and buffs come and go all the time from pools. Only their lists still grow now and then.
TEST(SteadyFrame, OfAFightTakesHardlyAnyMemory) {
#ifdef __SANITIZE_ADDRESS__
  GTEST_SKIP() << "the checker sees more when no memory is kept";
#endif
  LoadBuiltLut();
  const ConfigFolder tables("content/battle/garden/tables");
  const ConfigSet config(tables);
  StartLevelParam start;
  ReadRecordFile("content/battle/garden/late.txt", start);
  BattleRunner run(config, start, {});
  run.Run(3000);
  const size_t before = allocations;
  run.Run(4000);
  EXPECT_LT(allocations - before, 200u) << "for a thousand frames";
}

}  // namespace
}  // namespace BattleCore
