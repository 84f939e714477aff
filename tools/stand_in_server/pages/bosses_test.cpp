#include "proto/activity.h"
#include "proto/game_play_notify.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, DamageCountsForTheDayOnWhichTheFightBegan) {
  constexpr int32_t kWorldBoss = 5001;
  const auto damage = [this] { return Last<net::CSNotifyWorldBossData>()->DailyTotalDamage; };
  Server.Command("settime 2040-05-01 04:59:00");
  Wait(1);
  ASSERT_EQ(Start(kWorldBoss), 0);
  Server.Command("settime 2040-05-01 05:01:00");
  Wait(1);
  EXPECT_EQ(End(false, true, 700), 0);
  EXPECT_EQ(damage(), 0);
  ASSERT_EQ(Start(kWorldBoss), 0);
  EXPECT_EQ(End(false, true, 50), 0);
  EXPECT_EQ(damage(), 50);
}

TEST_F(PagesTest, DamageToBossesBeginsAnewEachDay) {
  Say("bossdamage 700");
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(Last<net::CSNotifyWorldBossData>()->DailyTotalDamage, 0);
  EXPECT_EQ(Last<net::CSNotifyCrossWorldBossData>()->TotalDamage, 0);
  EXPECT_EQ(Last<net::CSNotifyCrossWorldBossData>()->LastDamage, 700) << "a sweep repeats it";
}

TEST_F(PagesTest, DamageToTheBossOfAllServersGoesWithHim) {
  Server.Command("settime 2040-05-01 23:59:00");
  Wait(1);
  Say("bossdamage 700");
  Server.Command("settime 2040-05-02 00:01:00");
  Wait(1);
  EXPECT_EQ(Last<net::CSNotifyCrossWorldBossData>()->TotalDamage, 0);
  EXPECT_EQ(Last<net::CSNotifyWorldBossData>()->DailyTotalDamage, 700) << "there are no new attempts yet";
}

TEST_F(PagesTest, AFightThatOutlastsTheBossOfAllServersDoesNothingToTheNextOne) {
  constexpr int32_t kRanking = 213;
  const auto fight = [this](const char* end) {
    EXPECT_EQ(Start(Last<net::CSNotifyCrossWorldBossData>()->ChapterID), 0);
    Server.Command(end);
    Wait(1);
    EXPECT_EQ(End(false, true, 700), 0);
    return Last<net::CSNotifyCrossWorldBossData>();
  };
  Server.Command("settime 2040-05-01 23:59:00");
  Wait(1);
  EXPECT_EQ(fight("settime 2040-05-02 00:01:00")->TotalDamage, 0);
  EXPECT_EQ(Rank(kRanking)->SelfRanking, 0);
  EXPECT_EQ(fight("settime 2040-05-02 00:03:00")->TotalDamage, 700);
}

TEST_F(PagesTest, TheBossOfAllServersStaysUntilTheNextOneComes) {
  constexpr uint32_t kActivity = 157;
  EXPECT_EQ(Server.EndOf(kActivity), Last<net::CSNotifyCrossWorldBossData>()->NextChapterTime);
}

TEST_F(PagesTest, WhoPlaysByTheCalendarMeetsBossesAtTheHoursOnTheirCards) {
  constexpr int32_t kWorldBoss = 5001;
  constexpr uint32_t kActivity = 17;
  Server.Command("calendar 1");
  const auto isThere = [&](const char* time) {
    Server.Command(std::string("settime 2040-05-02 ") + time);
    Wait(1);
    return Server.IsOpen(kActivity);
  };
  EXPECT_FALSE(isThere("00:00:10"));
  EXPECT_GT(Start(kWorldBoss), 0);
  const auto asked = MakeRef<net::CSGetActivityNextOpenTimeReq>();
  asked->ActivityType = kActivity;
  Send(asked);
  const auto opens = static_cast<uint32_t>(Last<net::CSGetActivityNextOpenTimeRes>()->OpenTime);
  EXPECT_EQ(opens, Server.Midnight(0) + 5 * 3600);
  EXPECT_FALSE(isThere("04:59:00"));
  EXPECT_TRUE(isThere("05:00:00"));
  EXPECT_TRUE(isThere("23:59:00"));
  EXPECT_EQ(Start(kWorldBoss), 0);
}

TEST_F(PagesTest, NobodyFightsTheBossOfYesterday) {
  const int32_t before = Last<net::CSNotifyCrossWorldBossData>()->ChapterID;
  Say("nextboss");
  EXPECT_GT(Start(before), 0);
  EXPECT_EQ(Start(Last<net::CSNotifyCrossWorldBossData>()->ChapterID), 0);
}
}  // namespace
}  // namespace stand_in
