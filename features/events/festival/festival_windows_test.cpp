/*
 * Tests the festival's windows without a real server. The fixture registers the feature once, sets
 * the clock, and lets a scripted connection play the server: tests feed it messages, open a
 * window, run some time, tap, and then read either a text on the screen or the last request the
 * game sent. Many of them look at edges, such as a closed page, a missing state, midnight, and the
 * very second at which an activity ends.
 */
#include "config/rows/activity.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "features/events/festival/window.h"
#include "game/data/open_activities.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "proto/festival_recharge.h"
#include "proto/item.h"
#include "proto/recharge.h"
#include "proto/time_luck.h"
#include "ui/window/test_ui.h"

using enum ResDef::ActivityType;
using enum HolidayActType;

// Declared here because SetUp calls it directly to register the feature.
void InGame_festival();

namespace {
struct FestivalWindows : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/events/festival");
    // SetUp runs before each test, but windows and handlers must be registered only once in the
    // program, so a static holds the result.
    static const bool done = [] {
      InGame_festival();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    // A fixed time, so the ends that tests set don't depend on the day they run.
    TimeUtil::SetServerTime(1'000'000, 0);
    HolidayActNetMgr::Instance().Init();
  }
  // Gives the game a look, without which the festival's window doesn't open. Its two effects have
  // unusual positions, so each test that calls this also shows that the window copes with them.
  void TellLook(const std::string& pictures) {
    auto look = MakeRef<net::CSNotifyFestActCfg>();
    look->BottomFrame = pictures;
    look->EntranceName = "Festival";
    look->EffectCnt = 2;
    look->EffectList[0]->Pos = 1;  // no effect
    look->EffectList[1]->ID = 7;
    look->EffectList[1]->Pos = 9;  // nowhere
    Server.Receive(look);
  }
  static void Show(HolidayActType page) { GameEvent::Get<IHolidayActUI>().ShowHolidayActUI(page); }
  // A node in the first row of the page that is shown.
  static Node& InRow(std::string_view name) {
    // Needs the open window and at least one visible row, since what is found is used without a
    // check.
    const Node* page = Mgr().GetUIWindowByType("HolidayActUI")->m_go->FindBelow("m_tfActivityPanel");
    const auto& rows = page->FindBelow("Content")->Children();
    return *(*std::find_if(rows.begin(), rows.end(), [](Node* row) {
              return row->ActiveSelf();
            }))->FindBelow(name);
  }
  static bool IsOpen(const char* name) { return Mgr().GetUIWindowByType(name) != nullptr; }

  // Plays the server: Receive hands the game a message, and Last gives the latest request of a
  // type, or something false if there was none.
  ScriptedConnection Server;
};

TEST_F(FestivalWindows, OpensOnItsFirstPageWhenTheWantedOneIsClosed) {
  // The exchange isn't among the open activities, so the window has to fall back on the tasks.
  OpenActivities({ACTIVITY_TYPE_FESTIVAL_MISSION, ACTIVITY_TYPE_FEST_RMB_CUMU_KJ});
  Show(HolidayAct_FESTIVAL_EXCHANGE);
  EXPECT_FALSE(IsOpen("HolidayActUI")) << "there is no festival";
  // Pictures that don't exist must not keep the window from opening.
  TellLook("no_such_pictures");
  Show(HolidayAct_FESTIVAL_EXCHANGE);
  Run(0.5f);
  EXPECT_TRUE(Mgr().GetUIWindowByType("HolidayActUI")->m_go->FindBelow("HolidayTaskUI"));
  EXPECT_TRUE(Server.Last<net::CSGetFestRmbCumuKJDataReq>()) << "the charges are asked for";
}

TEST_F(FestivalWindows, APartOfTheNextTabIsSeen) {
  OpenActivities({ACTIVITY_TYPE_FESTIVAL_JIZI, ACTIVITY_TYPE_FESTIVAL_ZHANLING,
                  ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT, ACTIVITY_TYPE_FESTIVAL_MISSION,
                  ACTIVITY_TYPE_FEST_RMB_CUMU_KJ, ACTIVITY_TYPE_FEST_CUMU_CONSUME});
  TellLook("");
  Show(HolidayAct_FESTIVAL_EXCHANGE);
  Run(0.5f);
  const Node& tabs = *Mgr().GetUIWindowByType("HolidayActUI")->m_go->FindBelow("m_tfTabNode");
  Vec3 view[4];
  tabs.Parent()->WorldCorners(view);
  const bool isSeen = std::ranges::any_of(tabs.Children(), [&](const Node* tab) {
    Vec3 at[4];
    tab->WorldCorners(at);
    // The share of the tab that lies left of the view's right edge. If the view ends at 500 and
    // the tab reaches from 450 to 550, it is 50 / 100 = 0.5. A tab wholly inside gives 1 or more,
    // one wholly outside 0 or less.
    const float part = (view[2].x - at[0].x) / (at[2].x - at[0].x);
    return tab->ActiveSelf() && part > 0.25f && part < 0.75f;
  });
  EXPECT_TRUE(isSeen);
}

TEST_F(FestivalWindows, TasksWithoutAStateHaveNotBegun) {
  OpenActivities({ACTIVITY_TYPE_FESTIVAL_MISSION});
  TellLook("");
  auto tasks = MakeRef<net::CSNotifyFestivalMissionCfg>();
  // Only the tasks' configuration is sent and no progress, so the row has to show 0 of the 3 set
  // here.
  for (uint32_t id = 1; id <= 64; ++id) {
    net::FestivalMissionCfgEntry& task = *tasks->MissionCfgList[tasks->MissionCfgCnt++];
    task.MissionID = id;
    task.MaxProgress = 3;
  }
  Server.Receive(tasks);
  Show(HolidayAct_MISSION_ACT);
  Run(0.5f);
  EXPECT_EQ(InRow("m_textProgress").Get<Text>()->GetText(), "0/3");
}

TEST_F(FestivalWindows, LevelsCostWhatTheirExperienceIsWorth) {
  // NeedExp is 100 times the level and the player stands at level 3, so two levels take 300 + 400
  // = 700 experience. At 100 for each 50 of the currency that is 7 * 50 = 350. An AddExp of 0
  // gives no such rate, and 0 is expected; the long table must not change the price.
  const struct {
    int32_t Levels, AddExp;
    const char* Price;  // of the next two levels
  } cases[] = {{10, 100, "350"}, {10, 0, "0"}, {128, 100, "350"}};
  for (const auto& each : cases) {
    auto config = MakeRef<net::CSFestivalZLLevelConfig>();
    config->CurrencyType = 3;
    config->CurrencyNum = 50;
    config->AddExp = each.AddExp;
    for (int32_t level = 1; level <= each.Levels; ++level) {
      // The counter is the index of the new entry and grows with it, so it ends as the number of
      // entries.
      net::CSFestivalZLLevelCfgEnrty& entry = *config->CfgList[static_cast<size_t>(config->CfgCnt++)];
      entry.Level = level;
      entry.NeedExp = 100 * level;
    }
    Server.Receive(config);
    auto data = MakeRef<net::CSFestivalZhanLingData>();
    data->Level = 3;
    Server.Receive(data);
    GameEvent::Get<IHolidayActUI>().ShowFestivalZlBuyLvUI();
    Run(0.5f);
    Pointer::Tap("HolidayFestivalZlBuyLvUI/Panel/m_goCount/More");
    const std::string price = Read("HolidayFestivalZlBuyLvUI/Panel/m_itemCost/m_textNum");
    // Searched for and not compared, so the text may hold more than the number.
    EXPECT_TRUE(price.find(each.Price) != price.npos) << price;
    GameEvent::Get<IHolidayActUI>().CloseFestivalZlBuyLvUI();
    Run(0.5f);
    EXPECT_FALSE(IsOpen("HolidayFestivalZlBuyLvUI"));
  }
}

TEST_F(FestivalWindows, LevelsAreBoughtFromThePresentOneOn) {
  SetCurPlayer(MakeRef<PlayerData>());
  OpenActivities({ACTIVITY_TYPE_FESTIVAL_ZHANLING});
  auto levels = MakeRef<net::CSFestivalZLLevelConfig>();
  levels->CfgCnt = 10;
  for (int32_t level = 1; level <= levels->CfgCnt; ++level)
    levels->CfgList[static_cast<size_t>(level - 1)]->Level = level;
  Server.Receive(levels);
  // The window opens at level 7 and stays open while level 1 arrives. The purchase then has to aim
  // at 1 + 1 = 2; a window that kept the old level would ask for 8.
  for (int32_t now : {7, 1}) {  // then the next festival begins
    auto data = MakeRef<net::CSFestivalZhanLingData>();
    data->Level = now;
    Server.Receive(data);
    if (now == 7) GameEvent::Get<IHolidayActUI>().ShowFestivalZlBuyLvUI();
    Run(0.5f);
  }
  Pointer::Tap("HolidayFestivalZlBuyLvUI/Panel/m_btnBuy");
  EXPECT_EQ(Server.Last<net::CSFestivalZhanLingBuyLevelReq>()->TargetLevel, 2);
  // The player is shared by the whole program, so it is taken away again for the tests that
  // follow.
  SetCurPlayer(nullptr);
}

TEST_F(FestivalWindows, ItsDaysFollowEachOtherUntilItEnds) {
  // The activity ends one day after this midnight, at 13 * 86400 = 1123200.
  constexpr int32_t kDay = 86400, kMidnight = 12 * kDay, kOver = 20480001;
  TellLook("");
  for (const auto& [page, activity] : {std::pair(HolidayAct_MISSION_ACT, ACTIVITY_TYPE_FESTIVAL_MISSION),
                                       {HolidayAct_CONSUME_GIFT, ACTIVITY_TYPE_FEST_CUMU_CONSUME}}) {
    OpenActivities({activity}, kMidnight + kDay);
    TimeUtil::SetServerTime(kMidnight - 1, 0);
    Show(page);
    Run(0.5f);
    // The window is opened one second before midnight. Passing midnight must not look like the
    // end, but the exact second of the end already counts as over.
    for (const auto& [now, isOver] : {std::pair(kMidnight, false), {kMidnight + kDay, true}}) {
      TimeUtil::SetServerTime(static_cast<uint64_t>(now), 0);
      Run(0.1f);
      EXPECT_EQ(Read("HolidayActUI/m_rectContainer/Clock/m_textTime") == G::R(kOver), isOver) << now;
    }
    // Closed so that the other page starts with a window of its own.
    Mgr().CloseWindow("HolidayActUI");
  }
}

TEST_F(FestivalWindows, ThePassIsSoldUntilItEnds) {
  constexpr uint8_t kPass = 14;
  auto goods = MakeRef<net::CSQueryGoodsInfoRes>();
  goods->IsAll = goods->GoodsCount = 1;
  goods->GoodsList[0]->GoodsID = 2641;
  goods->GoodsList[0]->GoodType = kPass;
  // Put straight into the shop's data, so no request for goods is sent before the purchase itself
  // asks.
  ShopData().UpdateGoodsInfo(goods);
  // The closed case comes first: a request left over from the open one would otherwise look like a
  // purchase.
  for (bool isOpen : {false, true}) {
    OpenActivities(isOpen ? std::vector{ACTIVITY_TYPE_FESTIVAL_ZHANLING} : std::vector<ResDef::ActivityType>());
    GameEvent::Get<IHolidayActUI>().ShowFestivalZlBuyUI();
    Run(0.5f);
    Pointer::Tap("HolidayFestivalZlBuyUI/Panel/m_btnBuy");
    EXPECT_EQ(static_cast<bool>(Server.Last<net::CSQueryGoodsInfoReq>()), isOpen)
        << "the first step of a purchase";
  }
}

TEST_F(FestivalWindows, SpendingIsClaimedUntilItsActivityEnds) {
  OpenActivities({ACTIVITY_TYPE_FEST_CUMU_CONSUME});
  TellLook("");
  auto steps = MakeRef<net::CSGetFestCumuConsumeConfRes>();
  steps->EntryNum = 1;
  steps->FestCumuConsumeActEntries[0]->CumuMoneyLevel = 5;
  // The activity stays open both times, so only EndTime decides. An end at the present second is
  // already too late. That case comes first, so that no earlier claim can be mistaken for its own.
  for (int32_t left : {0, 60}) {
    steps->EndTime = TimeUtil::GetServerSeconds() + left;
    Server.Receive(steps);
    Show(HolidayAct_CONSUME_GIFT);
    Run(0.5f);
    Pointer::Tap(InRow("m_btnClaim"));
    EXPECT_EQ(static_cast<bool>(Server.Last<net::CSGetFestCumuConsumeAwardReq>()), left > 0);
  }
}
}  // namespace
