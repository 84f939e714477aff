/*
 * Plays a client against the ranking page: GM words set scores, open activities and move the
 * clock, then a test reads ranking replies, mail and the last messages sent. Places are paid from
 * callbacks that run by the day and by the second, so a test has to wait after it changes a score
 * or the date, or the page has not yet noted the standing or sent the letter.
 */
#include "tools/stand_in_server/rankings.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/plant.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/activity.h"
#include "proto/god_gift.h"
#include "proto/title.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, HisPlaceAmongTheChaptersIsByWhatIsPassed) {
  constexpr int32_t kChapters = 201;
  Say("chapter 10 2");
  const auto ranking = Rank(kChapters);
  // FillPlace splits the one score into two parameters: 100 * 10 + 2 = 1002 gives chapter 10 and
  // stage 2.
  EXPECT_EQ(ranking->SelfRankData->SpecParam[0], 10u);
  EXPECT_EQ(ranking->SelfRankData->SpecParam[1], 2u);
  for (int32_t i = 1; i < ranking->RankCnt; ++i) {
    const auto better = ranking->RankList[static_cast<size_t>(i - 1)],
               row = ranking->RankList[static_cast<size_t>(i)];
    EXPECT_GE(std::pair(better->SpecParam[0], better->SpecParam[1]),
              std::pair(row->SpecParam[0], row->SpecParam[1]));
  }
}

TEST_F(PagesTest, WhoHasEverythingIsTheFirst) {
  constexpr int32_t kStars = 212, kStarRace = 304, kPlantRace = 303, kTowerRace = 305, kBeastRace = 306;
  constexpr size_t kFloors = 30, kStrongestBeasts = 15000;
  const size_t stars = 3 * ThreeStarCfgMgr::Instance().GetEliteChallengeConfigList().size();
  const auto plants = static_cast<size_t>(std::ranges::count_if(
      PlantTables().GetAllPlantCfgList(), [](const auto& plant) { return plant->NotNeedPick == 0; }));
  // The best of the others must stay strictly below the full score. The player is added last
  // before a stable sort, so a tie would leave him behind. Another player of level 42 would break
  // this for the towers (42 / 7 * 5 = 30), and one of strength 50000 for the beasts (50000 * 3 /
  // 10 = 15000).
  for (const auto& [ranking, most] : {std::pair(kStars, stars),
                                      {kStarRace, stars},
                                      {kPlantRace, plants},
                                      {kTowerRace, kFloors},
                                      {kBeastRace, kStrongestBeasts}})
    EXPECT_LT(Rank(ranking)->RankList[0]->SpecParam[0], most) << ranking;
  constexpr int32_t kChapters = 201;
  Say("chapter 12 3");
  EXPECT_EQ(Rank(kChapters)->SelfRanking, 1);
}

// What a place wins, as windows show it.
Holding Promised(const net::CSNotifyRankCfg& told, int32_t ranking, int32_t place) {
  for (size_t i = 0; i < static_cast<size_t>(told.RankBootyCfgCnt); ++i) {
    const net::CSRankBootyCfgEntry& band = *told.RankBootyCfgList[i];
    // MaxRank is the better place and so the smaller number: place 7 falls in the band with
    // MaxRank 4 and MinRank 10.
    if (band.RankID == ranking && band.MaxRank <= place && place <= band.MinRank) return Held(*band.BootyList);
  }
  return {};
}

TEST_F(PagesTest, PlacesWinWhatTheyPromise) {
  Say("level 24");  // he can see all of them
  struct Case {
    int32_t Ranking;
    uint32_t Activity;  // whose end pays; 0: that of the day or the week
    const char* Name;
    int32_t Place = 0;
  };
  Case cases[] = {{206, 0, "世界首领"},   {213, 0, "跨服首领"},   {216, 0, "每周果树"}, {303, 148, "植物收集"},
                  {501, 160, "消费排行"}, {502, 161, "驱赶年兽"}, {503, 179, "寻宝"},   {504, 180, "跨服寻宝"}};
  const auto letters = [this](const Case& each) { return Letters(Format("{0}：第{1}名", each.Name, each.Place)); };
  for (Case& each : cases) {
    if (each.Activity != 0) Say(Format("openact {0} 3", each.Activity));
    Say(Format("score {0} 9000", each.Ranking));
    // Asked before any day passes: paying a daily or weekly ranking erases its score, and his
    // place goes with it.
    each.Place = Rank(each.Ranking)->SelfRanking;
    EXPECT_GT(each.Place, 0) << each.Name;
  }
  // Nine days outlast the three-day events and cross at least one end of a week. Later midnights
  // add no second letter, as the erased score leaves him without a place.
  for (int32_t day = 0; day < 9; ++day) {
    for (const Case& each : cases) {
      EXPECT_TRUE(!Server.IsOpen(each.Activity) || letters(each).empty()) << each.Name;
    }
    Server.Command("nextday");
    Wait(2);
  }
  for (const Case& each : cases) {
    const auto won = letters(each);
    ASSERT_EQ(won.size(), 1u) << each.Name;
    EXPECT_EQ(won[0], Promised(*Last<net::CSNotifyRankCfg>(), each.Ranking, each.Place)) << each.Name;
  }
}

TEST_F(PagesTest, NobodyIsPaidForARankingThatHeCantSeeYet) {
  constexpr std::pair<int32_t, const char*> kClosed[] = {{302, "等级竞速"}, {501, "消费排行"}};
  // Both activities last seven days, so they are over within the nine that follow.
  for (const char* line : {"race 302", "openact 160 7", "score 501 9000"}) Say(line);
  for (int32_t day = 0; day < 9; ++day) Server.Command("nextday"), Wait(1);
  for (const auto& [ranking, name] : kClosed) {
    // A ranking can be asked for before its function opens, so he has a place here; PayAfterEvents
    // skips it and notes no standing to pay for.
    const int32_t place = Rank(ranking)->SelfRanking;
    EXPECT_GT(place, 0) << name;
    EXPECT_TRUE(Letters(Format("{0}：第{1}名", name, place)).empty()) << name;
  }
  EXPECT_TRUE(Letters("等级竞速任务：剩余奖励").empty());
}

TEST_F(PagesTest, WhoIsAwayAtAnEventsEndIsPaidWhenHeComesBack) {
  constexpr int32_t kBeast = 502;
  Say("openact 161 1");
  Say("score 502 9000000");
  Server.Command("settime 2026-12-16 12:05:00");
  // This second stores run and score in m_standings while the event is open. Without it there
  // would be no 9000000 to pay for after his return.
  Wait(1);
  ASSERT_EQ(Rank(kBeast)->SelfRanking, 1);
  LogOut();
  Server.Command("nextday");
  // Starts another run while he is away. On his return the run numbers differ, so PayAfter pays by
  // the stored score, not by the present one.
  Server.Command("openact 161 7");
  Server.Command("nextday");
  Enter();
  Wait(2);
  EXPECT_EQ(Letters("驱赶年兽：第1名").size(), 1u);
  const auto titles = Last<net::CSTitleDataNotify>();
  bool hasTitle = false;
  for (size_t i = 0; i < titles->TitleListLen; ++i) hasTitle |= titles->TitleList[i]->TitleID == kHuntersTitle;
  EXPECT_TRUE(hasTitle);
  EXPECT_EQ(Letters("活动奖励：称号植物大师").size(), 1u);
  EXPECT_EQ(Letters("活动奖励：黄金头像框").size(), 1u);
  EXPECT_EQ(Letters("活动奖励：木牌气泡").size(), 1u);
  EXPECT_EQ(Rank(kBeast)->SelfRanking, 0) << "the next beast";
}

TEST_F(PagesTest, TheDayAfterARaceShowsHowItEnded) {
  Say("level 17");  // races are open
  constexpr int32_t kPlantRace = 303, kActivity = 148;
  const auto isShown = [this] {
    const auto told = Last<net::CSNotifyActivityOpenConfig>();
    bool isThere = false;
    for (int32_t i = 0; i < told->ActivityCount; ++i) isThere |= told->ActivityList[i]->ActivityType == kActivity;
    return isThere;
  };
  Say("race 303 1");
  Say("score 303 6");
  Wait(1);
  Server.Command("nextday");
  Wait(1);
  // Comes after the end was noted with 6, so it must not show until a new run of this race begins.
  Say("score 303 9");
  Say("race 304");
  EXPECT_TRUE(isShown());
  EXPECT_EQ(Rank(kPlantRace)->SelfRankData->SpecParam[0], 6u);
  Server.Command("nextday");
  Wait(1);
  EXPECT_FALSE(isShown());
  Say("race 303");
  EXPECT_EQ(Rank(kPlantRace)->SelfRankData->SpecParam[0], 9u) << "the next race";
}

TEST_F(PagesTest, ThePresentRaceIsSeenBeforeThatOfLastWeek) {
  Server.Command("calendar 1");
  for (int week = 0; week < 3; ++week) {
    for (int day = 0; day < 7; ++day) {
      Server.Command("nextday");
      Wait(1);
      const auto first = Last<net::CSNotifyRankActRelationCfg>()->RankActCfgList[0];
      // Enter lists open races first, so the first entry has to be open on each day, also when the
      // week changes.
      EXPECT_TRUE(Server.IsOpen(first->RankActivtyID)) << first->RankID;
    }
  }
}

// The first two tasks of this race ask for one and for five plants.
TEST_F(PagesTest, WhatTasksOweIsLeftInTheMailbox) {
  Say("level 17");  // races are open
  Say("race 303");
  Say("score 303 6");
  Wait(1);
  const auto claim = MakeRef<net::CSTaskStandardAwardReq>();
  // The tasks of a race use the activity after its own: 148 + 1.
  claim->ActivityType = 149;
  claim->TaskID = 1;
  ASSERT_EQ(Ask<net::CSTaskStandardAwardRes>(claim), 0);
  Server.Command("settime 2026-12-16 12:05:00");
  Wait(1);
  EXPECT_TRUE(Letters("植物收集任务：剩余奖励").empty());
  for (int32_t day = 0; day < 8; ++day) Server.Command("nextday"), Wait(1);
  // Six plants reach the tasks for one and five. The first one's 10 diamonds are claimed, which
  // leaves 20 from the second.
  const Holding ofSecond{{{kDiamonds, 0}, 20}};
  EXPECT_EQ(Letters("植物收集任务：剩余奖励"), std::vector{ofSecond});
  Say("score 303 10");
  claim->TaskID = 3;
  EXPECT_GT(Ask<net::CSTaskStandardAwardRes>(claim), 0) << "too late";
}
}  // namespace
}  // namespace stand_in
