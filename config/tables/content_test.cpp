// The rows that come with the game.
#include <gtest/gtest.h>

#include <set>

#include "config/rows/text.h"
#include "config/tables/res_bin_util.h"

namespace {

// The placeholder with the highest number decides.
int32_t ArgumentsOf(const std::string& text) {
  int32_t count = 0;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
    count = std::max(count, std::atoi(text.c_str() + at + 1) + 1);
  }
  return count;
}

template <class T>
void CheckTexts(const std::string& table) {
  auto rows = ResBinUtil::ReadResBin<T>(table);
  ASSERT_TRUE(rows && !rows->empty());
  std::set<uint32_t> numbers;
  for (Ptr<const T> row : *rows) {
    // A number that comes twice would hide all texts behind it.
    EXPECT_TRUE(numbers.insert(row->ID).second) << row->ID << " is there twice";
    EXPECT_GE(row->ArgNum, ArgumentsOf(row->Content)) << row->ID << " " << row->Content;
  }
}

TEST(Content, TextsHaveTheirOwnNumbersAndCountTheirArguments) {
  CheckTexts<ResDef::TextConfig>("TextConfig");
  CheckTexts<ResDef::SkripTextConfig>("StartupTextConfig");
}

}  // namespace
