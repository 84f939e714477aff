#include "core/settings/settings.h"

#include <gtest/gtest.h>

#include "base/error.h"

namespace {
TEST(Settings, AreReadLineByLine) {
  Settings::Read("# keys\n\n bundle_key =  a=b #c \r\nempty =\n");
  EXPECT_EQ(Settings::Get("bundle_key"), "a=b #c");
  EXPECT_EQ(Settings::Get("empty"), "");
  EXPECT_FALSE(Settings::Has("# keys"));
  EXPECT_THROW(Settings::Get("other"), GameError);
}

TEST(Settings, ABrokenFileSaysWhereAndShowsNoSecret) {
  Settings::Read("a = 1");
  try {
    Settings::Read("b = 2\nsecret");
    FAIL();
  } catch (const GameError& error) {
    EXPECT_NE(std::string(error.what()).find("line 2"), std::string::npos);
    EXPECT_EQ(std::string(error.what()).find("secret"), std::string::npos);
  }
  EXPECT_EQ(Settings::Get("a"), "1") << "the earlier settings stay";
  EXPECT_THROW(Settings::Open("no/such/file"), GameError);
}
}  // namespace
