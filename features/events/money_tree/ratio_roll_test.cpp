#include "features/events/money_tree/ratio_roll.h"

#include <gtest/gtest.h>

TEST(RatioRoll, AlwaysEndsWithTheTrueRatio) {
  struct {
    uint32_t Paid, Got;
    float Lowest, Highest;
    int32_t Loops, Total;
    float Result;
  } cases[] = {{1000, 2349, 1, 3, 3, 76, 2.3f},
               {100, 200, 1.2f, 2, 0, 8, 2},  // the highest one can be reached, too
               {100, 900, 1, 3, 3, 83, 9},    // other diamonds have come with it
               {0, 500, 1, 1, 0, 0, 0}};      // the shop doesn't know the goods any more
  for (const auto& each : cases) {
    const RatioRoll roll(each.Paid, each.Got, each.Lowest, each.Highest, each.Loops);
    EXPECT_EQ(roll.Total(), each.Total) << each.Got;
    EXPECT_FLOAT_EQ(roll.At(0), each.Lowest) << each.Got;
    EXPECT_FLOAT_EQ(roll.At(1), each.Result) << each.Got;
  }
}
