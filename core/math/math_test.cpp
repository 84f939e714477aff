/*
 * Checks the rounding rules, and that a vector has separate limits for counting as zero and for
 * being normalized.
 */
#include <gtest/gtest.h>

#include "core/math/qex_math.h"
#include "core/math/qex_vector2.h"

namespace {
TEST(QexMath, RoundsHalvesToEven) {
  const std::pair<float, int32_t> cases[] = {{0.5f, 0}, {1.5f, 2}, {2.5f, 2}, {-2.5f, -2}, {2.4f, 2}};
  for (auto [value, rounded] : cases) EXPECT_EQ(QexMath::RoundToInt(value), rounded) << value;
  EXPECT_FLOAT_EQ(QexMath::NormalizeFloat(1.23456f), 1.235f);
  EXPECT_EQ(QexMath::CeilToInt(-1.5f), -1);
  EXPECT_EQ(QexMath::FloorToInt(-1.5f), -2);
}

TEST(QexVector2, NormalizesWhatHasALength) {
  QexVector2 v;
  v.Normalize();
  EXPECT_EQ(v.ToString(), "(0, 0)");
  v.Set(3, 4);
  v.Normalize();
  EXPECT_EQ(v.ToString(), "(0.6, 0.8)");
  // The squared length, about 8e-8, counts as zero, yet the length, about 0.00028, is still enough
  // to normalize.
  v.Set(0.0002f, 0.0002f);
  EXPECT_TRUE(v.IsZero());
  v.Normalize();
  EXPECT_NEAR(v.magnitude(), 1, 1e-6);
}
}  // namespace
