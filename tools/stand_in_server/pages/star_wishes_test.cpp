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
}  // namespace
}  // namespace stand_in
