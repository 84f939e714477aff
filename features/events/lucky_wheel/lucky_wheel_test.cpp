#include "features/events/lucky_wheel/luck_wheel_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/text/time_util.h"
#include "proto/item.h"
#include "proto/turntable.h"

namespace {
struct LuckyWheel : testing::Test {
  LuckyWheel() {
    TimeUtil::SetServerTime(1'000'000, 0);
    LuckWheelNetMgr::Instance().Init();
  }
  void TellPrizes(std::initializer_list<bool> areBig) {
    auto cfg = MakeRef<net::CSNotifyTurnTableCfg>();
    for (bool isBig : areBig) {
      net::CSTurnTableGridConfig& grid = *cfg->GridCfgList[static_cast<size_t>(cfg->GridCfgCnt++)];
      grid.GridID = static_cast<uint32_t>(cfg->GridCfgCnt);
      grid.IsFinalReward = isBig;
      grid.BootyList->AwardItemCnt = 1;
      grid.BootyList->AwardItem[0]->AwardItemID = 10 * cfg->GridCfgCnt;
    }
    cfg->FuncParamCfg->FreeInterval = 600;
    cfg->BoxCfgCnt = 1;
    cfg->BoxCfgList[0]->LotteryCnt = 5;
    Server.Receive(cfg);
  }
  void TellTurns(int32_t turns, bool isBoxTaken, int64_t freeSecondsAgo) {
    auto data = MakeRef<net::CSNotifyTurnTableData>();
    data->LotteryCnt = turns;
    data->DailyFreeLotteryTime = static_cast<uint32_t>(TimeUtil::GetServerSeconds() - freeSecondsAgo);
    data->RecvBoxCnt = isBoxTaken;
    data->RecvBoxList[0] = 5;
    Server.Receive(data);
  }
  ScriptedConnection Server;
  LuckWheelDataMgr& Wheel = LuckWheelData();
};

TEST_F(LuckyWheel, OfTwoBigPrizesTheFirstIsMarkedAndTheLastCounts) {
  EXPECT_EQ(Wheel.GetFinalRewardID(), -1);
  TellPrizes({false, true, true});
  EXPECT_TRUE(Wheel.IsBigReward(20));
  EXPECT_EQ(Wheel.SSRTurnTableGridCfg->GridID, 3u);
}

TEST_F(LuckyWheel, CallsForAFreeTurnOrAReachedBox) {
  TellPrizes({true});
  const struct {
    int32_t Turns;
    bool IsBoxTaken;
    int64_t FreeSecondsAgo;
    bool IsRed;
  } cases[] = {{4, false, 300, false}, {5, false, 300, true}, {5, true, 300, false}, {0, false, 600, true}};
  for (const auto& each : cases) {
    TellTurns(each.Turns, each.IsBoxTaken, each.FreeSecondsAgo);
    EXPECT_EQ(Wheel.GetLuckWheelRedAll(), each.IsRed) << each.Turns << " " << each.FreeSecondsAgo;
  }
  Wheel.OnRoleLogout();
  EXPECT_EQ(Wheel.CurLotteryCnt, 0) << "nothing of the last player stays";
}
}  // namespace
