/*
 * Checks when the wheel lights its red point, with messages fed through a scripted connection and
 * a server clock set by hand. The fixture sets the clock, registers the message handlers and opens
 * the activity; the test then sends one configuration and a row of player data.
 */
#include "config/rows/activity.h"
#include "features/events/square_wheel/square_turn_table_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/net/scripted_connection.h"
#include "game/text/time_util.h"
#include "proto/square_turntable.h"

namespace {
struct SquareWheel : testing::Test {
  SquareWheel() {
    TimeUtil::SetServerTime(1'000'000, 0);
    SquareTurnTableNetMgr::Instance().Init();
    OpenUntil(2'000'000);
  }
  static void OpenUntil(uint32_t end) { OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_XIANJUN_ACT}, end); }
  ScriptedConnection Server;
  SquareTurnTableDataMgr& Wheel = SquareTurnTableDataMgr::Instance();
};

TEST_F(SquareWheel, CallsForAFreeTurnAfterItsIntervalOrAReachedBox) {
  EXPECT_FALSE(Wheel.IsHaveRedPoint()) << "nothing is known yet";
  auto cfg = MakeRef<net::CSNotifyXianJunActCfg>();
  cfg->CumuBootyCfgCnt = 1;
  cfg->CumuBootyCfgList[0]->CumuCnt = 10;
  cfg->XianJunActParamCfgCnt = 1;
  cfg->XianJunActParamCfgList[0]->FuncID = SquareTurnTableDataMgr::kFreeInterval;
  cfg->XianJunActParamCfgList[0]->FuncValue = 600;
  Server.Receive(cfg);
  // The interval is 600: after 600 seconds the free turn is still one second away, after 602 it is
  // due. The box needs 10 turns.
  const struct {
    uint32_t Turns;
    bool IsBoxTaken;
    int64_t FreeSecondsAgo;
    bool IsRed;
  } cases[] = {{9, false, 600, false}, {9, false, 602, true}, {10, false, 60, true}, {10, true, 60, false}};
  for (const auto& each : cases) {
    auto data = MakeRef<net::CSNotifyXianJunActData>();
    data->TotalTurnCnt = each.Turns;
    data->LastFreeTime = static_cast<uint32_t>(TimeUtil::GetServerSeconds() - each.FreeSecondsAgo);
    data->AwardCumuBootyCnt = each.IsBoxTaken;
    // Always written, but read only when the count above is 1.
    data->AwardCumuBootyList[0] = 10;
    Server.Receive(data);
    EXPECT_EQ(Wheel.IsHaveRedPoint(), each.IsRed) << each.Turns << " " << each.FreeSecondsAgo;
  }
  // The last case had its free turn at 999,940, so the next is due at 1,000,541. Its box is taken,
  // so only the free turn can light the point.
  TimeUtil::SetServerTime(1'000'000 + 600, 0);
  EXPECT_TRUE(Wheel.IsHaveRedPoint());
  // This end lies 600 seconds before the clock.
  OpenUntil(1'000'000);
  EXPECT_FALSE(Wheel.IsHaveRedPoint()) << "nobody turns it any more";
  Wheel.Forget();
  EXPECT_FALSE(Wheel.IsHaveRedPoint());
}
}  // namespace
