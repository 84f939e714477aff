#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/mission.h"
#include "tools/stand_in_server/beginner_tasks.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ABeginnerFindsThePlaceOfEachTaskOpen) {
  int32_t level = 1;
  for (const BeginnerTask& task : kBeginnerTasks) {
    const auto way = ItemTables().GetGetGoodsWayConfig(static_cast<uint32_t>(task.Way));
    ASSERT_TRUE(way) << task.Name;
    const uint32_t opens = way->FuncID != 0 ? Server.Functions().at(way->FuncID) : 1;
    EXPECT_LE(opens, static_cast<uint32_t>(level)) << task.Name;
    level = std::max(level, task.Chapter != 0 ? task.Chapter + 1 : task.Level);  // a victory brings a level
  }
}

// The chests that he gets for it can be opened once he has a bag, after his first victory.
TEST_F(PagesTest, WhoLosesOneOfHisFirstBattlesMayDoAllThatIsSaidToMakeHimStronger) {
  for (auto advice : LevelTables().GetAllStrengthenWaysCfgs()) {
    const auto way = ItemTables().GetGetGoodsWayConfig(static_cast<uint32_t>(advice->JumpID));
    ASSERT_TRUE(way) << advice->Name;
    EXPECT_LE(way->FuncID != 0 ? Server.Functions().at(way->FuncID) : 1, 2u) << advice->Name;
  }
}

// Waves without an end are never won. Beside a boss that everybody fights he reads of no others.
TEST_F(PagesTest, AMissionForBattlesCountsTheWavesThatPlayersReadOf) {
  constexpr int32_t kBoss = 5001, kEndless = 10001;
  const auto mission = MakeRef<net::CSDrawnDailyMissionAwardReq>();
  mission->MissionID = 3;  // three waves
  Waves = 3;
  ASSERT_EQ(Start(kBoss), 0);
  ASSERT_EQ(End(false), 0);
  Say("additem 3830 1");
  Say("partner 15002 " + std::to_string(kEndless));
  ASSERT_EQ(Start(kEndless), 0);
  EXPECT_NE(Ask<net::CSDrawnDailyMissionAwardRes>(mission), 0);
  ASSERT_EQ(End(false), 0);
  EXPECT_EQ(Ask<net::CSDrawnDailyMissionAwardRes>(mission), 0);
}

TEST_F(PagesTest, WhoHasNoPlantLeftToRaiseStillGetsTheMissionsForIt) {
  const auto mission = MakeRef<net::CSDrawnDailyMissionAwardReq>();
  mission->MissionID = 9;  // five levels
  for (int32_t level : {29, 30}) {
    Say("plantlevel " + std::to_string(level));
    Server.Command("nextday");
    Wait(1);
    EXPECT_EQ(Ask<net::CSDrawnDailyMissionAwardRes>(mission) == 0, level == 30) << level;
  }
  for (int32_t day = 0; day < 2; ++day) {
    Server.Command("nextday");
    Wait(1);
    EXPECT_EQ(Letters("每日任务：剩余奖励").size(), 1u) << "not for a day on which he has only logged in";
  }
}

// Missions open at level 4, festivals at level 5.
TEST_F(NewcomerTest, NoLetterTellsOfWhatHeHasNeverSeen) {
  Say("festival 1 4");
  for (int32_t battle = 0; battle < 2; ++battle) {
    ASSERT_EQ(Start(1), 0);
    ASSERT_EQ(End(true), 0);
  }
  Server.Command("nextday");
  Wait(1);
  for (const char* title : {"每日任务：剩余奖励", "节日活动：剩余奖励"})
    EXPECT_TRUE(Letters(title).empty()) << title;
}

// He has claimed two of his four missions, and their box.
TEST_F(PagesTest, WhatWasEarnedOnADayThatIsOverComesByMail) {
  constexpr uint32_t kFirst = 20, kSecond = 40;
  for (bool isAway : {false, true}) {
    for (const char* line : {"deed 2 6", "league 3", "bossscore 1"}) Say(line);
    const auto mission = MakeRef<net::CSDrawnDailyMissionAwardReq>();
    for (mission->MissionID = 1; mission->MissionID <= 2; ++mission->MissionID)
      EXPECT_EQ(Ask<net::CSDrawnDailyMissionAwardRes>(mission), 0);
    const auto box = MakeRef<net::CSDrawnDailyActiveAwardReq>();
    box->ActiveDegree = kFirst;
    EXPECT_EQ(Ask<net::CSDrawnDailyActiveAwardRes>(box), 0);
    if (isAway) LogOut();
    for (int32_t day = 0; day < 2; ++day) {  // on the second one he only logs in
      Server.Command("nextday");
      Wait(1);
    }
    if (isAway) Enter();
    const size_t days = isAway ? 2 : 1;
    const auto letters = Letters("每日任务：剩余奖励");
    ASSERT_EQ(letters.size(), days);
    EXPECT_EQ(letters.back().at({kDiamonds, 0}), static_cast<int32_t>(kSecond / 2));
    EXPECT_TRUE(letters.back().contains({kGold, 0})) << "of the other missions";
    EXPECT_EQ(Letters("联盟任务：剩余奖励").size(), days);
    EXPECT_NE(Ask<net::CSDrawnDailyActiveAwardRes>(box), 0) << "a new day";
  }
}
}  // namespace
}  // namespace stand_in
