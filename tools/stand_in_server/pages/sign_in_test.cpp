#include "proto/daily_sign.h"
#include "proto/login_activity.h"
#include "proto/login_award.h"
#include "proto/role_data.h"
#include "proto/turntable.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// The great reward comes on the last day; nobody signs days that are still to come.
TEST_F(PagesTest, ACelebrationHasAsManyDaysAsItLasts) {
  constexpr uint32_t kCelebration = 153;
  const auto sign = [this](int32_t day) {
    const auto request = MakeRef<net::CSLoginActSignReq>();
    request->ActivityType = kCelebration;
    request->LoginDay = day;
    return Ask<net::CSLoginActSignRes>(request);
  };
  Server.Command("nextday");
  Say("celebrate 1 2");
  Wait(1);
  EXPECT_EQ(sign(1), 0);
  EXPECT_GT(sign(2), 0);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(sign(2), 0);
  EXPECT_EQ(Last<net::CSLoginActSignRes>()->BootyAwardList->AwardItemCnt, 3);
  Server.Command("nextday");
  Wait(1);
  EXPECT_GT(sign(1), 0) << "it is over";
  EXPECT_TRUE(IsThere());
}

// His first login leads into a battle; the next one brings its reward, once.
TEST_F(PagesTest, TheFirstLoginIsRewardedWhenHeComesAgain) {
  LogOut();
  Server.TeachNewRoles();
  Own.Account = 8;
  const auto visit = [this] {
    Enter();
    LogOut();
    return Count<net::CSLoginAwardRes>();
  };
  Connect(false);
  CreateRole();
  LogOut();
  EXPECT_EQ(visit(), 0);
  Enter();
  Send(MakeRef<net::CSFinGuideReq>());
  LogOut();
  EXPECT_EQ(visit(), 1);
  EXPECT_EQ(visit(), 1);
}

TEST_F(NewcomerTest, HisSevenDaysBeginOnceHeCanSign) {
  Server.Command("nextday");
  Wait(1);
  Say("level 3");
  const auto sign = MakeRef<net::CSCycleLoginSignReq>();
  sign->Days = 2;
  EXPECT_EQ(Ask<net::CSCycleLoginSignRes>(sign), static_cast<int32_t>(kNothingDue));
  sign->Days = 1;
  EXPECT_EQ(Ask<net::CSCycleLoginSignRes>(sign), 0) << "and it costs nothing";
  const auto second = MakeRef<net::CSLoginActSignReq>();
  second->ActivityType = 56;
  second->LoginDay = 2;
  EXPECT_EQ(Ask<net::CSLoginActSignRes>(second), 0) << "rewards for his first days count from the very first";
}

// Before midnight his button cost nothing: his tap may still be on its way.
TEST_F(PagesTest, WhoSignsInTheLastSecondOfTheDayPaysNothing) {
  constexpr uint8_t kToday = 1;
  Say("addmoney 3 100");
  const auto sign = MakeRef<net::CSCycleLoginSignReq>();
  const auto paysAfter = [&](uint32_t seconds) {
    const auto told = Last<net::CSNotifyCycleLoginActData>();
    for (sign->Days = 1; told->DaysList[static_cast<size_t>(sign->Days - 1)]->SignState != kToday;) ++sign->Days;
    const uint32_t before = Player().Money.at(kDiamonds);
    Server.SetTime(Server.Midnight() + seconds);
    EXPECT_EQ(Ask<net::CSCycleLoginSignRes>(sign), 0);
    return before - Player().Money.at(kDiamonds);
  };
  EXPECT_EQ(paysAfter(0), 0u);
  EXPECT_EQ(paysAfter(2), 20u);
}

TEST_F(PagesTest, ThePlayerHearsWhenHisPrivilegeEnds) {
  Server.AskByWeb("https://pay.example/order?uin=7&goodid=2601");
  Server.AskByWeb("https://pay.example/notify?amount=30&app_order_id=1");
  Wait(1);
  const uint32_t end = Last<net::CSNotifyCycleLoginActData>()->EndTime;
  ASSERT_GT(end, Server.Now());
  Server.SetTime(end - 2);
  for (const bool isHeld : {true, false}) {
    Wait(1);
    EXPECT_EQ(Last<net::CSNotifyCycleLoginActData>()->IsPay != 0, isHeld);
  }
}

TEST_F(PagesTest, TheBoxesOfAMonthThatHeLeavesComeByMail) {
  constexpr int32_t kDays = 28, kDiamondsOfBoxes = 20 * (3 + 7 + 14 + 28);
  const auto sign = MakeRef<net::CSDailySignActSignReq>();
  while (sign->SignDay < kDays) {
    sign->SignDay = Last<net::CSGetDailySignActDataRes>()->SignDay + 1;
    ASSERT_EQ(Ask<net::CSDailySignActSignRes>(sign), 0);
    Server.Command("nextday");
    Wait(1);
  }
  const std::vector<Holding> letters = Letters("每日签到：剩余奖励");
  ASSERT_EQ(letters.size(), 1u);
  EXPECT_EQ(letters[0].at({kDiamonds, 0}), kDiamondsOfBoxes);
}
}  // namespace
}  // namespace stand_in
