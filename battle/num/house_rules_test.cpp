// Keeps out of the battle's sources whatever could make a battle end differently on another machine.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace {

struct Rule {
  const char* text;
  const char* instead;
};

// The texts are searched for as they stand, so a shortened one catches a family: std::unordered_
// covers maps and sets alike. The opening quote in the last two ties them to paths that begin with
// that folder.
constexpr Rule kRules[] = {
    {"float ", "calculate with FP"},
    {"double ", "calculate with FP"},
    {"std::sort", "sort with CollectionsUtil"},
    {"std::stable_sort", "sort with CollectionsUtil"},
    {"std::partial_sort", "sort with CollectionsUtil"},
    {"std::nth_element", "sort with CollectionsUtil"},
    {"std::unordered_", "look up with FlatMap, walk an OrderedList"},
    {"_distribution", "draw from TSRandom"},
    {"random_device", "draw from TSRandom"},
    {"<chrono>", "take the time from the context"},
    {"<fstream>", "let the caller hand the bytes in"},
    {"\"engine/", "the battle knows no engine"},
    {"\"ui/", "the battle knows no window"},
};

bool Contains(const std::string& text, const char* part) { return text.find(part) != std::string::npos; }

bool BreaksRule(const std::string& line, const Rule& rule) {
  // A line that names a conversion passes every rule; otherwise the declaration of AsFloat in fp.h
  // would fail for its return type. The comment is cut off before the search, so it may name what
  // is forbidden.
  const bool isConversion = Contains(line, "FromFloat") || Contains(line, "AsFloat") || Contains(line, "AsDouble");
  return Contains(line.substr(0, line.find("//")), rule.text) && !isConversion;
}

// Whether the rules hold for a file: not for tests, programs, num/text.cpp and the folders at the edge of the
// battle.
bool IsInside(const std::string& path) {
  // The parts match anywhere in the path. The first one also leaves out this very file, whose
  // table holds all the forbidden texts.
  const char* outside[] = {"_test.cpp",   "_bench.cpp",    "_main.cpp",    "num/text.cpp", "battle/lut/",
                           "battle/run/", "battle/files/", "battle/step/", "battle/view/", "battle/relay/"};
  return (path.ends_with(".cpp") || path.ends_with(".h")) &&
         std::none_of(std::begin(outside), std::end(outside),
                      [&](const char* part) { return Contains(path, part); });
}

TEST(HouseRules, TheBattleHoldsNothingThatDiffersBetweenMachines) {
  int files = 0;
  // The path is relative, so the test must run in the folder that holds battle.
  for (const auto& entry : std::filesystem::recursive_directory_iterator("battle")) {
    const std::string path = entry.path().generic_string();
    if (!IsInside(path)) continue;
    ++files;
    std::ifstream file(path);
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
      for (const Rule& rule : kRules) {
        EXPECT_FALSE(BreaksRule(line, rule)) << path << ":" << number << ": " << rule.instead;
      }
    }
  }
  // Without this, a run that found no files would pass without having checked anything.
  EXPECT_GT(files, 10);
}

}  // namespace
