#include "proto/peak_draw.h"
#include "config/rows/activity.h"
#include "features/events/peak_draw/yong_pan_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/net/scripted_connection.h"
#include "game/text/time_util.h"
#include "proto/item.h"

namespace {
struct PeakDraw : testing::Test {
  PeakDraw() {
    TimeUtil::SetServerTime(1'000'000, 0);
    YongPanNetMgr::Instance().Init();
    OpenUntil(2'000'000);
  }
  static void OpenUntil(uint32_t end) { OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_PEAK_ACT}, end); }
  // A slot with the choices 1, 2, ... whose items are 10, 20, ... times the slot's number.
  static void AddSlot(net::CSNotifyPeakActCfg& cfg, uint32_t floor, uint32_t number, int32_t choices,
                      bool leadsUp = false) {
    net::CSPeakRewardCfgEntry& slot = *cfg.CfgList[cfg.CfgCnt++];
    slot.DangWei = floor;
    slot.AwardNO = number;
    slot.IsEnterNext = leadsUp;
    slot.IsOptional = choices > 1;
    slot.OptionalBootyCfgCnt = choices;
    for (int32_t i = 0; i < choices; ++i) {
      auto& choice = *slot.OptionalBootyCfgList[static_cast<size_t>(i)];
      choice.BootyID = static_cast<uint32_t>(i) + 1;
      choice.BootyAwardList->AwardItemCnt = 1;
      choice.BootyAwardList->AwardItem[0]->AwardItemID = static_cast<int32_t>(number) * 10 * (i + 1);
    }
  }
  void TellFloors(int32_t choicesAtTheTop) {
    auto cfg = MakeRef<net::CSNotifyPeakActCfg>();
    AddSlot(*cfg, 1, 1, 1);
    AddSlot(*cfg, 2, 3, choicesAtTheTop);
    AddSlot(*cfg, 1, 2, 1, true);
    cfg->FreeResetTime = 600;
    Server.Receive(cfg);
  }
  void TellChoice(uint32_t chosen, int32_t draws = 0, bool isBoxTaken = false) {
    auto data = MakeRef<net::CSNotifyPeakActData>();
    data->FreeResetTime = 1;
    data->LastFreeTime = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
    data->OptionalBootyCnt = chosen != 0;
    data->OptionalBootyList[0]->BootyID = chosen;
    data->Rounds = draws;
    data->RoundAwardCnt = isBoxTaken;
    data->RoundAwardList[0] = 5;
    Server.Receive(data);
  }
  ScriptedConnection Server;
  YongPanDataMgr& Data = YongPanData();
};

TEST_F(PeakDraw, FindsTheSlotsOfAFloorAndWhatLeadsUp) {
  EXPECT_EQ(Data.GetAwardTargetID(1, 2), -1) << "nothing is known yet";
  TellFloors(2);
  const struct {
    uint32_t Floor;
    int32_t Number, Place;
  } cases[] = {{1, 1, 0}, {1, 2, 1}, {2, 3, 0}, {1, 3, -1}, {7, 3, -1}, {1, 0, -1}};
  for (const auto& each : cases)
    EXPECT_EQ(Data.GetAwardTargetID(each.Floor, each.Number), each.Place) << each.Number;

  net::CSBootyAwardList won;
  won.AwardItemCnt = 1;
  won.AwardItem[0]->AwardItemID = 20;
  EXPECT_TRUE(Data.LeadsUp(1, won));
  EXPECT_FALSE(Data.LeadsUp(2, won));
  won.AwardItem[0]->AwardItemID = 10;
  EXPECT_FALSE(Data.LeadsUp(1, won));
}

TEST_F(PeakDraw, KeepsTheChosenBigPrizeUntilTheServerNamesAnother) {
  TellFloors(3);
  TellChoice(0);
  EXPECT_FALSE(Data.CurSelect);
  EXPECT_TRUE(Data.IsHideDiySelectBtn());
  const struct { uint32_t Told, Chosen; } cases[] = {{2, 2}, {0, 2}, {3, 3}, {9, 1}};
  for (const auto& each : cases) {
    TellChoice(each.Told);
    EXPECT_EQ(Data.CurSelect->BootyID, each.Chosen) << each.Told;
  }
  EXPECT_FALSE(Data.IsHideDiySelectBtn());
  Data.OnRoleLogout();
  EXPECT_TRUE(Data.CurSelect && Data.IsHideDiySelectBtn());

  TellFloors(1);
  TellChoice(1);
  EXPECT_TRUE(Data.IsHideDiySelectBtn()) << "there is only one";
}

TEST_F(PeakDraw, CallsForAFreeDrawOrAReachedBox) {
  TellFloors(2);
  auto boxes = MakeRef<net::CSNotifyPeakActRoundsCfg>();
  boxes->CfgCnt = 2;
  boxes->CfgList[0]->Rounds = 5;
  Server.Receive(boxes);  // the second box has no threshold: it is never due
  const struct {
    int32_t Draws;
    bool IsBoxTaken, IsRed;
  } cases[] = {{4, false, false}, {5, false, true}, {5, true, false}};
  for (const auto& each : cases) {
    TellChoice(1, each.Draws, each.IsBoxTaken);
    EXPECT_EQ(Data.IsRed(), each.IsRed) << each.Draws;
  }
  TimeUtil::SetServerTime(1'000'000 + 600, 0);
  EXPECT_TRUE(Data.IsRed()) << "by the clock";
  EXPECT_FALSE(Data.IsFree()) << "until the server says so";
  OpenUntil(1'000'000);
  EXPECT_FALSE(Data.IsRed()) << "nobody draws any more";
}
}  // namespace
