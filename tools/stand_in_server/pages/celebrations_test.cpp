#include "proto/festival_pass.h"
#include "proto/floating_cups.h"
#include "proto/spring_nien.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, TheNextEventBeginsAnew) {
  Say("festival 1");
  Say("passexp 500");
  Say("turn 3");
  Say("additem 3823 9");
  Say("cup 5");
  ASSERT_EQ(Ask<net::CSQuShuiDrawPrizeRes>(MakeRef<net::CSQuShuiDrawPrizeReq>()), 0);
  EXPECT_EQ(Last<net::CSQuShuiDrawPrizeRes>()->CellList[0], 101u);
  const auto level = [this] { return Last<net::CSFestivalZhanLingData>()->Level; };
  const auto drawn = [this] { return Last<net::CSNotifyQuShuiActData>()->DrawPrizeCnt; };
  EXPECT_GT(level(), 1);
  EXPECT_EQ(drawn(), 1);
  Say("festival 0");
  Say("turn 1");
  EXPECT_GT(level(), 1) << "nothing else has begun yet";
  Say("celebrate 1");
  Say("turn 3");
  Wait(1);
  EXPECT_EQ(level(), 1);
  EXPECT_EQ(drawn(), 0);
  EXPECT_EQ(Last<net::CSNotifyGetMoneyTreeData>()->Cnt, 4) << "the game keeps what it isn't told of a tier";
}
}  // namespace
}  // namespace stand_in
