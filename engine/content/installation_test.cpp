#include "engine/content/installation.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

// Players leave the game open while their machine installs the next version, and restart it when they are told to.
TEST(InstallationTest, AfterAnUpdateTheNewProgramIsMeant) {
  const char* const running = std::getenv("UPDATED_PROGRAM");
  if (running) {
    EXPECT_FALSE(Installation::IsReplaced());
    fs::remove(running);
    EXPECT_FALSE(Installation::IsReplaced()) << "there is none";
    std::ofstream(running) << "the next version";
    EXPECT_TRUE(Installation::IsReplaced());
    EXPECT_EQ(Installation::Program(), running);
    return;
  }
  const fs::path copy = fs::path(testing::TempDir()) / ("updated_program" + std::to_string(getpid()));
  fs::copy_file(Installation::Program(), copy, fs::copy_options::overwrite_existing);
  const std::string command = "UPDATED_PROGRAM='" + copy.native() + "' '" + copy.native() + "'";
  EXPECT_EQ(std::system(command.c_str()), 0);
  fs::remove(copy);
}
