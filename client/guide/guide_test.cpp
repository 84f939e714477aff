#include <gtest/gtest.h>

#include "base/console.h"
#include "client/guide/force_guide_sys.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/owed_answers.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "proto/guide.h"
#include "proto/role_data.h"

namespace {
// Group 1 has the guides 11 and 12. The groups 2 and 3 are left out for some players. 41, 42 and 61 are guides of
// the farm.
struct GuideTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ForceGuideConfig>(
        "GroupID\tGuideID\tOpenType\tOpenParam\tFrontGuideID\tMaskType\tMaskParam\n"
        "1\t11\t0\t0\t0\t0\t0\n1\t12\t0\t0\t0\t0\t0\n2\t21\t0\t0\t0\t2\t5\n3\t31\t0\t0\t0\t1\t1000\n"
        "4\t41\t5\t2\t0\t0\t0\n5\t42\t5\t6\t41\t0\t0\n6\t61\t5\t3\t0\t0\t0\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nFuncForceGuideGroupID\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    Guides.Init();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->CreateTime = 2000;
    ForceGuideSys::OnGuideOpens.Add<&GuideTest::OnOpen>(this);
  }
  void TearDown() override { ForceGuideSys::OnGuideOpens.Remove<&GuideTest::OnOpen>(this); }
  bool IsMainScreenOnTop() override { return !IsCovered; }
  void OnOpen(int32_t guide) { Opened.push_back(guide); }
  void Hear(std::vector<uint32_t> groups) {
    auto notify = MakeRef<net::CSForceGuideNotify>();
    for (uint32_t group : groups) notify->ForceGuideList[notify->ForceGuideCnt++] = group;
    Server.Receive(notify);
  }
  ScriptedConnection Server;
  ForceGuideSys& Guides = ForceGuideSys::Instance();
  std::vector<int32_t> Opened;
  bool IsCovered = false;
};

TEST_F(GuideTest, AGroupIsPassedWithItsLastGuideAndWhenTheServerSaysSo) {
  Guides.FinishGuide(11);
  EXPECT_FALSE(Guides.HavePassGuide(11)) << "the server has told nothing yet";
  Hear({});
  EXPECT_TRUE(Guides.HavePassGuide(11));
  EXPECT_FALSE(Server.Last<net::CSForceGuideCompleteReq>());
  Guides.FinishGuide(12);
  ASSERT_EQ(Server.Sent.size(), 2u);
  EXPECT_TRUE(Server.Last<net::CSFinGuideReq>()) << "the first battle is behind him";
  Server.Sent.pop_back();
  ASSERT_TRUE(Server.Last<net::CSForceGuideCompleteReq>());
  EXPECT_EQ(Server.Last<net::CSForceGuideCompleteReq>()->TypeID, 1u);
  EXPECT_FALSE(Guides.CheckGuidePassByGroupID(1));
  Hear({1});
  EXPECT_TRUE(Guides.CheckGuidePassByGroupID(1));
  Guides.OnRoleLogout();
  EXPECT_FALSE(Guides.CheckGuidePassByGroupID(1));
}

TEST_F(GuideTest, OldRolesAndHighLevelsSkipGroups) {
  CurPlayer()->SetLevel(4);
  Hear({});
  EXPECT_FALSE(Guides.HavePassGuide(21) || Guides.HavePassGuide(31));
  CurPlayer()->SetLevel(5);
  CurPlayer()->CreateTime = 1000;
  Hear({});
  EXPECT_TRUE(Guides.HavePassGuide(21) && Guides.HavePassGuide(31));
  EXPECT_FALSE(Server.Last<net::CSForceGuideCompleteReq>());
}

TEST_F(GuideTest, GuidesOfTheFarmOpenOneAfterAnother) {
  const auto& home = GameEvent::Get<IHomeUI>();
  Hear({});
  home.SelectDecorationTab(3);
  home.OnShowHomeFarmPlantUI();
  EXPECT_EQ(Opened, std::vector<int32_t>{41});
  Hear({4});
  home.OnShowHomeFarmPlantUI();
  EXPECT_EQ(Opened.size(), 1u) << "it is done";
  home.SelectDecorationTab(3);
  EXPECT_EQ(Opened.size(), 1u) << "no tab is named";
  Guides.OnRoleLogout();
}

TEST_F(GuideTest, AGuideBeginsOnTheOwnFarmAndIsOverWhenTheCropIsRipe) {
  constexpr uint8_t kGrowing = 2, kRipe = 4;
  const auto& event = GameEvent::Get<IHomeUI>();
  auto farm = MakeRef<net::CSFarmDataNotify>();
  farm->IsTotal = farm->HaveLandData = 1;
  farm->LandData->LandNum = 1;
  net::CSFarmLandEntry& land = *farm->LandData->LandList[0];
  land.LandID = 1;
  land.SeedID = 3301;
  land.Status = kGrowing;
  HomeData().UpdateHomeFarmData(farm);
  HomeDataMgr::PerLandCanAccecpManureCnt = 3;
  Hear({});
  HomeData().ShownRoleID = 15001;
  event.OnHomePageShow();
  EXPECT_TRUE(Opened.empty()) << "he visits somebody";
  HomeData().ShownRoleID = 0;
  event.OnHomePageShow();
  EXPECT_EQ(Opened, std::vector{61});
  event.OnHomeFarmLandPlantStateChange(2, kGrowing, kRipe);
  EXPECT_FALSE(Guides.HavePassGuide(61));
  IsCovered = true;
  event.OnHomeFarmLandPlantStateChange(1, kGrowing, kRipe);
  EXPECT_FALSE(Guides.HavePassGuide(61)) << "the guide still has to lead him out of the window";
  IsCovered = false;
  event.OnHomeFarmLandPlantStateChange(1, kGrowing, kRipe);
  EXPECT_TRUE(Guides.HavePassGuide(61));
  event.OnHomePageShow();
  EXPECT_EQ(Opened.size(), 1u) << "the server hasn't answered yet";
  HomeData().OnRoleLogout();
  Guides.OnRoleLogout();
}

TEST_F(GuideTest, WhatWasLostOnItsWayIsToldAgain) {
  const auto told = [&] {
    return std::ranges::count(Server.Sent, net::CSForceGuideCompleteReq::kCommand,
                              [](const auto& packet) { return packet->Head->Cmd; });
  };
  const auto waitLong = [] {
    GameTime::unscaledTime += 100;
    OwedAnswers::Instance().OnUpdate();
  };
  Hear({});
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Guides.PassGuideByGroupID(4);
  EXPECT_EQ(told(), 0);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  waitLong();
  EXPECT_EQ(told(), 1);
  waitLong();
  EXPECT_EQ(told(), 2);
  Server.Reply(MakeRef<net::CSForceGuideCompleteRes>());
  waitLong();
  EXPECT_EQ(told(), 2);
}
}  // namespace
