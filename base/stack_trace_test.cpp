#include "base/stack_trace.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <filesystem>

// Reports come from runs that are over, each with the program at another place in memory.
TEST(StackTraceTest, NamesPlacesAsAddr2lineTakesThem) {
  const std::string text = StackTrace().Text();
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
  ASSERT_TRUE(text.starts_with(program.filename().native() + " ")) << text;
  const std::string place = text.substr(0, text.find('\n'));
  std::FILE* found = popen(("cd " + program.parent_path().native() + " && addr2line -fe " + place).c_str(), "r");
  char function[200] = "";
  std::fgets(function, sizeof function, found);
  pclose(found);
  EXPECT_NE(std::string_view(function).find("NamesPlacesAsAddr2lineTakesThem"), std::string_view::npos)
      << function;
}
