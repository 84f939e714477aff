/*
 * Checks FP bit by bit against slow, separately written forms of product, quotient and root, then
 * against fixed tables of raw values. Numbers supplies the same operands to both sides, and a
 * failure prints them raw. The tables pin the constants and the behaviour at the limits. The last
 * tests cover the float conversions and the neighbours TSMath and BigNumber.
 */
#include "battle/num/fp.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "base/error.h"
#include "battle/num/big_number.h"
#include "battle/num/ts_math.h"

namespace BattleCore {
namespace {

// The slow forms below are what other clients and the server run: results must be the same to the last bit.

int64_t SlowProduct(int64_t x, int64_t y) {
  // The high halves are sign-extended and wrap; the low product keeps only what lies above bit 32,
  // which rounds toward minus infinity. Raw -1 times raw 2^31 gives -2^31 + (2^31 - 1) = -1.
  const uint64_t xLow = x & 0xFFFFFFFF, yLow = y & 0xFFFFFFFF;
  const uint64_t xHigh = x >> 32, yHigh = y >> 32;
  return xHigh * y + yHigh * xLow + (xLow * yLow >> 32);
}

// Long division on the magnitudes, with one binary place more than the result keeps, to round by.
// For 1 / 10 eight groups of four zero bits are stripped, leaving divider 10 and place 1; then
// 2^33 / 10 is 858993459, and (858993459 + 1) >> 1 is 429496730.
int64_t SlowQuotient(int64_t x, int64_t y) {
  const int64_t largest = INT64_MAX - 1, smallest = INT64_MIN + 2;
  if (y == 0) return x > 0 ? largest : x < 0 ? smallest : 0;
  uint64_t rest = x < 0 ? 0 - static_cast<uint64_t>(x) : x, divider = y < 0 ? 0 - static_cast<uint64_t>(y) : y;
  uint64_t quotient = 0;
  int place = 33;
  while (divider % 16 == 0 && place >= 4) divider >>= 4, place -= 4;
  while (rest != 0 && place >= 0) {
    const int shift = std::min(std::countl_zero(rest), place);
    rest <<= shift;
    place -= shift;
    const uint64_t digit = rest / divider;
    rest %= divider;
    quotient += digit << place;
    // Bits that the shift by place pushes out of 64 mean the quotient is too large, so it stops at
    // the limit of its sign.
    if (digit & ~(0xFFFFFFFFFFFFFFFFull >> place)) return (x ^ y) >= 0 ? largest : smallest;
    rest <<= 1;
    --place;
  }
  const int64_t result = (quotient + 1) >> 1;
  return (x ^ y) < 0 ? -result : result;
}

int64_t SlowRoot(int64_t x) {
  uint64_t rest = x, result = 0, bit = 1ull << 62;
  while (bit > rest) bit >>= 2;
  for (int pass = 0; pass < 2; ++pass) {
    for (; bit != 0; bit >>= 2) {
      if (rest >= result + bit) {
        rest -= result + bit;
        result = (result >> 1) + bit;
      } else {
        result >>= 1;
      }
    }
    if (pass == 1) break;
    // A rest of more than 32 bits would lose its top in the shift, so the first half step of the
    // root is taken here, before the shift.
    if (rest > 0xFFFFFFFF) {
      rest = ((rest - result) << 32) - 0x80000000;
      result = (result << 32) + 0x80000000;
    } else {
      rest <<= 32;
      result <<= 32;
    }
    bit = 1 << 30;
  }
  // The root rounds up from (root + 1/2)^2 = root^2 + root + 1/4, so a whole rest must be larger
  // than the root.
  return result + (rest > result);
}

// Numbers of every size, and those around powers of two, where carries and limits lie.
struct Numbers {
  std::mt19937_64 random{7};
  int64_t Next() {
    const uint64_t size = random() % 64;
    const uint64_t kind = random() % 8;
    const uint64_t value = kind == 0 ? (1ull << size) + random() % 5 - 2 : random() >> size;
    return static_cast<int64_t>(random() % 2 ? value : 0 - value);
  }
};

TEST(FP, CalculatesLikeTheSlowForms) {
  Numbers numbers;
  for (int i = 0; i < 300000; ++i) {
    const int64_t x = numbers.Next(), y = numbers.Next();
    const FP a = FP::FromRaw(x), b = FP::FromRaw(y);
    ASSERT_EQ((a * b).RawValue(), SlowProduct(x, y)) << x << " * " << y;
    ASSERT_EQ((a / b).RawValue(), SlowQuotient(x, y)) << x << " / " << y;
    // Sqrt raises an error for negative numbers, so the sign bit is cleared.
    const int64_t positive = x & INT64_MAX;
    ASSERT_EQ(FP::Sqrt(FP::FromRaw(positive)).RawValue(), SlowRoot(positive)) << "root of " << positive;
  }
}

// Rounding shows in these values: 2^32 / 10000 is 429496.73, so EN4 is 429497, while EN7 goes from
// 429.497 down to 429.
TEST(FP, ConstantsHaveTheirAgreedRawValues) {
  const std::pair<FP, int64_t> table[] = {
      {FP::MaxValue, 0x7FFFFFFFFFFFFFFE},
      {FP::MinValue, INT64_MIN + 2},
      {FP::EN1, 429496730},
      {FP::EN2, 42949673},
      {FP::EN3, 4294967},
      {FP::EN4, 429497},
      {FP::EN5, 42950},
      {FP::EN6, 4295},
      {FP::EN7, 429},
      {FP::EN8, 43},
      {FP::EN9, 4},
      {FP::Deg2Rad, 74961321},
      {FP::Rad2Deg, 246083499217},
      {FP::LutInterval, 562946081331096},
  };
  for (const auto& [value, raw] : table) EXPECT_EQ(value.RawValue(), raw);
}

// MaxValue * 2 wraps from raw 2^64 - 4 to -4, and MaxValue plus two steps lands on the raw value
// of NaN, which compares like a plain number.
TEST(FP, KeepsItsRulesAtTheEdges) {
  const FP raw1 = FP::Precision, lowest = FP::NaN, half = FP::Half;
  const std::pair<FP, FP> table[] = {
      {-raw1 * half, -raw1},
      {FP::MaxValue * 2, FP::FromRaw(-4)},
      {FP::MaxValue + FP::FromRaw(2), lowest},
      {-lowest, FP::MaxValue},
      {FP::Abs(lowest), FP::MaxValue},
      {lowest % -raw1, 0},
      {FP(5) % 0, 5},
      {FP(-7) % 2, -1},
      {FP::Floor(-half), -1},
      {FP::Ceiling(-half - 1), -1},
      {FP::Ceiling(2), 2},
      {FP::Round(half), 0},
      {FP::Round(half + 1), 2},
      {FP::Round(half + 2), 2},
      {FP::Round(-half), 0},
      {FP::Round(-half - 1), -2},
      {FP::Round(half + raw1), 1},
      {FP::Sqrt(2), FP::FromRaw(6074001000)},
      {FP::Sqrt(FP::MaxValue), FP::FromRaw(199032864766430)},
      {FP::Sqrt(0), 0},
      {FP(3000000000u), FP(3000000000u - (1ll << 32))},
  };
  int row = 0;
  for (const auto& [result, expected] : table) {
    EXPECT_EQ(result.RawValue(), expected.RawValue()) << "row " << row;
    ++row;
  }
  EXPECT_EQ((-half).AsInt(), -1);
  EXPECT_EQ(FP::FromRaw(0x100000001).GetHashCode(), 0);
  EXPECT_THROW(FP::Sqrt(-raw1), GameError);
}

TEST(FP, ComesFromAndGoesToTheView) {
  EXPECT_EQ(FP::FromFloat(0.1f).RawValue(), 429496736);
  EXPECT_EQ(FP::FromFloat(-1e30f).RawValue(), INT64_MIN);
  EXPECT_EQ(FP::FromFloat(1e10f).RawValue(), INT64_MAX);
  EXPECT_EQ(FP::FromFloat(3e38f).RawValue(), INT64_MIN);  // too large even before the conversion
  EXPECT_EQ(FP::FromFloat(std::nanf("")).RawValue(), 0);
  EXPECT_EQ(FP::One.AsFloat(), 1.0f);
  EXPECT_EQ((-FP::Half).AsDouble(), -0.5);
  EXPECT_EQ((FP(7) / 2).ToString(), "3.5");
}

TEST(TSMath, ClampsTheLowerBoundFirst) {
  EXPECT_EQ(TSMath::Clamp(5, 10, 0), FP(10));
  EXPECT_EQ(TSMath::Clamp01(2), FP::One);
  EXPECT_EQ(TSMath::Lerp(2, 4, FP::Half), FP(3));
}

// FP(7) / 10 has raw 3006477107, just under 0.7, so its four decimals are 0.6999 and 10000 becomes
// 6999. 7000 * EN4 lies just above 0.7 and gives 7000.
TEST(BigNumber, CountsFourDecimalsOfAFactor) {
  const struct {
    BigNumber amount;
    FP factor;
    int64_t result;
  } table[] = {
      {1000, FP(3) / 2, 1500},
      {3, FP(33333) / 100000, 0},
      {12345, FP(12345) / 100000, 1523},
      {-7, FP(3) / 2, -10},
      {10, -FP::Half, -5},
      {3, -FP::Half, -2},
      {100, FP(100009) / 100000, 100},
      {10000, FP(7) / 10, 6999},
      {10000, 7000 * FP::EN4, 7000},
  };
  for (const auto& row : table) EXPECT_EQ((row.amount * row.factor).AsLong(), row.result);
  EXPECT_EQ(BigNumber(3000000000).AsInt(), -1294967296);
  EXPECT_EQ(BigNumber(-FP::Half).AsLong(), -1);
}

}  // namespace
}  // namespace BattleCore
