// Rules in the tables of the game's modes: ranges, nearest rows and orders.
#include <gtest/gtest.h>

#include "config/rows/duel.h"
#include "config/rows/element.h"
#include "config/rows/skill.h"
#include "config/rows/team_hell.h"
#include "config/tables/test_tables.h"
#include "core/log/test_log.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/tables/great_adventure_config_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "proto/dice.h"

namespace {
// Tests that need rows add them first and then construct a manager of their own, so nothing a
// manager has read or been told passes from one test to the next.
struct ModeTables : testing::Test {
  TestTables Tables;
  TestLog Log;
};

TEST_F(ModeTables, DuelsTakeTheHighestTechAndTheFirstRange) {
  Tables.Add<ResDef::PvpDuelTechShowConfig>("LevelLogicType\tLv\tTechLv\n9\t1\t5\n9\t2\t10\n9\t3\t10\n9\t4\t20\n");
  Tables.Add<ResDef::PvpDuelScoreConfig>("ScoreDiffMin\tScoreDiffMax\tWinAddScore\n0\t10\t1\n5\t20\t2\n");
  PvpConfigMgr duels;
  auto level = [&](int32_t tech) {
    auto row = duels.GetActiveTechShowConfig(9, tech);
    return row ? row->Lv : 0;
  };
  // The row with the highest TechLv not above the given one counts. 4 is below the first, 5, so
  // there is none; 15 reaches 10, which two rows have, and the first of them, Lv 2, wins; 20
  // reaches 20 exactly.
  EXPECT_EQ(level(4), 0);
  EXPECT_EQ(level(15), 2);
  EXPECT_EQ(level(20), 4);
  // Both ends of a range belong to it. 10 lies in 0 to 10 and in 5 to 20, and the earlier row
  // wins; 11 is left to the second; -1 is in neither.
  EXPECT_EQ(duels.GetPvpDuelScoreConfig(10)->WinAddScore, 1u);
  EXPECT_EQ(duels.GetPvpDuelScoreConfig(11)->WinAddScore, 2u);
  EXPECT_FALSE(duels.GetPvpDuelScoreConfig(-1));
  EXPECT_EQ(duels.PVPDamageShowRatio(), 0);
}

TEST_F(ModeTables, TheLastScoreIsForAllBeyondTheRanges) {
  Tables.Add<ResDef::TeamHellScoreConfig>(
      "ID\tMinFightRatio\tMaxFightRatio\tScoreRatio\n1\t0\t1\t1\n2\t1\t2\t1.5\n");
  Tables.Add<ResDef::TeamHellBattleFuncConfig>("FuncID\tFuncParam\n1\t7\n1\t-2.9\n4\t3\n");
  TeamHellConfigMgr hell;
  // Here the lower end is outside its range and the upper end inside: 1 still gets ratio 1, while
  // 0 is in no range and gets the 1.5 of the last row, as 5 does.
  std::pair<float, float> cases[] = {{0, 1.5f}, {1, 1}, {1.5f, 1.5f}, {5, 1.5f}};
  for (auto [offset, ratio] : cases) EXPECT_EQ(hell.GetScoreByFightValOffset(offset), ratio) << offset;
  // The fraction is cut towards zero, so -2.9 becomes -2 and not -3.
  EXPECT_EQ(hell.GetBattleIntParam(ResDef::TeamHellBattleFuncIdDef::MaxGetGoldCnt), -2) << "a later row counts";
  EXPECT_EQ(hell.GetBattleIntParam(ResDef::TeamHellBattleFuncIdDef::AotuNextAddGold), 3);
}

TEST_F(ModeTables, ATowerRunStartsAtTheRecordBelow) {
  Tables.Add<ResDef::ElementTowerChapterConfig>("ChapterID\tIsRecord\n1001\t1\n1002\t0\n1003\t1\n1004\t0\n");
  Tables.Add<ResDef::ElementTowerAchieveConfig>("ChallengeID\tChapterID\n401\t1003\n401\t1002\n401\t1001\n");
  ElementTowerConfigMgr tower;
  // 1001 and 1003 are the records. A floor that is a record itself, such as 1003, gives itself.
  std::pair<int32_t, int32_t> records[] = {{1004, 1003}, {1002, 1001}, {1003, 1003}};
  for (auto [floor, record] : records) {
    EXPECT_EQ(tower.GetLastMostRecentRecordCfg(1001, floor)->ChapterID, record) << floor;
  }
  // After 1002, which is no record, the run goes back to 1001; after the record 1003 it goes on to
  // 1004. Nothing follows the last floor, shown here as 0.
  std::pair<int32_t, int32_t> next[] = {{1000, 1001}, {1002, 1001}, {1003, 1004}, {1004, 0}};
  for (auto [won, floor] : next) {
    const auto row = tower.GetNextElementTowerChapterCfg(1001, won);
    EXPECT_EQ(row ? row->ChapterID : 0, floor) << won;
  }

  auto isClaimed = [](const auto& row) { return row.ChapterID == 1001; };
  std::string order;
  for (auto row : tower.GetElementTowerAchieveConfigList(401, isClaimed))
    order += std::to_string(row->ChapterID) + " ";
  // Unclaimed rows come first, by ascending chapter, though the table has 1003 before 1002. The
  // claimed 1001 goes to the end.
  EXPECT_EQ(order, "1002 1003 1001 ");
}

TEST_F(ModeTables, WhatTheServerTellsOfAnAdventureAddsUp) {
  GreatAdventureConfigMgr adventure;
  auto tell = [&](int32_t floor, int32_t goods, int32_t price) {
    auto shop = MakeRef<net::CSSendJHExchangeShopCfg>();
    shop->CommodityCnt = 1;
    shop->CommodityData[0]->floos = floor;
    shop->CommodityData[0]->ExchangeID = goods;
    shop->CommodityData[0]->CurrencyCnt = price;
    adventure.UpdateSendJHExchangeShopCfg(shop);
  };
  tell(1, 7, 10);
  tell(2, 7, 20);
  tell(1, 8, 30);
  tell(1, 7, 40);
  // Entries are kept by floor, then by goods. The fourth message replaces the price 10 of goods 7
  // on floor 1 with 40, and leaves goods 8 and floor 2 alone.
  auto& floors = adventure.m_csSendJhExchangeShopCfgTier;
  EXPECT_EQ(floors[1][7]->CurrencyCnt, 40);
  EXPECT_EQ(floors[1][8]->CurrencyCnt, 30);
  EXPECT_EQ(floors[2][7]->CurrencyCnt, 20);
}

TEST_F(ModeTables, ASubSkillGrowsStepByStep) {
  Tables.Add<ResDef::SubSkillAttrConfig>("SkillID\tStackNum\n5\t1\n5\t2\n5\t2\n5\t3\n");
  SkillConfigMgr skills;
  // Of the two rows with StackNum 2 one is kept, so four rows give three steps, and the log names
  // the skill and the repeated number.
  EXPECT_EQ(skills.GetSubSkillAttrConfigs(5).Count(), 3);
  EXPECT_NE(Log.Take().find("重复SubSkillId[5] 叠加次数[2]"), std::string::npos);
  EXPECT_EQ(skills.GetSkillDispIdBySkillId(9), 0u);
}
}  // namespace
