// Checks the rows of the tables that come with the game.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "config/rows/chapter.h"
#include "config/rows/fashion.h"
#include "config/rows/level.h"
#include "config/rows/monster.h"
#include "config/rows/plant.h"
#include "config/rows/text.h"
#include "config/rows/wave.h"
#include "config/tables/res_bin_util.h"

namespace {

// How many arguments a text needs: the highest number of its placeholders, and one more.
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
    // If a number came twice, all texts behind it would be missing.
    EXPECT_TRUE(numbers.insert(row->ID).second) << row->ID << " is there twice";
    EXPECT_GE(row->ArgNum, ArgumentsOf(row->Content)) << row->ID << " " << row->Content;
  }
}

TEST(Content, TextsHaveTheirOwnNumbersAndCountTheirArguments) {
  CheckTexts<ResDef::TextConfig>("TextConfig");
  CheckTexts<ResDef::SkripTextConfig>("StartupTextConfig");
}

template <class T>
RowList<T> Rows() {
  return ResBinUtil::ReadResBin<T>().value();
}

// Players know a monster by its model, so monsters with the same model count as one.
TEST(Content, ChaptersAnnounceTheMonstersThatCome) {
  using namespace ResDef;
  std::map<int64_t, int64_t> looks, chapters;
  for (Ptr<const MonsterCfg> row : Rows<MonsterCfg>()) looks[row->MonsterID] = row->ModelID;
  for (Ptr<const LevelBaseConfig> row : Rows<LevelBaseConfig>()) chapters[row->LevelID] = row->ChapterID;
  std::map<int64_t, std::set<int64_t>> coming;
  for (Ptr<const LevelWaveConfig> row : Rows<LevelWaveConfig>()) {
    coming[chapters[row->LevelID]].insert(looks[row->MonsterID]);
  }
  for (Ptr<const ChapterPreviewConfig> row : Rows<ChapterPreviewConfig>()) {
    std::set<int64_t> announced;
    for (int64_t monster : row->MonsterID) {
      if (monster != 0) announced.insert(looks[monster]);
    }
    EXPECT_EQ(announced, coming[row->ChapterID]) << "chapter " << row->ChapterID;
  }
}

// The window of the player's attributes finds both by their names, in whatever language the tables are.
TEST(Content, WeaponsTellTheirAttackSpeedAndRange) {
  using namespace ResDef;
  constexpr int32_t kWeapon = 2;
  int32_t names = 0;
  for (Ptr<const TextConfig> text : Rows<TextConfig>()) {
    if (text->ID != 21960009 && text->ID != 21960010) continue;
    ++names;
    for (Ptr<const FashionConfig> row : Rows<FashionConfig>()) {
      const auto isNamed = [&](const PlantShowAttrData& shown) { return shown.ShowName == text->Content; };
      EXPECT_TRUE(row->FashionType != kWeapon || std::ranges::any_of(row->ShowAttrList, isNamed))
          << row->Name << " tells no " << text->Content;
    }
  }
  EXPECT_EQ(names, 2);
}

}  // namespace
