// What players hear who come back over a new line.
#include "proto/game_play.h"
#include "proto/login.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/tour.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, WhatHeMissedComesOnceHeIsHeardAgain) {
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
TEST_F(PagesTest, WhatWentWithTheLineIsToldAgain) {
  const auto bought = [&] { return Last<net::CSNotifyRoleDataDirty>()->RoleData->BaseData->DailyBuyStmaCount; };
  Say("addmoney 3 1000");
  Server.Misbehave(Mischief::Drop, 100);
  Send(MakeRef<net::CSBuyStmaReq>());
  const auto heard = bought();
  ASSERT_EQ(Player().StaminaBought, heard + 1);
  Send(MakeRef<net::CSHeatBeatReq>());  // a heartbeat that was on its way already
  Server.Misbehave(Mischief::None, 0);
  Server.CloseAll();
  Connect(true);
  const int64_t tours = Count<net::CSNotifyTourData>();
  Send(MakeRef<net::CSHeatBeatReq>());
  EXPECT_EQ(bought(), heard + 1);
  EXPECT_EQ(Count<net::CSNotifyTourData>(), tours + 1);
}

TEST_F(PagesTest, WhatASweepBroughtIsToldAgain) {
  Say("bossdamage 1000");
  Server.Misbehave(Mischief::Drop, 100);
  auto sweep = MakeRef<net::CSGamePlaySaoDangReq>();
  sweep->ChapterID = 5001;
  Send(sweep);
  ASSERT_EQ(Count<net::CSGamePlaySaoDangRes>(), 0);
  Server.Misbehave(Mischief::None, 0);
  Server.CloseAll();
  Connect(true);
  Send(MakeRef<net::CSHeatBeatReq>());
  ASSERT_EQ(Count<net::CSGamePlaySaoDangRes>(), 1);
  EXPECT_GT(Last<net::CSGamePlaySaoDangRes>()->BootyList->AwardItemCnt, 0);
}

TEST_F(PagesTest, OneKindOfRequestCanBeLateWhileTheLineWorks) {
  Say("addmoney 3 1000");
  Server.ReadLate(net::CSBuyStmaReq::kCommand, 12);
  Send(MakeRef<net::CSBuyStmaReq>());
  Send(MakeRef<net::CSHeatBeatReq>());
  Wait(11.5);
  EXPECT_EQ(Count<net::CSHeatBeatRes>(), 1);
  EXPECT_EQ(Player().StaminaBought, 0u);
  Wait(0.5);
  EXPECT_EQ(Player().StaminaBought, 1u);
  EXPECT_EQ(Count<net::CSBuyStmaRes>(), 1);
  Send(MakeRef<net::CSBuyStmaReq>());
  Enter();
  Wait(20);
  EXPECT_EQ(Player().StaminaBought, 1u) << "it was lost with its line";
  Server.ReadLate(net::CSBuyStmaReq::kCommand, 0);
  Send(MakeRef<net::CSBuyStmaReq>());
  EXPECT_EQ(Player().StaminaBought, 2u);
}
}  // namespace
}  // namespace stand_in
