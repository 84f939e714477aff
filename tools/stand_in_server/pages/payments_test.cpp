#include "proto/recharge.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, WhoPaysForWeeksGetsIn) {
  for (int day = 0; day < 25; ++day) {
    Say("charge 6");
    Server.Command("nextday");
  }
  ASSERT_TRUE(IsThere());
  Enter();
  Wait(1);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, WhoWasAwayGetsWhatHeHasPaidFor) {
  for (bool isForgotten : {false, true}) {
    SCOPED_TRACE(isForgotten);
    const uint32_t before = Player().Money.at(kDiamonds);
    const std::string order = *Server.AskByWeb("https://pay.example/order?uin=7&goodid=11");
    const std::string id(1, order[order.find("OrderID") + 10]);
    Server.Command(isForgotten ? "restart" : "close");
    Wait(1);
    const std::string paid = "https://pay.example/notify?amount=6&app_order_id=" + id;
    EXPECT_EQ(Server.AskByWeb(paid), "ok");
    isForgotten ? Enter() : Connect(true);
    Wait(3);
    Say("level 5");  // with this request the player hears what he has missed
    EXPECT_EQ(Player().Money.at(kDiamonds), before + 60);
    EXPECT_TRUE(Last<net::CSNotifyKJSucc>());
    Told.clear();
    Server.AskByWeb(paid);
    EXPECT_EQ(Player().Money.at(kDiamonds), before + 60) << "once";
  }
}
}  // namespace
}  // namespace stand_in
