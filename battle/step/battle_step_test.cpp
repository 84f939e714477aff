/*
 * Drives the steps with a clock set by hand and counts the frames that each update plays. A frame
 * of the test world lasts about 1/30 of a second, which the expected numbers rest on.
 */
#include "battle/step/battle_step.h"

#include <gtest/gtest.h>

#include "battle/command/input_recording.h"
#include "battle/core/battle.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

struct Clock {
  double now = 100;
  double Now() const { return now; }
};

// How many frames one update plays after so many seconds more.
uint32_t Update(BattleStep& step, Clock& clock, double seconds) {
  const uint32_t before = step.CurrFrameId();
  clock.now += seconds;
  step.UpdateStep();
  return step.CurrFrameId() - before;
}

TEST(BattleStep, PlaysWhatIsDueAndKeepsTheRest) {
  TestWorld world;
  Clock clock;
  BattleStep step(BattleStep::Clock::Of<&Clock::Now>(&clock));
  EXPECT_EQ(Update(step, clock, 1), 0u) << "there is no battle yet";
  step.Init(world.Start());
  EXPECT_EQ(Update(step, clock, 1), 1u);
  EXPECT_EQ(Update(step, clock, 0.02f), 0u);
  EXPECT_EQ(Update(step, clock, 0.02f), 1u);
  EXPECT_EQ(Update(step, clock, 0.11f), 3u);
  // The remainder goes along with the pause: about 0.017 seconds were left over, which with the
  // next 0.03 would already make a frame.
  clock.now += 50;
  step.RecoverFrameTime();
  EXPECT_EQ(Update(step, clock, 0.03f), 0u);
  EXPECT_EQ(Update(step, clock, 0.01f), 1u);
}

TEST(BattleStep, KeepsItsPaceForWeeks) {
  TestWorld world;
  // About 35 days in seconds. A float has steps of 0.25 there, longer than a frame.
  Clock clock{.now = 3e6};
  BattleStep step(BattleStep::Clock::Of<&Clock::Now>(&clock));
  step.Init(world.Start());
  Update(step, clock, 0);
  uint32_t frames = 0;
  for (int32_t i = 0; i < 600; ++i) frames += Update(step, clock, 1.0 / 60);
  EXPECT_NEAR(frames, 300, 1);
}

TEST(BattleStep, ReplaysCatchUpTenFramesAtMostAndEndWithTheRecord) {
  TestWorld world;
  Clock clock;
  InputCmdDataSet record;
  record.TotalRunFrameCount = 25;
  BattleVisitStep step(BattleStep::Clock::Of<&Clock::Now>(&clock));
  step.Init(world.Start());
  step.BindSource(record);
  step.RecoverFrameTime();
  EXPECT_EQ(Update(step, clock, 1), 10u);
  EXPECT_EQ(Update(step, clock, 0), 0u) << "the rest is dropped";
  step.SetVisitSpeed(2);
  EXPECT_EQ(Update(step, clock, 0.11f), 6u);
  // About 12 frames are due at double speed, but 16 of the 25 have been played.
  EXPECT_EQ(Update(step, clock, 0.2f), 9u);
  EXPECT_TRUE(step.IsSimFinish());
}

}  // namespace
}  // namespace BattleCore
