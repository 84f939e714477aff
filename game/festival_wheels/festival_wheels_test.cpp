/*
 * Pushes wheel configurations and progress through a scripted server connection and checks what
 * the turntable data then says about red points and the big prize. The fixture sets the clock and
 * runs Init before a test sends anything. Tell brings one wheel up to date, so a test can load
 * both wheels and check that neither answers for the other.
 */
#include <gtest/gtest.h>

#include "config/rows/activity.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/game_event.h"
#include "game/festival_wheels/celebration_turn_table_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/text/time_util.h"
#include "proto/celebration_config.h"
#include "proto/item.h"

using ResDef::ActivityType;

namespace {
constexpr auto kFestival = ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE;
constexpr auto kFashion = ActivityType::ACTIVITY_TYPE_INDEPENDENT_TURNTABLE;

struct FestivalWheels : testing::Test {
  // Members are built before this body runs, so the scripted connection exists when Init is
  // called.
  FestivalWheels() {
    TimeUtil::SetServerTime(1'000'000, 0);
    CelebrationTurnTableNetMgr::Instance().Init();
  }
  // Sends the configuration first and the progress after it. The wheel gets two cells, item 77 in
  // a plain one and bigItem in the one with CellType 1, one box at 10 turns and a free turn
  // interval of 600 seconds.
  void Tell(ActivityType wheel, int32_t bigItem, uint32_t turns, std::vector<uint32_t> boxesTaken,
            int64_t freeSecondsAgo) {
    auto cfg = MakeRef<net::CSNotifyNewXianJunActCfg>();
    cfg->ActType = static_cast<uint32_t>(wheel);
    cfg->XianJunActCfgCnt = 2;
    cfg->XianJunActCfgList[1]->CellType = 1;
    for (int32_t i = 0; i < 2; ++i) {
      net::CSBootyAwardList& list = *cfg->XianJunActCfgList[static_cast<size_t>(i)]->BootyList;
      list.AwardItemCnt = 1;
      list.AwardItem[0]->AwardItemID = i == 1 ? bigItem : 77;
    }
    cfg->CumuBootyCfgCnt = 1;
    cfg->CumuBootyCfgList[0]->CumuCnt = 10;
    cfg->XianJunActParamCfgCnt = 1;
    cfg->XianJunActParamCfgList[0]->FuncID = CelebrationTurnTableDataMgr::kFreeInterval;
    cfg->XianJunActParamCfgList[0]->FuncValue = 600;
    Server.Receive(cfg);
    auto data = MakeRef<net::CSNotifyNewXianJunActData>();
    data->ActType = static_cast<uint32_t>(wheel);
    data->TotalTurnCnt = turns;
    for (uint32_t box : boxesTaken) data->AwardCumuBootyList[data->AwardCumuBootyCnt++] = box;
    data->LastFreeTime = static_cast<uint32_t>(TimeUtil::GetServerSeconds() - freeSecondsAgo);
    Server.Receive(data);
  }
  ScriptedConnection Server;
  CelebrationTurnTableDataMgr& Wheels = CelebrationTurnTableDataMgr::Instance();
};

TEST_F(FestivalWheels, EachCallsForItsOwnBoxesAndFreeTurns) {
  EXPECT_FALSE(Wheels.IsHaveRedPoint(kFestival)) << "nothing is known yet";
  Tell(kFashion, 5, 0, {}, 60);
  const struct {
    uint32_t Turns;
    std::vector<uint32_t> BoxesTaken;
    int64_t FreeSecondsAgo;
    // Exactly 600 seconds are not enough for a free turn, 601 are. With 10 turns the box alone
    // makes the wheel red, until box 10 is listed as taken.
    bool IsRed;
  } cases[] = {{9, {}, 600, false}, {9, {}, 601, true}, {10, {}, 60, true}, {10, {10}, 60, false}};
  for (const auto& each : cases) {
    Tell(kFestival, 4, each.Turns, each.BoxesTaken, each.FreeSecondsAgo);
    EXPECT_EQ(Wheels.IsHaveRedPoint(kFestival), each.IsRed) << each.Turns << " " << each.FreeSecondsAgo;
    // The other wheel stays at 0 turns and a free turn 60 seconds ago, so it has no reason to be
    // red in any case.
    EXPECT_FALSE(Wheels.IsHaveRedPoint(kFashion));
  }
}

TEST_F(FestivalWheels, TheBigPrizeIsThatOfTheWheelWhosePrizesAreShown) {
  Tell(kFestival, 4, 0, {}, 0);
  Tell(kFashion, 5, 0, {}, 0);
  // Both wheels are loaded, but no prizes have been shown yet, so even item 4 is not big.
  EXPECT_FALSE(Wheels.IsBigReward(4));
  for (ActivityType wheel : {kFestival, kFashion}) {
    CelebrationTurnTableNetMgr::Instance().HandleXianJunActTurnReq(wheel, 1);
    auto reply = MakeRef<net::CSNewXianJunActTurnRes>();
    reply->ActType = static_cast<uint32_t>(wheel);
    Server.Reply(reply);
    EXPECT_EQ(Wheels.IsBigReward(4), wheel == kFestival);
    EXPECT_EQ(Wheels.IsBigReward(5), wheel == kFashion);
  }
  CelebrationTurnTableNetMgr::Instance().HandleXianJunAcBoxAwardReq(kFestival, 5, [](const auto&) {});
  // The reply is left at its defaults, yet item 4 counts as big again, although the fashion wheel
  // was the last one shown.
  Server.Reply(MakeRef<net::CSGetNewXianJunActBoxAwardRes>());
  EXPECT_TRUE(Wheels.IsBigReward(4)) << "a box of the other wheel";
  EXPECT_EQ(Wheels.GetAwardItems(kFestival).Count(), 1);
  Wheels.Forget();
  EXPECT_FALSE(Wheels.BigReward(kFashion));
}
}  // namespace
