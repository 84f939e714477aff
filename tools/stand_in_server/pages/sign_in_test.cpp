#include "proto/login_activity.h"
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
}  // namespace
}  // namespace stand_in
