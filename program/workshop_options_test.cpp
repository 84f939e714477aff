/*
 * Runs ReadWorkshopOptions on whole command lines, and checks the fields it fills or the GameError
 * it raises. This covers the common options as well as those of the workshop.
 */
#include "program/workshop_options.h"

#include <gtest/gtest.h>

#include <array>

#include "base/error.h"

namespace {
TEST(OptionsTest, ReadsWhatItKnowsAndRefusesTheRest) {
  const char* const all[] = {"--headless", "--frames", "300",   "--shot", "a.png", "--settings", "b",
                             "--size",     "750x1334", "--tap", "A/b",    "--tap", "A/c"};
  WorkshopOptions options = ReadWorkshopOptions(all);
  EXPECT_TRUE(options.Headless);
  EXPECT_EQ(options.Frames, 300);
  EXPECT_EQ(options.Shot, "a.png");
  EXPECT_EQ(options.Settings, "b");
  EXPECT_EQ(options.Height, 1334);
  EXPECT_EQ(options.Taps.size(), 2u);
  // Each list fails for a reason of its own: "1:7" is well formed but lacks "--developer", while
  // the last has that and lacks the colon.
  const std::vector<std::vector<const char*>> wrong = {
      {"--frames"}, {"--frames", "0"}, {"--frames", "many"}, {"--shot"},         {"--unknown"},
      {"file"},     {"--size", "750"}, {"--level", "0"},     {"--skill", "1:7"}, {"--developer", "--skill", "7"}};
  for (const auto& arguments : wrong) EXPECT_THROW(ReadWorkshopOptions(arguments), GameError) << arguments[0];
}

// Otherwise an account that an earlier run has saved would log in by itself, before the new player can.
TEST(OptionsTest, WhoeverOnlyLooksAtWindowsKeepsNothing) {
  // Either option is enough, as ShowsWindows() asks for Open or Sheets. A level alone shows no
  // window.
  EXPECT_TRUE(ReadWorkshopOptions(std::array{"--open", "MailUI", "--level", "8"}).KeepsNothing);
  EXPECT_TRUE(ReadWorkshopOptions(std::array{"--sheets", "folder"}).KeepsNothing);
  EXPECT_FALSE(ReadWorkshopOptions(std::array{"--level", "8"}).KeepsNothing);  // this is a normal game
}
}  // namespace
