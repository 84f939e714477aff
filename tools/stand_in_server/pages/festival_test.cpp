/*
 * Checks that a festival's task can be claimed while the festival runs and not after it, and that
 * what a day has earned comes by letter on the next.
 */
#include "proto/festival_mission.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, TasksOfAFestivalGiveNothingAfterItsEnd) {
  const auto claim = MakeRef<net::CSDrawnFestivalMissionAwardReq>();
  claim->MissionID = 1;  // the task to log in
  Say("festival 1");
  Say("festival 0");
  EXPECT_EQ(Ask<net::CSDrawnFestivalMissionAwardRes>(claim), static_cast<int32_t>(kIsOver));
  // The refused claim must not have used the task up.
  Say("festival 1");
  EXPECT_EQ(Ask<net::CSDrawnFestivalMissionAwardRes>(claim), 0);
}

TEST_F(PagesTest, WhatADayOfAFestivalHasEarnedComesByMail) {
  Say("festival 1 4");
  for (size_t letters : {0, 1}) {  // on the first day he only logs in
    Server.Command("nextday");
    Wait(1);
    EXPECT_EQ(Letters("节日活动：剩余奖励").size(), letters);
    ASSERT_EQ(Start(1), 0);
    ASSERT_EQ(End(true), 0);
  }
}
}  // namespace
}  // namespace stand_in
