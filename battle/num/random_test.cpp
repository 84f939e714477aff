#include <gtest/gtest.h>

#include "battle/num/ts_random.h"

namespace BattleCore {
namespace {

TEST(TSRandom, GivesThePublishedNumbers) {
  TSRandom random(5489);
  EXPECT_EQ(random.Next(), 1749605806);
  for (int i = 2; i < 10000; ++i) random.Next();
  EXPECT_EQ(random.Next(), static_cast<int32_t>(4123659995u >> 1));
}

TEST(TSRandom, DrawsOnceOrNotAtAll) {
  TSRandom random(1);
  EXPECT_EQ(random.Next(5, 5), 5);
  EXPECT_EQ(random.Next(FP(3), FP(3)), FP(3));
  EXPECT_EQ(random.RandomInsideCircle(0), TSVector2::zeroVector);
  EXPECT_EQ(random.DrawCount(), 0u);

  EXPECT_EQ(random.Next(0, 1), 0);
  random.Next01();
  EXPECT_EQ(random.DrawCount(), 2u);
  random.RandomInsideCircle(1);
  EXPECT_EQ(random.DrawCount(), 4u);

  TSRandom one(9), other(9);
  for (int i = 0; i < 1000; ++i) {
    const int32_t number = one.Next(10, 0);
    EXPECT_EQ(number, other.Next(0, 10));
    EXPECT_TRUE(number >= 0 && number < 10);
  }
}

// This seed draws the largest number first. A chance of 1 must not fail by it: compare with "greater", not "at
// least".
TEST(TSRandom, CanGoOneStepAboveTheUpperBound) {
  TSRandom random(726175548);
  EXPECT_EQ(random.Next01(), FP::One + FP::Precision);
}

}  // namespace
}  // namespace BattleCore
