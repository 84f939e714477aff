#include <gtest/gtest.h>

#include <thread>

#include "battle/lut/built_lut.h"
#include "battle/run/battle_runner.h"
#include "battle/run/text_tables.h"

namespace BattleCore {
namespace {

const std::string kFolder = "battle/run/skeleton_level";

const ConfigSet& Config() {
  static const TextTables tables(kFolder);
  static const ConfigSet config(tables);
  return config;
}

struct Played {
  bool win;
  uint32_t frames;
  uint64_t hashes;  // of all frames

  friend bool operator==(const Played&, const Played&) = default;
};

Played Play(int32_t hp, int32_t seed = 1) {
  StartLevelParam start = ReadStartParam(kFolder + "/start.txt");
  start.m_battlePlayerCreateParam[0].m_baseAttrData.Hp = hp;
  BattleRunner run(Config(), start, 30, seed);
  uint64_t hashes = 0;
  while (!run.IsOver()) {
    run.Run(run.step.CurrFrameId() + 1);
    hashes = hashes * 31 + run.battle.StateHash();
  }
  return {run.battle.IsBattleWin, run.step.CurrFrameId(), hashes};
}

class SkeletonLevel : public testing::Test {
 protected:
  static void SetUpTestSuite() { LoadBuiltLut(); }
};

TEST_F(SkeletonLevel, IsWonWithHitPointsAndLostWithout) {
  const Played won = Play(100);
  EXPECT_TRUE(won.win);
  EXPECT_EQ(won.frames, 63u) << "two seconds after the last wave";
  const Played lost = Play(0);
  EXPECT_FALSE(lost.win);
  EXPECT_EQ(lost.frames, 1u);
}

TEST_F(SkeletonLevel, IsTheSameAloneAndBesideSevenOthers) {
  const Played alone = Play(100);
  std::vector<Played> beside(8);
  std::vector<std::thread> threads;
  for (Played& each : beside) threads.emplace_back([&each] { each = Play(100); });
  for (std::thread& thread : threads) thread.join();
  for (const Played& each : beside) EXPECT_EQ(each, alone);
  EXPECT_NE(Play(99), alone) << "a hash that never differs tells nothing";
}

}  // namespace
}  // namespace BattleCore
