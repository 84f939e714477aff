#include <gtest/gtest.h>

#include <filesystem>

#include "base/file.h"

class IsolatedTestsTest : public testing::TestWithParam<int> {};

TEST_P(IsolatedTestsTest, EachBeginsInAnEmptyFolder) {
  EXPECT_TRUE(std::filesystem::is_empty(testing::TempDir()));
  EXPECT_TRUE(ReplaceFile(testing::TempDir() + "left_behind", "by the one before"));
}

INSTANTIATE_TEST_SUITE_P(Two, IsolatedTestsTest, testing::Range(0, 2));
