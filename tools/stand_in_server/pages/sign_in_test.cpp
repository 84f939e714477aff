#include "proto/login_activity.h"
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
}  // namespace
}  // namespace stand_in
