#include "proto/role_data.h"
#include "proto/turntable.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, AWheelIsFreeAgainInTheSecondThatItNames) {
  Say("turn 1");
  Server.SetTime(Server.Now() + 2 * kDay);
  const auto turn = MakeRef<net::CSTurnTableLotteryReq>();
  turn->LotteryCnt = 1;
  ASSERT_EQ(Ask<net::CSTurnTableLotteryRes>(turn), 0);
  const uint32_t free = Last<net::CSNotifyTurnTableData>()->DailyFreeLotteryTime + kDay;
  Server.SetTime(free - 2);
  EXPECT_GT(Ask<net::CSTurnTableLotteryRes>(turn), 0) << "he has no diamonds";
  Server.SetTime(free - 1);
  EXPECT_EQ(Ask<net::CSTurnTableLotteryRes>(turn), 0) << "his clock may be a second ahead";
}

// The game adds what it is told to the records that it has.
TEST_F(PagesTest, RecordsOfWinnersComeOnceHoweverOftenTheirActivitiesBegin) {
  constexpr uint32_t kLuckyWheel = 9, kPeakDraws = 89;
  for (const char* begins : {"openact 9 3", "openact 89 3", "openact 9 3"}) {
    Say(begins);
    Wait(1);
  }
  std::map<uint32_t, uint32_t> kept;
  for (const Packet& packet : Told) {
    if (packet.Cmd != net::CSCommBootyNotifyMgrRecord::kCommand) continue;
    const auto told = Unpacked<net::CSCommBootyNotifyMgrRecord>(packet);
    if (told->IsAll != 0) kept.clear();
    kept[told->ActivityType] += told->RecordCnt;
  }
  EXPECT_EQ(kept, (std::map<uint32_t, uint32_t>{{kLuckyWheel, 3}, {kPeakDraws, 2}}));
}
}  // namespace
}  // namespace stand_in
