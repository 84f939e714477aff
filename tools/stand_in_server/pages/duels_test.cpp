#include "tools/stand_in_server/duels.h"
#include "base/format.h"
#include "config/rows/duel.h"
#include "config/rows/plant.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "proto/battle_pass.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/duel.h"
#include "proto/game_play.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
struct DuelsTest : PagesTest {
  static constexpr int32_t kDuel = 9001;
  void SetUp() override {
    PagesTest::SetUp();
    Say("addplant 201 1");
    const auto lineUp = MakeRef<net::CSPvpDuelFightHeroReq>();
    lineUp->PlantCnt = 1;
    lineUp->PlantList[0]->ItemID = 201;
    lineUp->PlantList[0]->GridIdx = 17;
    Send(lineUp);
    Offered = Last<net::CSPvpDuelNotifyMatchData>()->MatchList[0]->BaseShowData->RoleID;
  }
  int32_t Used() const { return Last<net::CSNotifyPvpDuelData>()->DailyChallengeCnt; }
  int32_t Score() const { return Last<net::CSNotifyPvpDuelData>()->Score; }
  int32_t Buy(int32_t count) {
    const auto purchase = MakeRef<net::CSGamePlayBuyChallengeReq>();
    purchase->ChallengeID = 7;
    purchase->OnceBuyCnt = count;
    return Ask<net::CSGamePlayBuyChallengeRes>(purchase);
  }
  uint64_t Offered = 0;
};

TEST_F(DuelsTest, HisHybridsCanReachEachStepOfTheirSum) {
  constexpr int32_t kInDuels = 9, kHybrid = 2;
  int32_t most = 0;
  for (const auto& plant : PlantTables().GetAllPlantCfgList())
    if (plant->PlantType == kHybrid) most += PlantTables().GetHybridPlantMaxLv(plant->PlantID);
  for (const auto& step : PvpConfigMgr::Instance().GetTechShowCfgs(kInDuels)) EXPECT_LE(step->TechLv, most);
}

// Their strength decides who can be beaten without a battle.
TEST_F(DuelsTest, WhoHasComeFurtherShowsMoreStrength) {
  const auto offered = Last<net::CSPvpDuelNotifyMatchData>();
  for (size_t i = 1; i < offered->MatchCnt; ++i) {
    const auto &weaker = *offered->MatchList[i - 1]->BaseShowData,
               &stronger = *offered->MatchList[i]->BaseShowData;
    ASSERT_LT(weaker.Level, stronger.Level);
    EXPECT_LT(weaker.PvpDuelFightVal, stronger.PvpDuelFightVal);
  }
}

TEST_F(DuelsTest, WhoMissedTheNewOpponentsHearsOfThem) {
  Send(MakeRef<net::CSPvpDuelRefreshMatchReq>());
  Told.clear();
  EXPECT_GT(Start(kDuel, Offered), 0);
  ASSERT_TRUE(Last<net::CSPvpDuelNotifyMatchData>());
  EXPECT_EQ(Start(kDuel, Last<net::CSPvpDuelNotifyMatchData>()->MatchList[0]->BaseShowData->RoleID), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(DuelsTest, WhoLeavesOneHasLostIt) {
  const int32_t before = Score();
  ASSERT_EQ(Start(kDuel, Offered), 0);
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  EXPECT_LT(Score(), before);
  EXPECT_EQ(Used(), 1);
}

TEST_F(DuelsTest, WhoBeginsAnotherOneHasLostIt) {
  const int32_t before = Score();
  const auto matches = Last<net::CSPvpDuelNotifyMatchData>();
  ASSERT_EQ(Start(kDuel, Offered), 0);
  EXPECT_EQ(Start(kDuel, Offered), 0);
  EXPECT_EQ(Score(), before) << "the same one";
  Start(kDuel, matches->MatchList[1]->BaseShowData->RoleID);
  EXPECT_LT(Score(), before);
}

TEST_F(DuelsTest, OneTakesAnAttemptOfTheDayOnWhichItBegan) {
  Server.Command("settime 2040-05-01 04:59:00");
  Wait(1);
  ASSERT_EQ(Start(kDuel, Offered), 0);
  Server.Command("settime 2040-05-01 05:01:00");
  Wait(1);
  EXPECT_EQ(End(false), 0);
  EXPECT_EQ(Used(), 0);
}

TEST_F(DuelsTest, BoughtOnesAreKeptUntilTheyAreUsed) {
  constexpr int32_t kFree = 5, kMost = 5;
  const auto keptAfter = [this](int32_t fights) {
    for (; fights > 0; --fights) {
      EXPECT_EQ(Start(kDuel, Offered), 0);
      Send(MakeRef<net::CSRefuseContinueChapterReq>());
    }
    Server.Command("nextday");
    Wait(1);
    return Last<net::CSNotifyPvpDuelData>()->LastLeftBattleCount;
  };
  Say("addmoney 3 10000");
  ASSERT_EQ(Buy(2), 0);
  EXPECT_EQ(keptAfter(0), 2);
  EXPECT_EQ(keptAfter(kFree), 2) << "free ones go first";
  EXPECT_EQ(keptAfter(kFree + 1), 1);
  EXPECT_EQ(Buy(kMost), 0) << "as many as on any day";
  EXPECT_EQ(keptAfter(kFree + 1), kMost);
  EXPECT_EQ(keptAfter(kFree + kMost), 0);
}

TEST_F(DuelsTest, ABoughtOneIsUsedAlsoIfTheDayEndsMeanwhile) {
  constexpr int32_t kFree = 5;
  Server.Command("settime 2040-05-01 04:00:00");
  Wait(1);
  Say("addmoney 3 10000");
  ASSERT_EQ(Buy(2), 0);
  const auto keptAfter = [this](int32_t fights, const char* nextDay) {
    for (; fights > 0; --fights) {
      Send(MakeRef<net::CSRefuseContinueChapterReq>());
      EXPECT_EQ(Start(kDuel, Offered), 0);
    }
    Server.Command(nextDay);
    Wait(1);
    EXPECT_EQ(End(false), 0);
    return Last<net::CSNotifyPvpDuelData>()->LastLeftBattleCount;
  };
  EXPECT_EQ(keptAfter(1, "settime 2040-05-01 06:00:00"), 2) << "it was a free one";
  EXPECT_EQ(keptAfter(kFree + 1, "settime 2040-05-02 06:00:00"), 1);
}

TEST_F(DuelsTest, WhoLosesWinsALittle) {
  ASSERT_EQ(Start(kDuel, Offered), 0);
  ASSERT_EQ(End(false), 0);
  const auto result = Last<net::CSNotifyFinChapter>();
  EXPECT_EQ(result->BootyAwardList->AwardItemCnt, 1);
  for (size_t place : {0, 1}) EXPECT_GT(result->PlayerStatDataList[place]->PlayerShowData->Level, 0u);
}

TEST_F(DuelsTest, WhoCrushesAnOpponentReadsAllThatHeWins) {
  constexpr uint32_t kDuelCoins = 23;
  constexpr std::pair kCoinsAsReward(27, 0);
  const auto crush = MakeRef<net::CSGamePlaySaoDangReq>();
  crush->ChapterID = kDuel;
  crush->TargetRoleID = Offered;
  ASSERT_EQ(Ask<net::CSGamePlaySaoDangRes>(crush), 0);
  const Holding told = Held(*Last<net::CSGamePlaySaoDangRes>()->BootyList);
  ASSERT_TRUE(told.contains(kCoinsAsReward));
  EXPECT_EQ(Player().Money.at(kDuelCoins), static_cast<uint32_t>(told.at(kCoinsAsReward)));
  EXPECT_GT(Last<net::CSNotifyZhanLingData>()->Score, 0u) << "it counts for the pass of duels";
}

TEST_F(DuelsTest, WhatOneLosesTheOtherWins) {
  ASSERT_EQ(Start(kDuel, Offered), 0);
  ASSERT_EQ(End(false), 0);
  const auto after = Last<net::CSNotifyFinChapter>()->PlayerStatDataList[1]->FinPvpDuelDataEntry;
  EXPECT_GT(after->ChangeScore, 0);
  EXPECT_EQ(Last<net::CSPvpDuelNotifyMatchData>()->MatchList[0]->Score, after->Score);
}

TEST_F(DuelsTest, OthersAttackWhoHasFoughtInTheSeason) {
  const auto pass = [this] {
    Server.SetTime(Server.Now() + kDay);
    Wait(1);
  };
  while (DuelSeasonOf(GameServer::DayOf(Server.Now())) != GameServer::DayOf(Server.Now())) pass();
  const auto attacks = [this] {
    const auto reports = Last<net::CSPVPDuelNotifyBattleRecordData>();
    int32_t count = 0;
    for (size_t i = 0; i < static_cast<size_t>(reports->BattleRecordCnt); ++i)
      count += reports->BattleRecordList[i]->Atk == 0;
    return count;
  };
  ASSERT_EQ(Start(kDuel, Offered), 0);
  End(false, true, 1);
  EXPECT_EQ(attacks(), 0);
  pass();
  EXPECT_EQ(attacks(), 1);
  LogOut();
  Enter();
  Wait(1);
  EXPECT_EQ(attacks(), 1) << "once a day";
}
TEST_F(DuelsTest, WhoComesBackInTheNextSeasonIsPaidForHisPlaceAndBeginsAnew) {
  constexpr int32_t kDuels = 214;
  const int32_t atFirst = Score();
  for (int32_t i = 0; i < 5; ++i) {
    ASSERT_EQ(Start(kDuel, Last<net::CSPvpDuelNotifyMatchData>()->MatchList[2]->BaseShowData->RoleID), 0);
    End(true, true, 1);
  }
  const int32_t place = Rank(kDuels)->SelfRanking;
  LogOut();
  const uint32_t today = GameServer::DayOf(Server.Now());
  Server.SetTime(Server.Now() + (DuelSeasonAfter(today) - today + 1) * kDay);
  Wait(1);
  Enter();
  Wait(1);
  EXPECT_EQ(Score(), atFirst) << "nobody attacks him before he fights";
  EXPECT_EQ(Letters(Format("赛季植物对决：第{0}名", place)).size(), 1u);
  EXPECT_EQ(Letters("植物对决：剩余奖励").size(), 1u) << "the box for three duels";
}

TEST_F(DuelsTest, HisPlaceIsPaidAlsoForTheDaysOnWhichHeWasAway) {
  Server.SetTime(
      Server.Midnight(DuelSeasonAfter(GameServer::DayOf(Server.Now())) - GameServer::DayOf(Server.Now())));
  Wait(1);
  for (int i = 0; i < 400; ++i) Say("attacked 1");  // nobody gets past him
  const auto comeAfter = [this](uint32_t days) {
    LogOut();
    Server.SetTime(Server.Now() + days * kDay);
    Enter();
    Wait(1);
  };
  comeAfter(1);
  comeAfter(3);
  const auto day = Letters("植物对决：第1名"), threeDays = Letters("植物对决：第1名（3天）");
  ASSERT_EQ(day.size(), 1u);
  ASSERT_EQ(threeDays.size(), 1u);
  for (const auto& [reward, count] : day[0]) EXPECT_EQ(threeDays[0].at(reward), 3 * count);
}

TEST_F(DuelsTest, WhoHasLostAllIsLastOfTheRanking) {
  constexpr int32_t kDuels = 214;
  EXPECT_EQ(Rank(kDuels)->SelfRanking, 0) << "he hasn't fought yet";
  for (int i = 0; i < 200; ++i) Say("attacked 0");
  EXPECT_EQ(Rank(kDuels)->SelfRanking, Rank(kDuels)->RankCnt);
  for (int i = 0; i < 400; ++i) Say("attacked 1");
  EXPECT_EQ(Rank(kDuels)->SelfRanking, 1);
}
}  // namespace
}  // namespace stand_in
