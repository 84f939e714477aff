#include "proto/chat.h"
#include "proto/wishing_well.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, HeHearsWhenAWishIsFreeAgain) {
  const auto isFree = [&] { return Last<net::CSNotifyWishingWellData>()->IsFree != 0; };
  Say("turn 2");
  const auto wish = MakeRef<net::CSWishingWellReq>();
  wish->BuyCnt = 1;
  ASSERT_EQ(Ask<net::CSWishingWellRes>(wish), 0);
  EXPECT_FALSE(isFree());
  Server.Command("nextday");
  Wait(1);
  EXPECT_TRUE(isFree());
}

TEST_F(PagesTest, WhoWinsTheBigPrizeIsNamedToAll) {
  Device other{.Account = 8};
  std::swap(Own, other);
  Enter();
  std::swap(Own, other);
  Say("turn 2");
  Say("addmoney 3 2000");
  const auto choice = MakeRef<net::CSWishingWellChooseBigPrizeReq>();
  choice->BootyID = 3831;
  Send(choice);
  const auto wish = MakeRef<net::CSWishingWellReq>();
  wish->BuyCnt = 10;
  for (int32_t i = 0; i < 3; ++i) ASSERT_EQ(Ask<net::CSWishingWellRes>(wish), 0);
  const auto newest = [&] {
    return Last<net::CSNotifySvrAwardHistoryData>()->AwardHistoryList[0]->FormatMsg->Params[0];
  };
  EXPECT_NE(newest(), Player().Name) << "he hasn't seen his prize yet";
  Wait(7);
  EXPECT_EQ(newest(), Player().Name);
  EXPECT_EQ(Count<net::CSBroadcastNotifyRes>(), 1);
  EXPECT_EQ(Last<net::CSBroadcastNotifyRes>()->FormatMsg->Params[0], Player().Name) << "no part of the news' text";
  Told.clear();
  std::swap(Own, other);
  PassSecond();
  ASSERT_TRUE(Last<net::CSNotifySvrAwardHistoryData>()) << "the news name him, but the list doesn't";
  EXPECT_EQ(newest(), Player().Name);
}
}  // namespace
}  // namespace stand_in
