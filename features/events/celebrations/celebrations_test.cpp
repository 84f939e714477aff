/*
 * Tests the looks, entries and pages of celebrations against a scripted server. Messages go in
 * through Server.Receive, reach the data by the handlers that SetUp registers, and are then read
 * back from the data, from kCelebration or from the nodes of a page. Open plays the server's list
 * of open activities, which decides what of the told data counts. The numbers of activities in the
 * messages and in the test tables have to agree.
 */
#include "config/rows/activity.h"
#include "config/tables/test_tables.h"
#include "engine/ui/text.h"
#include "features/events/celebrations/cobrand_data_mgr.h"
#include "features/events/celebrations/pages.h"
#include "features/events/celebrations/windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/activity.h"
#include "proto/celebration_config.h"
#include "proto/co_brand.h"
#include "proto/login_activity.h"
#include "proto/time_luck.h"
#include "ui/window/test_ui.h"

// The layout text in SetUp bears this name; its node Place holds a page that is tested without its
// usual window.
struct AnyWindow : UIWindow {};

namespace {
// The list is complete each time: what it leaves out is closed, so Open({}) ends everything. The
// times, 1 to 2,000,000, lie around the 1,000,000 that SetUp gives the server's clock.
void Open(std::initializer_list<int32_t> activities) {
  auto told = MakeRef<net::CSNotifyActivityOpenConfig>();
  for (int32_t activity : activities) {
    net::CSActivityOpenEntry& entry = *told->ActivityList[static_cast<size_t>(told->ActivityCount++)];
    entry.ActivityID = entry.ActivityType = activity;
    entry.OpenTime = 1;
    entry.EndTime = 2'000'000;
  }
  ActivityDataMgr::Instance().OnActivityOpenConfig(told);
}

struct Celebrations : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    TimeUtil::SetServerTime(1'000'000, 0);
    // SetUp runs for each test, but the layouts are to be added only once in the process.
    static const bool done = [] {
      Layouts::AddFolder("features/events/celebrations");
      Layouts::AddText("celebrations_test.ui", "window AnyWindow\n  Place @c 0,0 716x942\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    CobrandNetMgr::Instance().Init();
    UpPoolNetMgr::Instance().Init();
    WelfareNetMgr::Instance().Init();
  }
  // The theme and its entries both have kind 1; without an entry of its own kind the theme
  // wouldn't show.
  void TellOfNewYear() {
    auto theme = MakeRef<net::CSNotifyQingDianActTypeConfig>();
    theme->CfgCnt = 1;
    theme->CfgList[0]->ActivityID = 153;
    theme->CfgList[0]->Type = 1;
    Server.Receive(theme);
    auto entries = MakeRef<net::CSNotifyQingDianActConfig>();
    for (uint32_t activity : {153u, 138u}) {  // the tables don't know the second one
      entries->CfgList[entries->CfgCnt]->ActivityID = entries->CfgList[entries->CfgCnt]->ActivityType = activity;
      entries->CfgList[entries->CfgCnt++]->Type = 1;
    }
    Server.Receive(entries);
  }
  ScriptedConnection Server;
};

TEST_F(Celebrations, TheCobrandedEventLooksAsItsFirstOpenActivityDoes) {
  auto told = MakeRef<net::CSNotifyCobrandActTypeConfig>();
  for (const auto& [activity, name] : {std::pair(194u, "charges"), {193u, "pass"}, {193u, "again"}}) {
    told->CfgList[told->CfgCnt]->ActivityID = activity;
    told->CfgList[told->CfgCnt++]->Name = name;
  }
  Server.Receive(told);
  const auto name = [] {
    const auto theme = CobrandDataMgr::Instance().GetNowCobrandActTypeCfg();
    return theme ? theme->Name : "none";
  };
  // Themes have been told, but no activity is open yet.
  EXPECT_EQ(name(), "none");
  Open({194});
  EXPECT_EQ(name(), "charges");
  // Nothing was told for 192, so the search goes on to 193. Of its two themes the first is kept,
  // hence "pass" and not "again", and it goes before 194.
  Open({192, 193, 194});
  EXPECT_EQ(name(), "pass");
  // Logging out clears the player's progress, not the look of the event.
  CobrandDataMgr::Instance().OnRoleLogout();
  EXPECT_EQ(name(), "pass");
}

TEST_F(Celebrations, TheBeastComesUnasked) {
  TestTables tables;
  tables.Add<ResDef::QingDianActConfig>(
      "ActivityID\tActivityType\tName\tType\n153\t153\tdays\t1\n161\t161\tbeast\t1\n");
  TellOfNewYear();
  const auto names = [] {
    std::string names;
    for (const CelebrationEntry& entry : kCelebration.Entries()) names += entry.Name + " ";
    return names;
  };
  EXPECT_FALSE(kCelebration.Theme());
  Open({153});
  EXPECT_TRUE(kCelebration.Theme());
  EXPECT_EQ(names(), "days ");
  // The server never names 161 among the entries; being open and having a row of kind 1 is enough
  // for the beast.
  Open({153, 161});
  EXPECT_EQ(names(), "days beast ");
}

TEST_F(Celebrations, ManyChangesAtOnceAskForChargesOnce) {
  TestTables tables;
  tables.Add<ResDef::QingDianActConfig>("ActivityID\tActivityType\tName\tType\n153\t153\tdays\t1\n");
  TellOfNewYear();
  const auto asked = [&] {
    return std::ranges::count_if(
        Server.Sent, [](const auto& sent) { return sent->Head->Cmd == net::CSGetFestRmbCumuKJConfReq::kCommand; });
  };
  Open({153});
  Handle<UIWindow> window = Mgr().ShowWindow<CelebrationMainUI>();
  Run(0.1f);
  EXPECT_EQ(asked(), 1);
  // Three changes come with no frame between them, and the count may only rise from 1 to 2. 153
  // stays in each list so that the celebration itself goes on.
  for (int32_t activity : {138, 161, 162}) Open({153, activity});
  Run(0.1f);
  EXPECT_EQ(asked(), 2);
  window->Close();
}

TEST_F(Celebrations, DaysThatCanBeSignedComeFirstAndSignedOnesLast) {
  Open({153});
  Handle<UIWindow> window = Mgr().ShowWindow<AnyWindow>();
  auto config = MakeRef<net::CSNotifyLoginActCfg>();
  auto data = MakeRef<net::CSNotifyLoginActData>();
  config->ActivityType = data->ActivityType = 153;
  // Days 1 to 4 get 3, 2, 0 and 3. Day 2 can be claimed and comes first, day 3 still leads
  // elsewhere, and days 1 and 4 are signed and go last in their old order: "2+ 3? 1- 4- ".
  for (const uint8_t status : {3, 2, 0, 3}) {
    const int32_t day = ++config->LoginActCnt;
    config->LoginActList[static_cast<size_t>(day - 1)]->LoginDay = day;
    data->LoginActList[data->LoginActCnt]->LoginDay = day;
    data->LoginActList[data->LoginActCnt++]->LoginStatus = status;
  }
  Server.Receive(config);
  Server.Receive(data);
  const auto page =
      window->CreateWidgetByType<CelebrationSignInUI>(Handle<Node>(window->m_go->FindBelow("Place")));
  const auto cards = [&] {
    std::string cards;
    for (const Node* card : page->m_tfContent->Children()) {
      // Hidden cards don't count as days.
      if (!card->ActiveSelf()) continue;
      for (char letter : card->FindBelow("m_textTitle")->Get<Text>()->GetText()) {
        if (letter >= '0' && letter <= '9') cards += letter;
      }
      cards += card->FindBelow("m_btnClaim")->ActiveSelf() ? "+ "
               : card->FindBelow("m_btnGo")->ActiveSelf()  ? "? "
                                                           : "- ";
    }
    return cards;
  };
  EXPECT_EQ(cards(), "2+ 3? 1- 4- ");

  // An empty message for another activity must not empty or reorder this page.
  data = MakeRef<net::CSNotifyLoginActData>();
  data->ActivityType = 192;  // of the other event
  Server.Receive(data);
  EXPECT_EQ(cards(), "2+ 3? 1- 4- ");
  // With the event over the buttons go, but the cards keep their places.
  Open({});
  EXPECT_EQ(cards(), "2- 3- 1- 4- ") << "the event is over";
}
}  // namespace
