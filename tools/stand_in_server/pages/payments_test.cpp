/*
 * Plays a customer against a running server: orders and payment notices go in by web, as from the
 * payment service, and the tests read what the player is told and what he then owns. OrdersTest
 * wraps this into steps, where Order returns the number that Pay needs and Pay returns the result
 * the player hears. The cases cover absent players, repeated payments, late payments and a second
 * account.
 */
#include "proto/binding.h"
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

TEST_F(PagesTest, WhoHasPaidIsOfferedHelp) {
  EXPECT_FALSE(Last<net::CSNotifyVipServiceCfg>());
  Say("charge 1");
  EXPECT_TRUE(Last<net::CSNotifyVipServiceCfg>());
  Told.clear();
  Enter();
  EXPECT_TRUE(Last<net::CSNotifyVipServiceCfg>());
}

TEST_F(PagesTest, WhoWasAwayGetsWhatHeHasPaidFor) {
  for (bool isForgotten : {false, true}) {
    SCOPED_TRACE(isForgotten);
    const uint32_t before = Player().Money.at(kDiamonds);
    const std::string order = *Server.AskByWeb("https://pay.example/order?uin=7&goodid=11");
    // Skips the seven letters of the name and the three characters between it and the number. It
    // takes a single digit, so the server may not have given out more than nine orders.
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
    // The same notice once more: the order is gone after its delivery, so the diamonds stay as
    // they are.
    Server.AskByWeb(paid);
    EXPECT_EQ(Player().Money.at(kDiamonds), before + 60) << "once";
  }
}

struct OrdersTest : PagesTest {
  std::string Order(uint32_t goods) {
    const std::string told = *Server.AskByWeb("https://pay.example/order?uin=7&goodid=" + std::to_string(goods));
    const size_t id = told.find("OrderID") + 10;
    // Reads up to the closing quote, so numbers of any length work.
    return told.substr(id, told.find('"', id) - id);
  }
  // Whether the goods have come, or why not.
  int32_t Pay(const std::string& order, int32_t price) {
    // Old messages have to go, or Last could return the result of an earlier payment.
    Told.clear();
    Server.AskByWeb("https://pay.example/notify?amount=" + std::to_string(price) + "&app_order_id=" + order);
    Wait(1);
    return Last<net::CSNotifyKJSucc>()->Result->Ret;
  }
  int32_t WhyNotSold(uint32_t goods) {
    auto check = MakeRef<net::CSKJCheckReq>();
    check->GoodId = goods;
    return Ask<net::CSKJCheckRes>(check);
  }
};

TEST_F(OrdersTest, WhoPaysTwiceForWhatHeCanHaveOnceGetsDiamonds) {
  constexpr int32_t kHasIt = 20010161;
  constexpr uint32_t kPack = 1, kMonthCard = 2611, kAdvertCard = 2613, kFirstCharge = 2201, kOfADay = 2002;
  const struct {
    uint32_t Goods;
    int32_t Price, Again;
    const char* Name = "";
  } kCases[] = {{kPack, 6, 0},
                {kMonthCard, 30, 0},
                {kAdvertCard, 98, kHasIt, "免广告卡"},
                {kFirstCharge, 6, kHasIt, "首充礼包"},
                {kOfADay, 6, kHasIt, "每日礼包"}};
  for (const auto& [goods, price, again, name] : kCases) {
    SCOPED_TRACE(goods);
    // Both orders are made before either is paid, so the goods are still to be had when each is
    // accepted.
    const std::string first = Order(goods), second = Order(goods);
    EXPECT_EQ(Pay(first, price), 0);
    EXPECT_EQ(Pay(second, price), again);
    EXPECT_EQ(WhyNotSold(goods), again);
    const std::vector<Holding> letters = Letters(std::string(name) + "：重复付款补偿");
    // One letter with ten times the price, such as 980 diamonds for 98, or no letter for goods
    // that can be bought again.
    const std::vector<Holding> due(again == 0 ? 0 : 1, {{{kDiamonds, 0}, 10 * price}});
    EXPECT_EQ(letters, due);
  }
}

TEST_F(OrdersTest, AGiftThatIsPaidADayLaterIsForSaleThen) {
  constexpr uint32_t kOfADay = 2002, kSmallPack = 2105;
  const std::string orders[] = {Order(kOfADay), Order(kSmallPack)}, again = Order(kOfADay);
  Server.Command("settime 2026-12-17 12:00:00");
  Wait(2);
  for (const std::string& order : orders) EXPECT_EQ(Pay(order, 6), 0);
  // Both orders for this gift belong to the run of the day on which they were made. The first has
  // used it up, although the gift is for sale again today.
  EXPECT_NE(Pay(again, 6), 0) << "that day had only one";
  for (uint32_t goods : {kOfADay, kSmallPack}) EXPECT_EQ(WhyNotSold(goods), 0) << goods;
}

TEST_F(OrdersTest, WhatAnotherPlayerHasIsStillForSale) {
  constexpr uint32_t kAdvertCard = 2613;
  const std::string order = Order(kAdvertCard);
  Device other{.Account = 8};
  // Account 8 gets the card in between. The payment for account 7 must be judged by what account 7
  // has.
  std::swap(Own, other);
  Enter();
  Say("adcard");
  std::swap(Own, other);
  EXPECT_EQ(Pay(order, 98), 0);
}
}  // namespace
}  // namespace stand_in
