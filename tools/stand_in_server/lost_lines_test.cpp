// What players hear who come back over a new line.
#include "proto/chain_gift.h"
#include "proto/game_play.h"
#include "proto/item_use.h"
#include "proto/login.h"
#include "proto/recharge.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/social_task.h"
#include "proto/spell.h"
#include "proto/tour.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// A player who was heard so long after his login that he must know all that it has brought.
struct LostLinesTest : PagesTest {
  void SetUp() override {
    PagesTest::SetUp();
    Server.Command("settime 2026-12-16 12:00:30");  // the first second after a login tells him more
    HearAll();
  }
  void HearAll() {
    Wait(5);
    Send(MakeRef<net::CSHeatBeatReq>());
  }
};

TEST_F(LostLinesTest, WhatHeMissedComesOnceHeIsHeardAgain) {
  Server.CloseAll();
  Server.Update();
  EXPECT_FALSE(IsThere());
  const int64_t before = Count<net::CSNotifyTourData>();
  Server.Command("nextday");
  Server.Update();
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyTourData>(), before);  // the line may break again before that
  Connect(true);
  const int64_t answers = std::ranges::count(Told, 2002, &Packet::Cmd);
  LogIn(true);  // once more, as the answer is late
  EXPECT_EQ(std::ranges::count(Told, 2002, &Packet::Cmd), answers + 1);
  for (int32_t beat = 0; beat < 2; ++beat) {
    Send(MakeRef<net::CSHeatBeatReq>());
    EXPECT_EQ(Count<net::CSNotifyTourData>(), before + 1);
  }
}

// The player's data and the notices of the day come again: he may have heard nothing of what he did last.
TEST_F(LostLinesTest, WhatWentWithTheLineIsToldAgain) {
  const auto bought = [&] { return Last<net::CSNotifyRoleDataDirty>()->RoleData->BaseData->DailyBuyStmaCount; };
  Say("addmoney 3 1000");
  Server.Troubles.Misbehave(Mischief::Drop, 100);
  Send(MakeRef<net::CSBuyStmaReq>());
  const auto heard = bought();
  ASSERT_EQ(Player().StaminaBought, heard + 1);
  Send(MakeRef<net::CSHeatBeatReq>());  // a heartbeat that was on its way already
  Server.Troubles.Misbehave(Mischief::None, 0);
  Server.CloseAll();
  Connect(true);
  const int64_t tours = Count<net::CSNotifyTourData>();
  Send(MakeRef<net::CSHeatBeatReq>());
  EXPECT_EQ(bought(), heard + 1);
  EXPECT_EQ(Count<net::CSNotifyTourData>(), tours + 1);
}

// The server says yes, and the line breaks before the rest. His data come again, but no prize is shown twice.
TEST_F(LostLinesTest, WhatFollowsAnAnswerIsToldAgain) {
  const auto lose = [&]<class T>(const Ref<T>& request) {
    HearAll();
    Server.Troubles.BreakAfter(T::kCommand);
    Send(request);
    EXPECT_FALSE(Server.Troubles.Lost.empty());
    Server.Update();
    EXPECT_FALSE(IsThere());
    Told.clear();
    Connect(true);
    Send(MakeRef<net::CSHeatBeatReq>());
  };
  const auto card = MakeRef<net::CSGMReq>();
  card->input = "adcard";
  lose(card);
  ASSERT_TRUE(Last<net::CSNotifyAdTeQuanData>());
  EXPECT_EQ(Last<net::CSNotifyAdTeQuanData>()->IsGetAward, 1);
  EXPECT_FALSE(Last<net::CSBootyNotifyRes>());

  Say("additem 3402 10");
  const auto spell = MakeRef<net::CSStudyXianFaReq>();
  spell->XianFaID = 2;
  lose(spell);
  EXPECT_EQ(Last<net::CSNotifyXianFaData>()->XianFaCnt, 2u);

  const auto gift = MakeRef<net::CSChainGiftBuyReq>();
  gift->SortID = 1;
  lose(gift);
  EXPECT_EQ(Last<net::CSNotifyChainGiftData>()->BuyGiftCnt, 1u);
}

// The game pops up each gift that wasn't in the message before.
TEST_F(LostLinesTest, OfTheGiftsThatHeHasReachedOnlyTheNewestListIsToldAgain) {
  Say("reach 1");
  Say("reach 2");
  Server.CloseAll();
  Told.clear();
  Connect(true);
  Send(MakeRef<net::CSHeatBeatReq>());
  ASSERT_EQ(Count<net::CSNotifyTargetGiftData>(), 1);
  EXPECT_EQ(Last<net::CSNotifyTargetGiftData>()->TypeCnt, 2u);
}

TEST_F(LostLinesTest, WhatASweepBroughtIsToldAgain) {
  Say("bossdamage 1000");
  Server.Troubles.Misbehave(Mischief::Drop, 100);
  auto sweep = MakeRef<net::CSGamePlaySaoDangReq>();
  sweep->ChapterID = 5001;
  Send(sweep);
  ASSERT_EQ(Count<net::CSGamePlaySaoDangRes>(), 0);
  Server.Troubles.Misbehave(Mischief::None, 0);
  Server.CloseAll();
  Connect(true);
  Send(MakeRef<net::CSHeatBeatReq>());
  ASSERT_EQ(Count<net::CSGamePlaySaoDangRes>(), 1);
  EXPECT_GT(Last<net::CSGamePlaySaoDangRes>()->BootyList->AwardItemCnt, 0);
}

// The device that he has logged in with last keeps the line, whatever the other one does.
TEST_F(LostLinesTest, TwoDevicesDontTakeTheLineFromEachOther) {
  constexpr int32_t kOnOtherDevice = 2;
  Device first;
  std::swap(Own, first);
  Enter();
  std::swap(Own, first);
  for (const bool comesBack : {false, true}) {
    Told.clear();
    comesBack ? Connect(true) : Wait(1);
    ASSERT_TRUE(Last<net::CSActLogoutRes>()) << comesBack;
    EXPECT_EQ(Last<net::CSActLogoutRes>()->GameReason, kOnOtherDevice);
  }
  std::swap(Own, first);
  Told.clear();
  Send(MakeRef<net::CSHeatBeatReq>());
  EXPECT_TRUE(Last<net::CSHeatBeatRes>());
}

TEST_F(LostLinesTest, OneKindOfRequestCanBeLateWhileTheLineWorks) {
  Say("addmoney 3 1000");
  const int64_t beats = Count<net::CSHeatBeatRes>();
  Server.Troubles.ReadLate(net::CSBuyStmaReq::kCommand, 12);
  Send(MakeRef<net::CSBuyStmaReq>());
  Send(MakeRef<net::CSHeatBeatReq>());
  Wait(11.5);
  EXPECT_EQ(Count<net::CSHeatBeatRes>(), beats + 1);
  EXPECT_EQ(Player().StaminaBought, 0u);
  Wait(0.5);
  EXPECT_EQ(Player().StaminaBought, 1u);
  EXPECT_EQ(Count<net::CSBuyStmaRes>(), 1);
  Send(MakeRef<net::CSBuyStmaReq>());
  Enter();
  Wait(20);
  EXPECT_EQ(Player().StaminaBought, 1u) << "it was lost with its line";
  Server.Troubles.ReadLate(net::CSBuyStmaReq::kCommand, 0);
  Send(MakeRef<net::CSBuyStmaReq>());
  EXPECT_EQ(Player().StaminaBought, 2u);
}
}  // namespace
}  // namespace stand_in
