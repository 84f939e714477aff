/*
 * Runs seasonal events through the test player: words begin and end them, requests play them, and
 * the checks read the last message told or the letters that came. Together the tests hold events
 * to their edges: progress lasts until another event begins, debts are mailed after the end to
 * those who took part, and offers depend on the day or the level. The order of the words matters,
 * as each acts on the state that the one before left.
 */
#include "base/format.h"
#include "proto/celebration.h"
#include "proto/celebration_config.h"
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
  // Both ask for the last message anew at each call, so the same check sees what was told later.
  const auto level = [this] { return Last<net::CSFestivalZhanLingData>()->Level; };
  const auto drawn = [this] { return Last<net::CSNotifyQuShuiActData>()->DrawPrizeCnt; };
  EXPECT_GT(level(), 1);
  EXPECT_EQ(drawn(), 1);
  Say("festival 0");
  Say("turn 1");
  // The end alone clears nothing; the level and the draws go back only when the next event begins.
  EXPECT_GT(level(), 1) << "nothing else has begun yet";
  Say("celebrate 1");
  Say("turn 3");
  Wait(1);
  EXPECT_EQ(level(), 1);
  EXPECT_EQ(drawn(), 0);
  EXPECT_EQ(Last<net::CSNotifyGetMoneyTreeData>()->Cnt, 4) << "the game keeps what it isn't told of a tier";
}

TEST_F(PagesTest, SmallPaymentsAddUpToATicketForTheStream) {
  constexpr uint32_t kTicket = 3823;
  Say("turn 3");
  // The first payment must leave no ticket and the second must complete one.
  for (const uint32_t tickets : {0, 1}) {
    Say("charge 3");
    EXPECT_EQ(Owned(kTicket), tickets);
  }
}

TEST_F(PagesTest, WhatAnEventOwesComesByMailToWhoTookPart) {
  const auto hasLetters = [this](bool hasThem) {
    // The plant comes after both events have ended, so for an account that did nothing before, it
    // must not count as taking part.
    Say("addplant 111");
    Wait(2);
    for (const char* title : {"植物庆典：剩余奖励", "云上庆典：剩余奖励"})
      EXPECT_EQ(Letters(title).size(), hasThem ? 1u : 0u) << title;
  };
  for (const char* line : {"addplant 111", "turn 3", "clouds 1"}) Say(line);
  const auto sign = MakeRef<net::CSXianJieActSignAwardReq>();
  sign->SignDay = 1;
  EXPECT_EQ(Ask<net::CSXianJieActSignAwardRes>(sign), 0);
  for (const char* line : {"turn 1", "clouds 0"}) Say(line);
  hasLetters(true);
  // Another account enters only now, to show that letters go by what each player did.
  Own.Account = 8;
  Enter();
  hasLetters(false);
}

// The rules of Christmas say so.
TEST_F(PagesTest, BoxesThatAWheelOwesComeByMail) {
  constexpr uint32_t kWheel = 152, kFlower = 3840;
  // One day long, so that a single "nextday" ends it.
  Say("celebrate 5 1");
  Say(Format("additem {0} 10", kFlower));
  const auto turn = MakeRef<net::CSNewXianJunActTurnReq>();
  turn->ActType = kWheel;
  turn->TurnCnt = 10;
  ASSERT_EQ(Ask<net::CSNewXianJunActTurnRes>(turn), 0);
  const auto box = MakeRef<net::CSGetNewXianJunActBoxAwardReq>();
  box->ActType = kWheel;
  // Ten turns reach the boxes at 5 and at 10. Taking the first here leaves just the second for the
  // letter.
  box->CumuCnt = 5;
  ASSERT_EQ(Ask<net::CSGetNewXianJunActBoxAwardRes>(box), 0);
  Server.Command("nextday");
  Wait(3);
  const Holding ofTenTurns{{{kDiamonds, 0}, 30}};
  EXPECT_EQ(Letters("福气转盘：剩余奖励"), std::vector{ofTenTurns});
  // The box that was mailed must not be given a second time on request.
  box->CumuCnt = 10;
  EXPECT_GT(Ask<net::CSGetNewXianJunActBoxAwardRes>(box), 0);
}

TEST_F(PagesTest, TheBeastHidesOnlyOnTheFirstMorning) {
  const auto isHidden = [this](const char* time) {
    // The calendar is off while the clock is set, and begins its events anew at the new time.
    Say("calendar 0");
    Say(Format("settime {0}", time));
    Say("calendar 1");
    Wait(1);
    // Hidden means that the beginning which the game was told still lies ahead.
    return static_cast<uint32_t>(Last<net::CSNotifySpringNienConfig>()->BeginTime) > Server.Now();
  };
  EXPECT_TRUE(isHidden("2041-01-10 09:00:00"));
  EXPECT_FALSE(isHidden("2041-01-11 09:00:00"));
}

TEST_F(PagesTest, TheGiftWithAnEggComesWithPets) {
  constexpr uint32_t kWithEgg = 4;
  Say("clouds 1");
  const auto isOffered = [this] {
    const auto gifts = Last<net::CSNotifyXianJieActGiftCfg>();
    bool isThere = false;
    for (size_t i = 0; i < gifts->CfgCnt; ++i) isThere |= gifts->CfgList[i]->GiftRank == kWithEgg;
    return isThere;
  };
  const auto buy = MakeRef<net::CSXianJieActGiftAwardPreReq>();
  buy->GiftRank = kWithEgg;
  EXPECT_FALSE(isOffered());
  // A gift that isn't listed must be refused, too, not just left out of the list.
  EXPECT_GT(Ask<net::CSXianJieActGiftAwardPreRes>(buy), 0);
  Say("level 13");
  EXPECT_TRUE(isOffered());
  EXPECT_EQ(Ask<net::CSXianJieActGiftAwardPreRes>(buy), 0);
}
}  // namespace
}  // namespace stand_in
