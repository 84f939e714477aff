#include "proto/league_boss.h"
#include "base/format.h"
#include "proto/activity.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/league.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/plant.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// The boss comes anew each day with the first member who does, and that one hears of it.
TEST_F(PagesTest, TheFirstMemberOfADayMeetsTheBoss) {
  constexpr uint32_t kBoss = 189;
  Say("league 3");
  LogOut();
  Server.Command("nextday");
  Wait(1);
  Enter();
  const auto told = Last<net::CSNotifyActivityOpenConfig>();
  bool isOpen = false;
  for (int32_t i = 0; i < told->ActivityCount; ++i) isOpen |= told->ActivityList[i]->ActivityType == kBoss;
  EXPECT_TRUE(isOpen);
}

struct LeagueBossTest : PagesTest {
  static constexpr int32_t kBoss = 11001;
  int32_t LineUp(std::initializer_list<int32_t> plants) {
    const auto request = MakeRef<net::CSGridFightEnterReq>();
    request->Plan = 13;
    for (int32_t plant : plants) {
      net::CSPvpDuelGridPlantData& entry = *request->PlantList[static_cast<size_t>(request->PlantCnt++)];
      entry.ItemID = plant;
      entry.GridIdx = 16 + request->PlantCnt;
    }
    return Ask<net::CSGridFightEnterRes>(request);
  }
};

// However the fight ends.
TEST_F(LeagueBossTest, MeetsEachPlantOnce) {
  constexpr int32_t kTooFew = 21001077, kHasFought = 21210156;
  Say("league 4");
  EXPECT_EQ(Start(kBoss), kTooFew);
  EXPECT_EQ(LineUp({}), kTooFew);
  ASSERT_EQ(LineUp({201}), 0);
  ASSERT_EQ(Start(kBoss), 0);
  Enter();
  ASSERT_EQ(Start(kBoss), 0) << "the same fight";
  ASSERT_EQ(End(false, false), 0);
  const auto later = [this] {
    Server.Command("settime 2026-12-16 13:00:00");
    Wait(1);
  };
  later();
  EXPECT_EQ(Start(kBoss), kHasFought);
  ASSERT_EQ(LineUp({201, 202}), 0);
  EXPECT_EQ(Start(kBoss), kHasFought);
  ASSERT_EQ(LineUp({202}), 0);
  Strikers = 0;
  ASSERT_EQ(Start(kBoss), 0);
  ASSERT_EQ(End(false, false), 0);  // nobody has fought
  Server.Command("settime 2026-12-16 14:00:00");
  Wait(1);
  ASSERT_EQ(Start(kBoss), 0);
  Send(MakeRef<net::CSHeatBeatReq>());
  Enter();
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  EXPECT_EQ(Start(kBoss), kHasFought);
  const int32_t next = Last<net::CSNotifyLeagueBossData>()->NextChapterID;
  EXPECT_NE(next, Last<net::CSNotifyLeagueBossData>()->ChapterID);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(Last<net::CSNotifyLeagueBossData>()->ChapterID, next);
  EXPECT_EQ(Start(next), 0);
}

TEST_F(LeagueBossTest, IsNotWonByWhoHasOnlyReachedHim) {
  Say("league 4");
  ASSERT_EQ(LineUp({201}), 0);
  ASSERT_EQ(Start(kBoss), 0);
  ASSERT_EQ(End(true), 0);
  Send(MakeRef<net::CSLevelOpenNextStageReq>());
  ASSERT_EQ(End(false), 0);
  EXPECT_EQ(Last<net::CSNotifyFinChapter>()->Stage, 1);
}

TEST_F(LeagueBossTest, ComesAtEightByTheCalendar) {
  Server.Command("bosshours 1");
  Say("league 4");
  ASSERT_EQ(LineUp({201}), 0);
  const auto startAt = [this](const char* time) {
    Server.Command(std::string("settime 2026-12-17 ") + time);
    Wait(2);
    return Start(Last<net::CSNotifyLeagueBossData>()->ChapterID);
  };
  EXPECT_GT(startAt("07:59:50"), 0);
  EXPECT_EQ(startAt("08:00:00"), 0);
  constexpr uint32_t kActivity = 189;
  EXPECT_EQ(Last<net::CSNotifyLeagueBossData>()->NextChapterTime, Server.EndOf(kActivity));
}

TEST_F(LeagueBossTest, ShowsWhatPlayersHaveDoneUntilTheNextOneComes) {
  Server.Command("bosshours 1");
  Say("league 4");
  const auto scoreAt = [this](const char* time) {
    Server.Command(std::string("settime ") + time);
    Wait(2);
    return Last<net::CSNotifyLeagueData>()->LeagueBossData->TotalScore;
  };
  const uint64_t byMembers = scoreAt("2026-12-17 20:00:00");
  Say("bossscore 100");
  EXPECT_EQ(scoreAt("2026-12-18 00:10:00"), byMembers + 100);
  EXPECT_EQ(scoreAt("2026-12-18 08:00:00"), byMembers);
}

TEST_F(LeagueBossTest, ListsTheNewestFightFirst) {
  Say("league 4");
  for (const uint32_t score : {100u, 200u}) {
    Say(Format("bossscore {0}", score));
    const auto log = Last<net::CSNotifyLeagueLogData>()->LeagueLogData;
    ASSERT_GT(log->BossLogCnt, 1);
    EXPECT_EQ(log->BossLogList[0]->Score, score);
  }
}

TEST_F(LeagueBossTest, WhoWasKickedEndsHisBattleWithTheBoss) {
  Say("league 4");
  ASSERT_EQ(LineUp({201}), 0);
  ASSERT_EQ(Start(kBoss), 0);
  Say("kicked");
  EXPECT_EQ(End(false), 0);
  EXPECT_TRUE(Last<net::CSNotifyFinChapter>());
  EXPECT_GT(Start(kBoss), 0);
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 1;
  EXPECT_GT(Ask<net::CSLeagueBuildRes>(donation), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(LeagueBossTest, SendsByMailWhatPlayersHaveEarnedAndLeftShut) {
  const auto open = [this](int32_t score) {
    const auto box = MakeRef<net::CSGameRecvBoxAwardReq>();
    box->Param = score;
    EXPECT_EQ(Ask<net::CSGameRecvBoxAwardRes>(box), 0);
    return Held(*Last<net::CSGameRecvBoxAwardRes>()->BootyList);
  };
  const auto letters = [this] { return Letters("联盟首领：剩余奖励"); };
  const auto passDay = [this] {
    Server.Command("nextday");
    Wait(1);
  };
  Say("league 4");
  passDay();
  EXPECT_TRUE(letters().empty()) << "he hasn't fought";

  Say("bossscore 1200");
  open(500);
  Holding others;
  for (int32_t score : {2000, 5500})
    for (const auto& [kind, count] : open(score)) others[kind] += count;
  passDay();
  EXPECT_TRUE(letters().empty()) << "all are open";

  Say("bossscore 1200");
  open(500);
  LogOut();
  passDay();
  passDay();
  Enter();
  Wait(1);
  EXPECT_EQ(letters(), std::vector{others});
  passDay();
  EXPECT_EQ(letters().size(), 1u);
}

// Also his place among the members counts.
TEST_F(PagesTest, APlaceWithTheBossIsPaidForWhoHasFought) {
  constexpr int32_t kBossScore = 602;
  Say("league 4");
  const auto letters = [&] {
    const auto asked = MakeRef<net::CSGetLeagueRankReq>();
    asked->RankID = kBossScore;
    Send(asked);
    const int32_t place = Last<net::CSGetLeagueRankRes>()->SelfRanking;
    Server.Command("nextday");
    Wait(1);
    return Letters(Format("联盟首领积分：第{0}名", place)).size();
  };
  const auto contribution = [this] { return Last<net::CSNotifyLeagueSalaryData>()->Contribution; };
  EXPECT_EQ(letters(), 0u);
  EXPECT_EQ(contribution(), 0);
  Say("bossscore 1200");
  EXPECT_EQ(letters(), 1u);
  EXPECT_EQ(contribution(), 100);
  EXPECT_EQ(letters(), 1u) << "another day";
  EXPECT_EQ(contribution(), 100);
}
}  // namespace
}  // namespace stand_in
