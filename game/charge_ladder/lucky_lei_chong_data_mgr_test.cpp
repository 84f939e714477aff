#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"

#include "config/rows/activity.h"
#include "game/net/scripted_connection.h"
#include "proto/cumulative.h"

TEST(ChargeLadder, CallsForStepsThatAreReachedAndNotClaimed) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_INDEPENDENT_LEICHONG;
  ScriptedConnection server;
  LuckyLeiChongNetMgr::Instance().Init();
  auto& ladder = LuckyLeiChongData();
  auto cfg = MakeRef<net::CSNotifyNewCumuKJCfg>();
  cfg->ActivityType = static_cast<uint32_t>(kActivity);
  for (int32_t amount : {100, 300, 600}) cfg->CfgList[static_cast<size_t>(cfg->CfgCnt++)]->CumuMoneyNum = amount;
  server.Receive(cfg);
  EXPECT_FALSE(ladder.IsShowRedPoint(kActivity)) << "nothing is known of the player yet";

  const struct {
    int32_t Charged, Claimed;
    bool IsRed;
  } cases[] = {{99, 0, false}, {100, 0, true}, {100, 100, false}, {300, 100, true}, {100, 50, true}};
  for (const auto& each : cases) {
    auto data = MakeRef<net::CSNotifyNewCumuKJData>();
    data->ActivityType = static_cast<uint32_t>(kActivity);
    data->CumuMoneyNum = each.Charged;
    data->RecordCnt = each.Claimed != 0;
    data->RecordList[0]->CumuMoney = each.Claimed;
    server.Receive(data);
    EXPECT_EQ(ladder.IsShowRedPoint(kActivity), each.IsRed) << each.Charged << " " << each.Claimed;
  }
  ladder.OnRoleLogout();
  EXPECT_EQ(ladder.GetCumuMoneyNum(kActivity), 0);
}
