#include "proto/turntable.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, AWheelIsFreeAgainInTheSecondThatItNames) {
  Say("turn 1");
  Server.SetTime(Server.Now() + 2 * kDay);
  const auto turn = MakeRef<net::CSTurnTableLotteryReq>();
  turn->LotteryCnt = 1;
  ASSERT_EQ(Ask<net::CSTurnTableLotteryRes>(turn), 0);
  Server.SetTime(Last<net::CSNotifyTurnTableData>()->DailyFreeLotteryTime + kDay);
  EXPECT_EQ(Ask<net::CSTurnTableLotteryRes>(turn), 0) << "he has no diamonds";
}
}  // namespace
}  // namespace stand_in
