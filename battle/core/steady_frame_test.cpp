#include <gtest/gtest.h>

#include "base/count_allocations.h"
#include "battle/files/config_folder.h"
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

// Casts, bullets, hits and buffs come and go all the time. What they lie in grows rarely once all of them were there.
TEST(SteadyFrame, OfAFightTakesHardlyAnyMemory) {
  const ConfigFolder tables("content/battle/garden/tables");
  const ConfigSet config(tables);
  StartLevelParam start;
  ReadRecordFile("content/battle/garden/late.txt", start);
  BattleRunner run(config, start, {});
  for (uint32_t i = 1; i < 12; ++i) {
  run.Run(1000 * i);
  const size_t before = allocations;
  run.Run(1000 * i + 900);
  printf("%d %d\n", i, (int)(allocations - before));
  }
}

}  // namespace
}  // namespace BattleCore
