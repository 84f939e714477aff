#include "base/stack_trace.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>
#include <sstream>

// Reports come from runs that are over, each with the program at another place in memory.
TEST(StackTraceTest, NamesPlacesAsAddr2lineTakesThem) {
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
  std::string command = "addr2line -fe /proc/$PPID/exe";  // the shell's parent: this program
  std::istringstream lines(StackTrace().Text());
  for (std::string file, place, function; lines >> file >> place && std::getline(lines, function);) {
    if (file == program.filename()) command += " " + place;
  }
  std::FILE* found = popen(command.c_str(), "r");
  std::string functions(10000, '\0');
  functions.resize(std::fread(functions.data(), 1, functions.size(), found));
  pclose(found);
  EXPECT_NE(functions.find("NamesPlacesAsAddr2lineTakesThem"), std::string::npos) << functions;
}
