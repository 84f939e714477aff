/*
 * Plays a carnival from its tasks to its end by moving the test clock. What was earned but not
 * claimed must come in one letter, and only after the seventh day. A player below the needed level
 * must still find the carnival running later.
 */
#include "proto/carnival.h"
#include "proto/plant.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, WhatTheCarnivalOwesComesByMailWhenItEnds) {
  const std::string title = "七日嘉年华：剩余奖励";
  const auto claim = MakeRef<net::CSDrawnCarnivalTaskAwardReq>();
  claim->TaskID = 11;
  claim->TaskSubID = 1;
  EXPECT_EQ(Ask<net::CSDrawnCarnivalTaskAwardRes>(claim), 0);
  Say("settime 2026-12-22 12:00:00");
  Wait(1);
  EXPECT_TRUE(Letters(title).empty()) << "the seventh day is part of it";

  Say("settime 2026-12-23 12:00:00");
  Wait(1);
  const auto letters = Letters(title);
  // In sum that is 5 * 27 = 135 of the item and 60 + 150 = 210 diamonds.
  ASSERT_EQ(letters.size(), 1u);
  // He has come on each day, so seven goals are reached and one is claimed. Their 70 points open two boxes.
  EXPECT_EQ(letters[0],
            (Holding{{{kItem, 3001}, 5 * (2 + 3 + 4 + 5 + 6 + 7)}, {{kDiamonds, 0}, 6 * 10 + 50 + 100}}));
  claim->TaskID = 21;
  EXPECT_EQ(Ask<net::CSDrawnCarnivalTaskAwardRes>(claim), static_cast<int32_t>(kIsOver));
  // Entering again must not send the letter twice.
  LogOut();
  Enter();
  EXPECT_EQ(Letters(title).size(), 1u);
}

TEST_F(PagesTest, TheCarnivalWaitsForWhoCannotSeeItYet) {
  Say("level 3");
  // Eight days outlast the carnival, had it begun at level 3.
  for (int32_t day = 0; day < 8; ++day) Say("nextday");
  Wait(1);
  Say("level 4");
  const auto claim = MakeRef<net::CSDrawnCarnivalTaskAwardReq>();
  claim->TaskID = 11;
  claim->TaskSubID = 1;
  EXPECT_EQ(Ask<net::CSDrawnCarnivalTaskAwardRes>(claim), 0);
}
}  // namespace
}  // namespace stand_in
