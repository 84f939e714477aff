// What the windows of duels ask: attempts, boxes, opponents, reports.
#include <gtest/gtest.h>

#include "base/console.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/duel/pvp_challenge_data_mgr.h"
#include "client/duel/pvp_challenge_net_mgr.h"
#include "config/rows/duel.h"
#include "config/tables/test_tables.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "proto/duel.h"
#include "proto/game_play.h"

namespace {
// Sends messages through a scripted connection and reads the results from the shared
// PvpChallengeDataMgr. That instance outlives a test, so a test must send the data it relies on.
struct DuelTest : testing::Test {
  static void SetUpTestSuite() {
    // Static, because the tables must last for all tests of the suite. They hold boxes at 3 and 8
    // duels and a parameter of 100, which SeasonEndTime() adds to the start.
    static TestTables tables;
    tables.Add<ResDef::PvpDuelProgressConfig>("Progress\tBootyID\n3\t1\n8\t2\n");
    tables.Add<ResDef::PvpDuelParamConfig>("FuncID\tFuncParam\n5\t100\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    // PvpChallengeNetMgr drops messages while there is no player.
    SetCurPlayer(MakeRef<PlayerData>());
    ChallengeNetMgr::Instance().Init();
    PvpChallengeNetMgr::Instance().Init();
  }
  void TearDown() override { SetCurPlayer(nullptr); }
  void TellLimits(int32_t free) {
    auto limits = MakeRef<net::CSNotifyGamePlayCfg>();
    limits->CfgCnt = 1;
    limits->CfgList[0]->SystemID = 126;
    limits->CfgList[0]->DailyFreeChallengeCnt = free;
    Server.Receive(limits);
  }
  ScriptedConnection Server;
  PvpChallengeDataMgr& Duels = PvpChallengeData();
};

TEST_F(DuelTest, AttemptsOfTheDaysBeforeAreKept) {
  auto season = MakeRef<net::CSNotifyPvpDuelData>();
  season->LastLeftBattleCount = 2;
  season->DailyBuyChallengeCnt = 1;
  season->DailyChallengeCnt = 4;
  Server.Receive(season);
  TellLimits(3);  // messages may come in any order
  // 3 free fights, 2 kept and 1 bought, less 4 fought, leave 2.
  EXPECT_EQ(Duels.GetAttempts().Left(), 2);
  EXPECT_TRUE(Duels.CheckPvpRedPoint());
  season->DailyChallengeCnt = 6;
  Server.Receive(season);
  EXPECT_EQ(Duels.GetAttempts().Left(), 0);
  // No box is within reach at 0 duels in total, so the red point depends on the attempts alone:
  // after 6 fights none is left.
  EXPECT_FALSE(Duels.CheckPvpRedPoint());
}

TEST_F(DuelTest, ABoxOpensOnce) {
  auto season = MakeRef<net::CSNotifyPvpDuelData>();
  season->StartTime = 1000;
  season->TotalChallengeCnt = 3;
  Server.Receive(season);
  EXPECT_TRUE(Duels.CheckCanGetBoxAward(3));
  // 3 duels reach the first box but not the one at 8.
  EXPECT_FALSE(Duels.CheckCanGetBoxAward(8));
  EXPECT_EQ(Duels.SeasonEndTime(), 1100);
  season->RecvBoxAwardCnt = 1;
  season->RecvBoxAwardList[0] = 3;
  Server.Receive(season);
  // The box at 3 is now taken and the one at 8 still out of reach.
  EXPECT_FALSE(Duels.CheckHasCanGetBoxAward());
  Duels.OnRoleLogout();
  // Without a season the end is 0, not the bare 100 of the table.
  EXPECT_EQ(Duels.SeasonEndTime(), 0);
}

TEST_F(DuelTest, TheNewestReportStandsFirstAndNothingComesAfterTheLogout) {
  auto told = MakeRef<net::CSPVPDuelNotifyBattleRecordData>();
  // The count serves as the index of the next free entry and grows with it.
  for (uint32_t time : {5, 9, 7})
    told->BattleRecordList[static_cast<size_t>(told->BattleRecordCnt++)]->Time = time;
  Server.Receive(told);
  ASSERT_EQ(Duels.BattleRecordEntryList().size(), 3u);
  EXPECT_EQ(Duels.BattleRecordEntryList()[0]->Time, 9u);
  EXPECT_EQ(Duels.BattleRecordEntryList()[2]->Time, 5u);
  Duels.OnRoleLogout();
  SetCurPlayer(nullptr);
  // The same message again, now without a player: it must not fill the list that the logout
  // emptied.
  Server.Receive(told);
  EXPECT_TRUE(Duels.BattleRecordEntryList().empty());
}
}  // namespace
