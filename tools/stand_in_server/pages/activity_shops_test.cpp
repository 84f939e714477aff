#include "proto/chain_gift.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ShopsOfEventsSellNothingAfterTheirEnd) {
  constexpr int32_t kShop = 200;
  Say("cobrand 1 1");
  Say("addmoney 2 10000");
  const auto goods = MakeRef<net::CSActivityShopBuyReq>();
  goods->ActivityType = kShop;
  goods->GoodID = 5;
  goods->BuyCnt = 1;
  EXPECT_EQ(Ask<net::CSActivityShopBuyRes>(goods), 0);
  Server.Command("nextday");
  EXPECT_EQ(Ask<net::CSActivityShopBuyRes>(goods), static_cast<int32_t>(kIsOver));
}
}  // namespace
}  // namespace stand_in
