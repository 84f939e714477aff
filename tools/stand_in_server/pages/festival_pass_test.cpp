/*
 * Plays the festival pass from the client's side. Lines to the server start an event and let the
 * days pass, orders and payments go through the web addresses, and the checks read the last
 * message of a kind or the letters in the mailbox. The first test earns the whole pass by daily
 * play. The others share a fixture that starts a one-day event with some experience, so that a
 * single NextDay() ends it, and differ in when the order, the payment, the logout and the end
 * come.
 */
#include "proto/festival_pass.h"

#include "base/format.h"
#include "proto/festival_mission.h"
#include "proto/recharge.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// He plays one chapter a day and pays for nothing.
TEST_F(PagesTest, WhoPlaysEachDayFinishesThePassOfEveryEventOnItsLastDay) {
  // kDays repeats the 4 of the command below, so the two change together.
  constexpr int32_t kDays = 4, kHighest = 30;
  constexpr uint32_t kExchange = 5;  // a task
  const auto claim = MakeRef<net::CSDrawnFestivalMissionAwardReq>();
  const auto word = MakeRef<net::CSFestivalJiziExchangeReq>();
  word->DangWei = 4;
  word->ExchangeCnt = 1;
  // "festival" comes twice on purpose: a second run has to start from nothing. Were the level kept
  // from the first, it would be 30 on day 1 already and the check below would fail.
  for (const std::string event : {"festival", "celebrate", "cobrand", "festival"}) {
    Server.Command(event + " 1 4");
    for (int32_t day = 1; day <= kDays; ++day) {
      Say("addmoney 1 5");
      ASSERT_EQ(Start(1), 0);
      for (int32_t stage = 1; stage <= 3; ++stage) {
        if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
        ASSERT_EQ(End(true), 0);
      }
      // The field of the message is itself the counter, so the same object claims tasks 1 to 5.
      // The exchange goes out just before task 5 is claimed, since that task asks for it.
      for (claim->MissionID = 1; claim->MissionID <= kExchange; ++claim->MissionID) {
        if (claim->MissionID == kExchange) Send(word);
        Send(claim);
      }
      // Comparing two truths catches both mistakes: level 30 reached before day 4, and level 30
      // not reached on day 4.
      EXPECT_EQ(Last<net::CSFestivalZhanLingData>()->Level == kHighest, day == kDays) << event << ", day " << day;
      Server.Command("nextday");
      Wait(1);
    }
  }
}

// A paid pass isn't lost, whenever the payment comes and wherever the player is then.
struct FestivalPassTest : PagesTest {
  static constexpr uint32_t kPass = 2641;
  static constexpr int32_t kPrice = 68;
  void SetUp() override {
    PagesTest::SetUp();
    Say("festival 1 1");
    Say("passexp 500");
  }
  void NextDay() {
    Server.Command("nextday");
    Wait(1);
  }
  // Gives what stands between the quotes after the field's name, whose search text is 10
  // characters long. An answer without that field comes back whole, so that a test can look at the
  // refusal.
  std::string Order() {
    const std::string answer =
        *Server.AskByWeb(Format("https://pay.example/order?uin={0}&goodid={1}", kUin, kPass));
    const size_t id = answer.find("OrderID\":\"");
    return id == answer.npos ? answer : answer.substr(id + 10, answer.find('"', id + 10) - id - 10);
  }
  // Takes the order as text, so a test can keep one and pay it days later or while the player is
  // logged out.
  void Pay(const std::string& order) {
    Server.AskByWeb(Format("https://pay.example/notify?app_order_id={0}&amount={1}", order, kPrice));
    Wait(1);
  }
  // How many diamonds each of the player's letters brings; only the paid column gives them.
  std::vector<int32_t> Letters() {
    std::vector<int32_t> letters;
    // The qualifier is needed because this method hides the one of PagesTest. A letter without
    // diamonds counts as 0 and keeps its place, so the free column's letter shows up in the
    // expected lists.
    for (Holding& letter : PagesTest::Letters("节日战令：剩余奖励")) letters.push_back(letter[{kDiamonds, 0}]);
    return letters;
  }
  bool HasPass() const { return Last<net::CSFestivalZhanLingData>()->BuyZhanlingTime != 0; }
  static constexpr int32_t kAllDiamonds = 130;  // of the five levels that the player has reached
};

TEST_F(FestivalPassTest, WhatIsLeftComesByMailOnce) {
  Pay(Order());
  EXPECT_TRUE(HasPass());
  NextDay();
  ASSERT_EQ(Letters().size(), 1u);
  EXPECT_GT(Letters()[0], kAllDiamonds) << "to pay was a task, which raises it, too";
  const auto claim = MakeRef<net::CSFestivalZhanLingGetAwardReq>();
  claim->IsGetAll = 1;
  EXPECT_EQ(Ask<net::CSFestivalZhanLingGetAwardRes>(claim), static_cast<int32_t>(kNothingDue));
  // Index 4 is the fifth level: what came by letter has to be marked as taken.
  EXPECT_EQ(Last<net::CSFestivalZhanLingData>()->FestivalZhanLingAwardData->AwardList[4]->IsGetExtraAward, 1);
  NextDay();
  // Neither the next festival nor another login may send the letter again.
  Say("festival 2");
  Enter();
  EXPECT_EQ(Letters().size(), 1u);
}

TEST_F(FestivalPassTest, WhoWasAwayFindsItWhenHeComesBack) {
  Pay(Order());
  LogOut();
  NextDay();
  // He is logged out, so the line goes to the server directly. Another event now stands in the
  // place of the one he paid for, and his letter must come all the same.
  Server.Command("cobrand 1");
  NextDay();
  Enter();
  EXPECT_EQ(Letters(), std::vector{kAllDiamonds});
  EXPECT_EQ(Last<net::CSFestivalZhanLingData>()->Level, 1) << "another event has its own";
}

TEST_F(FestivalPassTest, WhatWasOrderedInTimeMayBePaidLater) {
  const std::string first = Order();
  NextDay();
  EXPECT_EQ(Letters(), std::vector{0}) << "the free column";
  Pay(first);
  EXPECT_EQ(Letters(), (std::vector{0, kAllDiamonds}));

  // The second order is made in festival 2 but paid in festival 1, which runs by then. The payment
  // has to bring the letter of the old event and leave the new pass unbought.
  Say("festival 2 1");
  Say("passexp 500");
  const std::string second = Order();
  NextDay();
  Say("festival 1 1");
  Wait(1);
  Pay(second);
  EXPECT_EQ(Letters(), (std::vector{0, kAllDiamonds, 0, kAllDiamonds}));
  EXPECT_FALSE(HasPass()) << "that of the next festival";
}

TEST_F(FestivalPassTest, WhatWasPaidWhileHeWasAwayBelongsToItsFestival) {
  const std::string order = Order();
  LogOut();
  NextDay();
  Pay(order);
  Server.Command("festival 2");
  NextDay();
  Enter();
  Wait(10);
  EXPECT_EQ(Letters(), (std::vector{0, kAllDiamonds}));
  EXPECT_FALSE(HasPass()) << "that of the next festival";
}

TEST_F(FestivalPassTest, NobodyBuysItAfterTheEnd) {
  // He gets the means to pay first, so that the refusals below come from the end of the festival
  // and not from an empty purse.
  Say("additem 3014 100");
  Say("addmoney 3 1000");
  NextDay();
  const auto check = MakeRef<net::CSKJCheckReq>();
  check->GoodId = kPass;
  EXPECT_EQ(Ask<net::CSKJCheckRes>(check), static_cast<int32_t>(kIsOver));
  const auto coupon = MakeRef<net::CSUseCouponBuyGoodsReq>();
  coupon->GoodsID = kPass;
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), static_cast<int32_t>(kIsOver));
  const auto levels = MakeRef<net::CSFestivalZhanLingBuyLevelReq>();
  levels->TargetLevel = 9;
  EXPECT_EQ(Ask<net::CSFestivalZhanLingBuyLevelRes>(levels), static_cast<int32_t>(kIsOver));
  EXPECT_TRUE(Order().starts_with(R"({"ret":)")) << "no order";
  EXPECT_FALSE(HasPass());
}
}  // namespace
}  // namespace stand_in
