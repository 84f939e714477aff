/*
 * Drives a GameServer with text commands and checks its web logins, clock, calendar of activities
 * and replies to bad lines. The usual path is a command such as settime or nextday, then Update(),
 * which lets the server act on the new day, then a question such as IsOpen(). Tests on PagesTest
 * go through a player's messages instead, and one test draws prizes without a server. Dates are
 * fixed, so weekdays can be worked out by hand.
 */
#include "tools/stand_in_server/game_server.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <functional>
#include <set>

#include "config/tables/test_tables.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST(GameServerTest, EachNameIsAnAccountOfItsOwn) {
  GameServer server({.PacketKey = "any"});
  const auto login = [&](const std::string& name) {
    return *server.AskByWeb("https://account.example/auth?uuid=" + name + "&passwd=secret");
  };
  // A name that is a number becomes the uin itself. The comma closes the number, so 123 would not
  // pass for 12.
  EXPECT_NE(login("12").find("\"uin\":12,"), std::string::npos);
  EXPECT_NE(login("anna"), login("tom"));
  EXPECT_EQ(login("anna"), login("Anna")) << "some keyboards begin with a capital";
}

TEST(GameServerTest, DaysBeginWhenItsClockIsMoved) {
  GameServer server({.PacketKey = "any"});
  int32_t days = 0;
  server.OnNewDay([&] { ++days; });
  // The first Update() must not count as a new day. Below, two times on one date count once, so
  // days goes 1, 1, 2.
  server.Update();
  EXPECT_EQ(days, 0);
  uint32_t before = 0;
  for (auto [time, day] :
       {std::pair{"2040-05-01 08:00:00", 1}, {"2040-05-01 09:00:00", 1}, {"2040-05-02 08:00:00", 2}}) {
    EXPECT_EQ(server.Command(std::string("settime ") + time), std::string("done: settime ") + time);
    server.Update();
    EXPECT_EQ(days, day) << time;
    EXPECT_GT(server.Now(), before);
    before = server.Now();
  }
  // It is a Wednesday.
  EXPECT_EQ(GameServer::DayOf(server.Midnight()), GameServer::DayOf(before) + 1);
  // From Wednesday, 2 May, the next Monday is 7 May, five days on. One second before it still
  // belongs to the old week.
  EXPECT_EQ(GameServer::DayOf(server.Monday()), GameServer::DayOf(before) + 5);
  EXPECT_EQ(GameServer::WeekOf(server.Monday()), GameServer::WeekOf(before) + 1);
  EXPECT_EQ(GameServer::WeekOf(server.Monday() - 1), GameServer::WeekOf(before));
}

TEST(GameServerTest, ItsClockGoesOnWithItsSeconds) {
  // The clock moves only when the test changes this. From 7.9 to 8.9 is one second, which has to
  // lead from 23:59:59 to midnight exactly.
  double seconds = 7.9;
  GameServer server({.PacketKey = "any", .Seconds = [&] { return seconds; }});
  server.Command("settime 2026-12-16 23:59:59");
  const uint32_t midnight = server.Midnight();
  EXPECT_EQ(server.Now(), midnight - 1);
  seconds += 1;
  EXPECT_EQ(server.Now(), midnight);
}

TEST(GameServerTest, WestOfGreenwichNothingWasBeforeTheFirstDay) {
  // In POSIX notation WEST8 is eight hours behind UTC, so 20:00 there is already 04:00 of the next
  // day in UTC. Midnight is four hours off only if the server reckons in local time.
  setenv("TZ", "WEST8", true);
  tzset();
  GameServer server({.PacketKey = "any"});
  constexpr uint32_t kNeverOpen = 999;
  server.Command("settime 2040-05-01 20:00:00");
  EXPECT_EQ(server.Midnight() - server.Now(), 4u * 3600);
  EXPECT_EQ(server.TodayIn(kNeverOpen), server.Today() + 1);
}

// TestTables comes first, so it is built before PagesTest and outlives it.
struct WithoutRows : TestTables, PagesTest {};

// The tables of others may lack whatever a page counts on.
TEST_F(WithoutRows, PlayersGetIntoTheGameAndStay) {
  for (const char* line : {"level 20", "nextday"}) {
    Say(line);
    PassSecond();
  }
  EXPECT_EQ(Count<net::CSRoleLoginRes>(), 1);
  EXPECT_EQ(Player().Level, 20);
}

// He would meet himself among his friends and in rankings.
TEST_F(PagesTest, NobodyIsOfferedTheNameOfAnotherPlayer) {
  std::set<std::string> offered;
  // insert() gives false for a name already in the set, so asking stops at the first repetition.
  do {
    Send(MakeRef<net::CSQueryRandNameReq>());
  } while (offered.insert(Last<net::CSQueryRandNameRes>()->Name).second);
  for (const std::string& name : offered) EXPECT_FALSE(OtherPlayerNamed(name)) << name;
}

TEST(GameServerTest, ActivitiesEndByThemselves) {
  GameServer server({.PacketKey = "any"});
  constexpr uint32_t kActivity = 999;
  // Two days are today and tomorrow: the activity outlives the first nextday and is gone after the
  // second.
  server.OpenActivity(kActivity, 2);
  for (bool isOpen : {true, false}) {
    server.Command("nextday");
    server.Update();
    EXPECT_EQ(server.IsOpen(kActivity), isOpen);
  }
}

// Festivals last from Thursday to Sunday, or a whole week. Testers who begin an event themselves choose its days.
TEST(GameServerTest, AnotherFestivalComesEachWeek) {
  constexpr uint32_t kFestival = 135, kCelebration = 152, kCobrand = 191, kArrows = 107, kBeast = 161,
                     kSpringLook = 166;
  GameServer server({.PacketKey = "any"});
  const auto on = [&](const char* day) {
    server.Command(std::string("settime ") + day + " 12:00:00");
    server.Update();
    std::vector<uint32_t> open;
    // The order of this list is the order of the result, and the expected lists must follow it.
    for (uint32_t activity : {kFestival, kCelebration, kCobrand, kArrows, kBeast, kSpringLook}) {
      if (server.IsOpen(activity)) open.push_back(activity);
    }
    return open;
  };
  using Open = std::vector<uint32_t>;
  // A Thursday, but calendar 1 has not been given yet, so no festival opens.
  EXPECT_EQ(on("2040-05-31"), Open{});
  server.Command("calendar 1");
  // 4 and 10 June are the Monday and Sunday of a week that kArrows fills. The next festival has
  // only 14 to 17 June, Thursday to Sunday, so the Wednesday before and the Monday after are
  // empty.
  EXPECT_EQ(on("2040-06-04"), Open{kArrows});
  EXPECT_EQ(on("2040-06-10"), Open{kArrows});
  EXPECT_EQ(on("2040-06-13"), Open{});
  EXPECT_EQ(on("2040-06-14"), Open{kFestival});
  EXPECT_EQ(on("2040-06-17"), Open{kFestival});
  EXPECT_EQ(on("2040-06-18"), Open{});
  EXPECT_EQ(on("2040-06-21"), Open{kCobrand});
  EXPECT_EQ(on("2040-06-28"), Open{kFestival});
  EXPECT_EQ(on("2040-12-20"), Open{kCelebration});
  EXPECT_EQ(on("2040-12-27"), Open{kCelebration}) << "the server may have slept for a week";
  // The parentheses keep the comma between the activities from splitting the macro's arguments.
  EXPECT_EQ(on("2041-01-03"), (Open{kCelebration, kBeast, kSpringLook}));
}

// Two activities at a time, until the festival of the week begins.
TEST(GameServerTest, ActivitiesTakeTurns) {
  constexpr uint32_t kLuckyWheel = 9, kSquareWheel = 126;
  GameServer server({.PacketKey = "any"});
  EXPECT_TRUE(server.IsOpen(kLuckyWheel));
  server.Command("turn 5");
  EXPECT_FALSE(server.IsOpen(kLuckyWheel));
  EXPECT_TRUE(server.IsOpen(kSquareWheel));
  server.Command("calendar 1");
  std::set<std::string> weeks;
  for (const char* monday : {"2040-06-11", "2040-06-18", "2040-06-25"}) {
    server.Command(std::string("settime ") + monday + " 12:00:00");
    server.Update();
    std::string open;
    // Each activity gives one digit, so 010000 would be 12 alone. Three different texts in the set
    // at the end mean that no week repeats another.
    for (uint32_t activity : {9, 12, 31, 201, 126, 163}) open += server.IsOpen(activity) ? '1' : '0';
    EXPECT_EQ(std::ranges::count(open, '1'), 1) << monday;
    weeks.insert(open);
    // Three days lead from Monday to Thursday, when the festival begins, and a single Update() has
    // to cope with them. 163 is not in the list below, so nothing is asked of it then.
    server.Command("nextday");
    server.Command("nextday");
    server.Command("nextday");
    server.Update();
    for (uint32_t activity : {9, 12, 31, 201, 126}) EXPECT_FALSE(server.IsOpen(activity)) << monday;
  }
  EXPECT_EQ(weeks.size(), 3u);
}

TEST(GameServerTest, EachWeekHasARaceOfItsOwn) {
  GameServer server({.PacketKey = "any"});
  server.Command("settime 2040-06-13 12:00:00");
  server.Update();
  server.Command("calendar 1");
  std::set<uint32_t> seen;
  // The first round follows calendar 1 without an Update(), so a race has to be open by the
  // command alone.
  for (int32_t week = 0; week < 6; ++week) {
    for (uint32_t race : {142, 145, 148, 154, 173, 176}) {
      if (!server.IsOpen(race)) continue;
      EXPECT_EQ(server.EndOf(race), server.Monday());
      seen.insert(race);
    }
    // Each week has to bring one race not seen before, so six rounds use up all six.
    EXPECT_EQ(seen.size(), static_cast<size_t>(week) + 1);
    for (int32_t day = 0; day < 7; ++day) {
      server.Command("nextday");
      server.Update();
    }
  }
}

// Whatever was open before: no activity promises days that the festival of the week takes away.
TEST(GameServerTest, ATurnEndsWithTheDaysThatItPromises) {
  constexpr uint32_t kLuckyWheel = 9, kDaysOfFestival = 4;
  GameServer server({.PacketKey = "any"});
  for (const char* monday : {"2040-05-07", "2040-05-14", "2040-05-21", "2040-05-28", "2040-06-04", "2040-06-11"}) {
    server.Command("calendar 0");
    server.Command(std::string("settime ") + monday + " 12:00:00");
    server.Update();
    server.Command("calendar 1");
    if (server.IsOpen(kLuckyWheel)) {
      // On Monday, 7 May, the next Monday is the 14th, and four days less is Thursday the 10th,
      // when the festival begins. One week with the wheel is enough.
      EXPECT_EQ(GameServer::DayOf(server.EndOf(kLuckyWheel)),
                GameServer::DayOf(server.Monday()) - kDaysOfFestival);
      return;
    }
  }
  // With two turns in seven weeks, six Mondays in a row can miss only one of them, so the loop
  // should have returned.
  FAIL() << "it has two turns in seven weeks";
}

// Even in a year in which one event follows another, the game can be told of all open activities.
TEST(GameServerTest, ThereIsRoomForWhatComesAndGoes) {
  GameServer server({.PacketKey = "any"});
  server.Command("settime 2040-01-01 12:00:00");
  server.Command("calendar 1");
  for (int32_t day = 0; day < 366; ++day) {
    // The events of the day open first, then one more is tried. Closing it again keeps it from
    // taking up room on the next day.
    server.Update();
    EXPECT_EQ(server.Command("openact 999"), "done: openact 999") << day;
    server.Command("closeact 999");
    server.Command("nextday");
  }
}

TEST(GameServerTest, PrizesComeByTheirOdds) {
  // The rates add up to 100, so they read as percent: of 100,000 draws 0.5% are 500. The margins
  // below are over four standard deviations, about 22 and 145, so chance alone hardly ever fails
  // the test.
  constexpr float kRates[] = {0.5f, 30, 0, 69.5f};
  uint32_t drawn[std::size(kRates)] = {};
  for (int32_t i = 0; i < 100'000; ++i) ++drawn[DrawByOdds(kRates, std::identity())];
  EXPECT_NEAR(drawn[0], 500, 100);
  EXPECT_NEAR(drawn[1], 30'000, 600);
  EXPECT_EQ(drawn[2], 0u);
  EXPECT_EQ(RateText(kRates[0]) + RateText(kRates[1]), "0.5%30%");
}

TEST(GameServerTest, BadLinesAreAnswered) {
  GameServer server({.PacketKey = "any"});
  // Word 0 is the first one after the command's name, and 3 is used when there is none. A word
  // that is no number gives an error, not the 3.
  server.Gm("mail", [](const GmWords& words) { return "mail " + std::to_string(NumberIn(words, 0, 3)); });
  EXPECT_EQ(server.Command("mail"), "mail 3");
  EXPECT_EQ(server.Command("mail 7 "), "mail 7");
  EXPECT_EQ(server.Command("mail seven"), "no number: seven");
  EXPECT_EQ(server.Command("settime soon"), "no time such as 2026-12-24 08:00:00");
  EXPECT_EQ(server.Command("riddle 7"), "unknown: riddle 7");
  EXPECT_EQ(server.Command(""), "unknown: ");
}
}  // namespace
}  // namespace stand_in
