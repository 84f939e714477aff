#include "base/console.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "base/console_file.h"
#include "base/file.h"

// Whoever starts the game a second time leaves the first one's log alone.
TEST(ConsoleTest, EachProgramHasALogOfItsOwn) {
  ScratchFolder folder;
  const std::string path = folder.Path() + "/client.log", second = folder.Path() + "/client-2.log";
  ASSERT_EQ(console::PrintTo(path), path);
  console::Write(ConsoleKind::Log, "first");
  // Here both are one program, which goes on with the new one.
  ASSERT_EQ(console::PrintTo(path), second);
  console::Write(ConsoleKind::Log, "second");
  EXPECT_EQ(OpenedFile(path).ReadAll(), "first\n");
  EXPECT_EQ(OpenedFile(second).ReadAll(), "second\n");
  // The first one has ended.
  ASSERT_EQ(console::PrintTo(path), path);
  EXPECT_EQ(OpenedFile(path).ReadAll(), "");
  EXPECT_EQ(console::PrintTo(folder.Path() + "/nowhere/client.log"), "");
}
