#include "base/format.h"
#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, EachLevelOfALeaguePaysTheWagesThatItShows) {
  for (const auto& level : LeagueTables().GetAllConfig()) {
    Say(Format("league 4 {0}", level->Grade));
    net::CSBootyAwardList shown;
    AddRewards(shown, static_cast<uint32_t>(level->WeekBootyID));
    EXPECT_GE(Last<net::CSNotifyLeagueSalaryData>()->RecvValue, shown.AwardItem[0]->AwardItemCnt) << level->Grade;
  }
}

TEST_F(PagesTest, WhatMembersChargeAddsToTheWagesOfTheWeek) {
  const auto pool = [this] { return Last<net::CSNotifyLeagueSalaryData>(); };
  Say("league 4");
  const int32_t charged = pool()->ChargeSalaryPoolValue, count = pool()->ChargeCnt;
  Say("charge 30");
  Say("charge 6");
  EXPECT_EQ(pool()->ChargeSalaryPoolValue, charged + 36);
  EXPECT_EQ(pool()->ChargeCnt, count + 1);
  Server.Command("settime 2026-12-21 12:00:00");
  PassSecond();
  EXPECT_EQ(pool()->ChargeSalaryPoolValue, charged);
}

TEST_F(PagesTest, TasksOfALeagueCountForItsWages) {
  const auto contribution = [this] { return Last<net::CSNotifyLeagueSalaryData>()->Contribution; };
  Say("league 4");
  EXPECT_EQ(contribution(), 0);
  EXPECT_EQ(Ask<net::CSLeagueTaskAwardRes>(MakeRef<net::CSLeagueTaskAwardReq>()), 0);
  EXPECT_GT(contribution(), 0);
}

TEST_F(PagesTest, DonationsStandInTheLog) {
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 2;
  Say("addmoney 2 5000");
  Say("league 4");
  for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(Ask<net::CSLeagueBuildRes>(donation), 0);
  donation->BuildID = 1;
  EXPECT_EQ(Ask<net::CSLeagueBuildRes>(donation), 0);
  const auto log = Last<net::CSNotifyLeagueLogData>()->LeagueLogData;
  ASSERT_EQ(log->BuildLogCnt, log->BuildLogList.Max());
  EXPECT_EQ(log->BuildLogList[0]->DailyAddGangExp, 20);
  EXPECT_EQ(log->BuildLogList[2]->DailyAddGangExp, 10) << "the newest";
}

TEST_F(PagesTest, MembersGiveSomethingEachDayWhenTheyAreThere) {
  const auto firstBox = static_cast<int32_t>(LeagueTables().GetAllDonateRewardCfgs()[0]->Progress);
  const auto expectGifts = [=, this] {
    const auto league = Last<net::CSNotifyLeagueData>();
    EXPECT_EQ(league->LeagueBaseData->BuildProgress, firstBox);
    const auto members = league->LeagueMemberData;
    const auto gift = league->LeagueLogData->BuildLogList[2];
    size_t giver = 0;
    while (members->MemberList[giver]->RoleBaseData->RoleName != gift->RoleName) ++giver;
    EXPECT_EQ(members->MemberList[giver]->LastOnlineTime, gift->BuildTime);
  };
  Say("league 4");
  expectGifts();
  Server.Command("nextday");
  Wait(1);
  expectGifts();
}

TEST_F(PagesTest, WhoWasJustSentAwayPaysForNoDonation) {
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 2;
  Say("addmoney 2 5000");
  const uint32_t gold = Player().Money.at(2);
  EXPECT_GT(Ask<net::CSLeagueBuildRes>(donation), 0);
  EXPECT_EQ(Player().Money.at(2), gold);
}

TEST_F(PagesTest, WhoWasJustSentAwayGetsHisWagesInTheNextLeague) {
  const auto wages = MakeRef<net::CSLeagueRecvWeekSalaryReq>();
  wages->SalaryType = 1;  // for his position
  EXPECT_GT(Ask<net::CSLeagueRecvWeekSalaryRes>(wages), 0);
  Say("league 4");
  EXPECT_EQ(Ask<net::CSLeagueRecvWeekSalaryRes>(wages), 0);
}

TEST_F(PagesTest, TheWagesOfAWeekAreThoseThatTheirPageTells) {
  constexpr uint32_t kMoney = 3;
  Say("league 4");
  Say("bossscore 50000");
  Say("contribute 100");
  const int32_t told = Last<net::CSNotifyLeagueSalaryData>()->RecvValue;
  const uint32_t before = Player().Money.at(kMoney);
  ASSERT_EQ(Ask<net::CSLeagueRecvWeekSalaryRes>(MakeRef<net::CSLeagueRecvWeekSalaryReq>()), 0);
  EXPECT_EQ(Player().Money.at(kMoney) - before, static_cast<uint32_t>(told));
  EXPECT_GT(told, 0);
}
}  // namespace
}  // namespace stand_in
