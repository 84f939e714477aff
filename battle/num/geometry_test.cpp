/*
 * Compares the angle functions, vectors and quaternions with the standard math functions or with
 * values known beforehand. The tests share one set of sine and tangent tables, loaded once before
 * the first of them, so a test that lost the tables would break the others. Results that must be a
 * table entry or an untouched input are compared exactly; where rounding is expected, ExpectNear
 * or a bound for the function is used.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "base/error.h"
#include "battle/lut/built_lut.h"
#include "battle/num/fix64_lut.h"
#include "battle/num/ts_quaternion.h"

namespace BattleCore {
namespace {

class Geometry : public testing::Test {
 protected:
  static void SetUpTestSuite() { LoadBuiltLut(); }
};

void ExpectNear(TSVector value, TSVector expected) {
  const TSVector off = value - expected;
  const FP near = 2 * FP::EN5;
  EXPECT_TRUE(FP::Abs(off.x) < near && FP::Abs(off.y) < near && FP::Abs(off.z) < near)
      << value.x.AsDouble() << " " << value.y.AsDouble() << " " << value.z.AsDouble();
}

TEST_F(Geometry, AnglesAreAsExactAsTheTables) {
  double worst[6] = {};
  const auto note = [&](int which, FP value, double exact) {
    worst[which] = std::max(worst[which], std::abs(value.AsDouble() - exact));
  };
  // x runs from -10 to 10 radians, over one and a half turns each way, and ratio from -1 to 1, the
  // whole range of Acos and Asin.
  for (int i = -3000; i <= 3000; ++i) {
    const FP x = FP(i) / 300;
    const double exact = x.AsDouble();
    note(0, FP::Sin(x), std::sin(exact));
    note(1, FP::Cos(x), std::cos(exact));
    note(2, FP::FastSin(x), std::sin(exact));
    note(2, FP::FastCos(x), std::cos(exact));
    // Near a quarter turn the tangent is too steep for one bound, so only angles where its slope
    // is below 4 count.
    if (std::abs(std::cos(exact)) > 0.5) note(3, FP::Tan(x), std::tan(exact));
    note(4, FP::Atan(x), std::atan(exact));
    const FP ratio = x / 10;
    note(4, FP::Acos(ratio), std::acos(ratio.AsDouble()));
    note(4, FP::Asin(ratio), std::asin(ratio.AsDouble()));
    if (i != 0) note(5, FP::Atan2(x, 1 - x), std::atan2(exact, 1 - exact));
  }
  // Entries lie about 1 / 131071 radian apart, so the nearest one is off by up to 3.8e-6. FastSin
  // cuts its index down and needs more room; Tan interpolates and needs far less. Atan2 uses a
  // short formula that is about 0.004 off at 45 degrees.
  const double allowed[6] = {4e-6, 4e-6, 1.2e-5, 6e-8, 2e-8, 5e-3};
  for (int i = 0; i < 6; ++i) EXPECT_LT(worst[i], allowed[i]) << "function " << i;
}

TEST_F(Geometry, QuarterTurnsMeetTheEndsOfTheTables) {
  EXPECT_EQ(FP::Sin(0), FP::Zero);
  EXPECT_EQ(FP::Sin(FP::PiOver2), FP::One);
  EXPECT_EQ(FP::Sin(-FP::PiOver2), -FP::One);
  EXPECT_EQ(FP::Cos(0), FP::One);
  EXPECT_EQ(FP::FastSin(FP::PiOver2 - FP::Precision), FP::One);
  // A rest of exactly PiOver2 isn't folded over, so the tangent stays positive and comes from the
  // last entry.
  EXPECT_GT(FP::Tan(FP::PiOver2), FP(100000));
  EXPECT_EQ(FP::Atan2(0, -1), FP::Pi);
  EXPECT_EQ(FP::Atan2(-1, 0), -FP::PiOver2);
  EXPECT_EQ(FP::Acos(2), FP::Zero);
  EXPECT_EQ(FP::Acos(-1), FP::Pi);
  EXPECT_EQ(FP::Acos(0), FP::PiOver2);
}

// Every angle must find an entry: the checked builds would report a read beside the tables.
TEST_F(Geometry, NoAngleLeavesTheTables) {
  for (int64_t i = 0; i < 400000; ++i) {
    // These angles stay within 1000 raw steps of the quarter turns 0 to 4, where the folding
    // switches; the far ones jump across the whole 64-bit range.
    const FP near = FP::FromRaw((i % 5) * FP::L_PI_OVER_2 + i / 5 % 2000 - 1000);
    const FP far = FP::FromRaw(static_cast<int64_t>(i * 0x9E3779B97F4A7C15ull));
    for (FP x : {near, far}) {
      ASSERT_LE(FP::Abs(FP::Sin(x)), FP::One);
      ASSERT_LE(FP::Abs(FP::FastCos(x)), FP::One);
      FP::Tan(x);
    }
  }
}

// A refused load must leave the shared tables alone, because Sin raises an error once they are
// empty.
TEST_F(Geometry, RefusesBrokenTables) {
  std::string bytes(3294200, '\0');
  EXPECT_THROW(Fix64LutData::LoadLut(bytes), GameError);
  EXPECT_THROW(Fix64LutData::LoadLut(""), GameError);
  EXPECT_EQ(FP::Sin(FP::PiOver2), FP::One) << "the old tables stay";
}

TEST_F(Geometry, VectorsCalculate) {
  const TSVector a(1, 2, 3);
  EXPECT_EQ(TSVector::Cross(TSVector::right, TSVector::up), TSVector::forward);
  EXPECT_EQ(TSVector::Cross(TSVector::up, TSVector::right), TSVector::back);
  EXPECT_EQ(TSVector::Lerp(TSVector::zero, a, 2), a * 2);
  EXPECT_EQ(TSVector::Reflect(TSVector(1, -1, 0), TSVector::up), TSVector(1, 1, 0));
  EXPECT_EQ(TSVector(1, 0, -1) / 0, TSVector(FP::MaxValue, 0, FP::MinValue));
  EXPECT_EQ(TSVector::Distance(a, TSVector(4, 2, 7)), FP(5));
  EXPECT_TRUE(TSVector(3 * FP::EN2, 0, 0).IsNearlyZero());
  EXPECT_FALSE(TSVector(4 * FP::EN2, 0, 0).IsNearlyZero());
  // Despite its name this gives the squared length: 25, not 5.
  EXPECT_EQ(TSVector2(3, 4).sqrtMagnitude(), FP(25));
  EXPECT_EQ(TSVector2(FP(3) / 2, FP(3) / 2).GetHashCode(), 3);
  EXPECT_EQ(TSVector(1, 0, FP(-5) / 2).ToString(), "(1.0, 0.0, -2.5)");
  EXPECT_EQ(TSVector4(1, 0, FP(-5) / 2, 3).ToString(), "(1.0, 0.0, -2.5, 3.0)");
  EXPECT_EQ(TSVector4(1), TSVector4::one);
}

TEST_F(Geometry, ShortVectorsStayAsTheyAre) {
  EXPECT_EQ(TSVector::zero.normalized(), TSVector::zero);
  // A squared length of 4 raw steps is just enough for TSVector, and not for TSVector2, which needs 43.
  const FP side = FP::FromRaw(131072);
  ASSERT_EQ((side * side).RawValue(), 4);
  // The three ways to normalize have different thresholds: this one scales the vector to length
  // one, the next two hand the same vector back unchanged.
  EXPECT_EQ(TSVector(side, 0, 0).normalized(), TSVector::right);
  EXPECT_EQ(TSVector2(side, 0).normalized(), TSVector2(side, 0));
  EXPECT_EQ(TSVecterNormalizeUtil::TSVectorNormalized({side, 0, 0}), TSVector(side, 0, 0));
  ExpectNear(TSVector(3, 0, 4).normalized(), {FP(3) / 5, 0, FP(4) / 5});
}

TEST_F(Geometry, DirectionsTurn) {
  ExpectNear(TSQuaternionUtil::RotateYAxis(TSVector::forward, 90), TSVector::right);
  ExpectNear(TSQuaternionUtil::RotateYAxis(TSVector::right, 90), TSVector::back);
  EXPECT_EQ(TSQuaternionUtil::RotateYAxis(TSVector(5, 6, 7), 0), TSVector(5, 6, 7));
  // These degrees count from right toward forward, while RotateYAxis turns forward toward right: a
  // turn by 90 takes the degree from 90 to 0.
  EXPECT_EQ(FP::Round(TSQuaternionUtil::DirToYAxisDegree(TSVector::forward)), FP(90));
  EXPECT_EQ(TSQuaternionUtil::DirToYAxisDegree(TSVector::right), FP::Zero);

  EXPECT_EQ(TSQuaternion::LookRotation(TSVector::forward), TSQuaternion::identity);
  EXPECT_EQ(TSQuaternion::identity * TSVector(1, 2, 3), TSVector(1, 2, 3));
  EXPECT_NO_THROW(TSQuaternion::LookRotation(TSVector::zero));
  // Each direction takes another way through the matrix.
  for (TSVector way : {TSVector(1, 2, 3), TSVector(-1, 0, -5), TSVector(5, 1, -9), TSVector(0, -4, 1)}) {
    ExpectNear(TSQuaternion::LookRotation(way) * TSVector::forward, way.normalized());
  }

  const FP half = FP::Sqrt(FP::Half);
  ExpectNear(TSVector::RotateTowards(TSVector::forward, TSVector::right, 45), {half, 0, half});
  // A turn larger than the angle between the two directions stops at the target.
  ExpectNear(TSVector::RotateTowards(TSVector::forward, TSVector::right, 360), TSVector::right);
}

}  // namespace
}  // namespace BattleCore
