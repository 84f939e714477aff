#include "base/console.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "base/console_file.h"
#include "base/file.h"

// A second game that is started beside the first one leaves the log of the first one alone.
TEST(ConsoleTest, EachProgramHasALogOfItsOwn) {
  ScratchFolder folder;
  const std::string path = folder.Path() + "/client.log", second = folder.Path() + "/client-2.log";
  ASSERT_EQ(console::PrintTo(path), path);
  console::Write(ConsoleKind::Log, "first");
  // The test is both programs at once: it goes on with the second log.
  ASSERT_EQ(console::PrintTo(path), second);
  console::Write(ConsoleKind::Log, "second");
  EXPECT_EQ(OpenedFile(path).ReadAll(), "first\n");
  EXPECT_EQ(OpenedFile(second).ReadAll(), "second\n");
  // Now no program writes to the first log any more.
  ASSERT_EQ(console::PrintTo(path), path);
  EXPECT_EQ(OpenedFile(path).ReadAll(), "");
  EXPECT_EQ(OpenedFile(path + ".before").ReadAll(), "first\n");
  EXPECT_EQ(console::PrintTo(folder.Path() + "/nowhere/client.log"), "");
}

TEST(ConsoleTest, AnErrorInEveryFrameLeavesRoomOnTheDisk) {
  ScratchFolder folder;
  const std::string path = console::PrintTo(folder.Path() + "/client.log");
  for (int i = 1; i <= 5000; ++i) console::Write(ConsoleKind::Warning, "frame " + std::to_string(i) + " fails");
  console::Write(ConsoleKind::Warning, "something else");
  const std::string log = OpenedFile(path).ReadAll();
  EXPECT_EQ(std::ranges::count(log, '\n'), 1005);
  EXPECT_TRUE(log.ends_with("frame 4000 fails\nwarning: frame 5000 fails\nwarning: something else\n"));
}
