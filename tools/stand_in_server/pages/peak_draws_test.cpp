/*
 * Leads a player up to the highest floor with chosen prizes, then draws ten times to check that
 * the floor changes between the draws of one request.
 */
#include "proto/item.h"
#include "proto/peak_draw.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, EachOfTenPeakDrawsHappensWhereTheOneBeforeLed) {
  constexpr int32_t kOne = 1, kTen = 10;
  const auto draw = [&](int32_t count) {
    const auto request = MakeRef<net::CSPeakActDrawReq>();
    request->DrawCnt = static_cast<uint32_t>(count);
    EXPECT_EQ(Ask<net::CSPeakActDrawRes>(request), 0);
    return Last<net::CSPeakActDrawRes>();
  };
  Say("addmoney 11 1000");
  // The places of the prizes that lead up on floors 1 to 5, in the order of kPeakPrizes; they
  // change with that table.
  for (const char* leadsUp : {"peak 4", "peak 3", "peak 2", "peak 3", "peak 2"}) {
    Say(leadsUp);
    draw(kOne);
  }
  ASSERT_EQ(Last<net::CSNotifyPeakActData>()->FloorCnt, 6u);
  const auto drawn = draw(kTen);
  const int32_t bigPrize = drawn->BootyAwardList->AwardItem[0]->AwardItemID;
  EXPECT_NE(drawn->BootyAwardList->AwardItem[1]->AwardItemID, bigPrize) << "that one led back to the first floor";
  EXPECT_EQ(drawn->AwardNO, 601) << "the game looks for it on the floor where he began";
}
}  // namespace
}  // namespace stand_in
