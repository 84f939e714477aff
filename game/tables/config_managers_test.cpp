/*
 * Checks the lookup managers for attributes, models, emoji, prices, levels and items of the board
 * against tiny tables. Each test writes its rows as tab-separated text, with the column names in
 * the first line, then builds the manager and asks it. Keep that order, so that the manager finds
 * the rows. What the managers report is read back from the log and compared word for word.
 */
#include <gtest/gtest.h>

#include "config/tables/test_tables.h"
#include "core/log/test_log.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/emoji_config_mgr.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/model_config_mgr.h"

namespace {

// googletest builds a new fixture for each test, so no test sees the fixture members of another.
struct ManagersTest : testing::Test {
  TestTables Tables;
  TestLog Log;
};

TEST_F(ManagersTest, AttributePagesShowWhatHasAnIcon) {
  // Attribute 2 has an empty icon. It must vanish from the shown list, so that index 1 there is
  // attribute 3, yet stay in the full list.
  Tables.Add<ResDef::AttrDataConfig>("AttrID\tplantAttrIcon\n1\tsword\n2\t\n3\theart\n");
  AttrDataConfigMgr attributes;
  ASSERT_EQ(attributes.GetShowAttrCfg().Count(), 2);
  EXPECT_EQ(attributes.GetShowAttrCfg()[1]->AttrID, 3);
  EXPECT_EQ(attributes.GetAllShowAttrCfg().Count(), 3);
  EXPECT_FALSE(attributes.GetAttrDataCfgByAttrType(2));
  EXPECT_TRUE(attributes.GetAttrDataCfgFromAllCfgsByAttrType(2));
  // Taken after the null for attribute 2 to prove that this miss was silent, unlike that of 999
  // below.
  EXPECT_EQ(Log.Take(), "");
  EXPECT_FALSE(attributes.GetAttrDataConfigByAttrID(999));
  EXPECT_EQ(Log.Take(), "ERROR:get config ResDef.AttrDataConfig fail id 999!\n");
}

TEST_F(ManagersTest, ABodyWithoutKindWearsWhatMenWear) {
  Tables.Add<ResDef::PlayerModelPairConfig>("BodyType\tClothId\tModelID\n1\t5\t51\n2\t5\t52\n");
  ModelConfigMgr models;
  using enum ResDef::RoleBodyType;
  EXPECT_EQ(models.GetFashionModelId(ROLE_BODY_NONE, 5), 51u);
  EXPECT_EQ(models.GetFashionModelId(ROLE_BODY_FEMALE, 5), 52u);
  // The fallback to body type 1 belongs to GetFashionModelId; the lookup of the pair itself finds
  // nothing for a body without kind.
  EXPECT_FALSE(models.GetFashionModelPairConfig(ROLE_BODY_NONE, 5));
  EXPECT_EQ(models.GetFashionModelId(ROLE_BODY_MALE, 6), 0u);
}

TEST_F(ManagersTest, EmojiAreFoundByTheirNumber) {
  Tables.Add<ResDef::EmojiConfig>("EmojiID\tIcon\n7\tsmile\n");
  EmojiConfigMgr emoji;
  EXPECT_EQ(emoji.GetEmojiConfig(7)->Icon, "smile");
}

TEST_F(ManagersTest, TheLastPriceOfALadderStays) {
  // The rows are out of order on purpose: the highest Num is 3, though the last row has 2.
  Tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyNum\n7\t1\t10\n7\t3\t30\n7\t2\t20\n");
  LadderPriceCfgMgr prices;
  EXPECT_EQ(prices.GetMaxNum(7), 3);
  // Past the last step its price stays, so the ninth costs 30. Below the first step, as with 0,
  // there is no price.
  EXPECT_EQ(prices.GetLadderPriceCfg(7, 9)->CurrencyNum, 30);
  EXPECT_EQ(prices.GetLadderPriceCfg(7, 2)->CurrencyNum, 20);
  EXPECT_FALSE(prices.GetLadderPriceCfg(7, 0));
  EXPECT_EQ(prices.GetMaxNum(8), 0);

  ResDef::LadderPriceConfig told;
  told.PriceID = 7;
  told.Num = 1;
  told.CurrencyNum = 5;
  prices.SetServerPrices({told});
  // Prices from the server take the place of the table. They know only Num 1, so its price of 5
  // holds for 2 as well; an empty list brings the 20 of the table back.
  EXPECT_EQ(prices.GetLadderPriceCfg(7, 2)->CurrencyNum, 5);
  prices.SetServerPrices({});
  EXPECT_EQ(prices.GetLadderPriceCfg(7, 2)->CurrencyNum, 20);
}

TEST_F(ManagersTest, ChaptersAreFoundByWhatTheyAre) {
  Tables.Add<ResDef::ChapterConfig>(
      "ChapterID\tChapterType\tDifficult\tChapterGroupID\n"
      "1\t1\t1\t0\n2\t1\t1\t1\n3\t1\t1\t1\n4\t1\t1\t2\n5\t1\t2\t2\n6\t1\t1\t1\n7\t5\t1\t3\n");
  LevelCfgMgr levels;
  const auto ids = [](const LevelCfgMgr::Chapters& chapters) {
    std::string text;
    for (Ptr<const ResDef::ChapterConfig> each : chapters) text += std::to_string(each->ChapterID) + " ";
    return text;
  };
  EXPECT_EQ(ids(levels.GetChapterCfgsByChapterType(1, 2)), "5 ");
  EXPECT_EQ(ids(levels.GetChapterCfgsByChapterGroupId(1, 1, 1)), "2 3 6 ");
  std::string groups;
  for (const auto& group : levels.GetDiffcultAllChapterGroupCfgs(1, 1)) groups += ids(group) + "| ";
  // Chapter 1 has group 0 and is left out. Chapter 6 has group 1 like 2 and 3, but comes after
  // group 2, so it starts a group of its own.
  EXPECT_EQ(groups, "2 3 | 4 | 6 | ");
  EXPECT_EQ(levels.GetFightPlanByChapterType(7), 2);
  EXPECT_EQ(levels.GetFightPlanByChapterType(99), 1);
}

TEST_F(ManagersTest, LevelsKnowTheirCellsAndWhatPlantsGiveBack) {
  Tables.Add<ResDef::LevelMapConfig>(
      "MapID\tBattleZoneInfos.0.InitUnlockGridIdxs\tBattleZoneInfos.1.InitUnlockGridIdxs\n1\t1|2|x|"
      "4\t9\n2\t\t5\n");
  Tables.Add<ResDef::EliteRecycleConfig>("ItemType\tMergeLv\tGetExp\n1\t1\t10\n1\t2\t20\n");
  LevelCfgMgr levels;
  // The "x" is no number and is skipped, and the 9 of the second zone is not added. Map 2 has
  // nothing in its first zone, so the second one answers.
  EXPECT_EQ(levels.GetChapterUnlockIdx(1), (List<int32_t>{1, 2, 4}));
  EXPECT_EQ(levels.GetChapterUnlockIdx(2), (List<int32_t>{5}));
  EXPECT_EQ(levels.GetEliteRecycleCfg(1, 2)->GetExp, 20);
  // A merge level without a row falls back to the row of level 1, hence 10 and not 20. An unknown
  // item type has no fallback.
  EXPECT_EQ(levels.GetEliteRecycleCfg(1, 9)->GetExp, 10);
  EXPECT_FALSE(levels.GetEliteRecycleCfg(3, 1));
}

TEST_F(ManagersTest, ItemsOfTheBoardHaveTheirShapes) {
  Tables.Add<ResDef::BattleItemConfig>("ItemID\tGraphDataID\n1\t5\n2\t6\n");
  Tables.Add<ResDef::BattleItemGraphDataCfg>("GraphDataID\tData\n5\t1,1\n");
  Tables.Add<ResDef::BattlePlantMergeCfg>("PlantID\tmergeLv\tBuildID\n7\t1\t71\n8\t1\t81\n7\t2\t72\n");
  BattlePlantCfgMgr board;
  EXPECT_EQ(board.GetItemGraphData(1), "1,1");
  EXPECT_EQ(board.GetBattleItemMergeCfg(7, 2)->BuildID, 72u);
  EXPECT_EQ(board.GetBattleItemMergeCfgList(7).Count(), 2);
  EXPECT_EQ(Log.Take(), "");
  // Item 2 exists but points to shape 6, which does not: the result is empty and the log names the
  // missing key.
  EXPECT_EQ(board.GetItemGraphData(2), "");
  EXPECT_EQ(Log.Take(), "ERROR:get config ResDef.BattleItemGraphDataCfg failed, key: 6!\n");
}

}  // namespace
