/*
 * Plays the game server against the farm visit windows and checks what the player gets to see.
 * SetUp loads layouts, registers windows and controllers and opens the home function; a test then
 * feeds messages through Server, raises UI events and lets time pass with Run. It judges by the
 * windows, the tips gathered in Seen, the log lines or the last request sent. FarmOf builds the
 * farms that the messages carry, and Farm is the shared farm data that the code under test works
 * on.
 */
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "features/farm/visits/farm_log.h"
#include "features/farm/visits/neighbours.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_work.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/guide.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"

void InGame_farm_visits();
void InGame_ui_farm();

namespace {
constexpr uint32_t kNow = 1'000'000;
constexpr uint32_t kHome = 5, kStealing = 268;
// The tip for a locked farm as it ends up in Seen: its text id plus the separator that SetUp's
// delegate appends. Comparing the whole of Seen with it also catches a second tip.
constexpr const char* kLocked = "id:21006074; ";

struct FarmVisitsTest : TestUI {
  static void SetUpTestSuite() {
    // Static, so the rows outlive this function and serve all tests of the suite.
    static TestTables tables;
    // The qualities matter to the harvest log: gold with 4 is named as a find, straw with 3 is
    // not.
    tables.Add<ResDef::GoodsConfig>("ItemID\tNameTextId\tQuality\n1\tcarrots\t1\n2\tgold\t4\n3\tstraw\t3\n");
    tables.Add<ResDef::FarmCropConfig>("CropID\tItemID\tTotalStealCnt\n1\t1\t2\n");
    // Log 1 has two texts, the plain harvest and the harvest with a find worth naming.
    tables.Add<ResDef::HomeLogConfig>(
        "LogID\tLogText.0\tLogText.1\n1\tgot {0}\tgot {0} with {1} {2}\n3\t{0} helped {1}\n4\t{0} likes "
        "it\n5\t{0} "
        "took {1}\n6\t{0} fled\n7\t{0} won {1}\n8\t{0} is held\n");
    tables.Add<ResDef::HomeConstantConfig>("Type\tParam\n35\t3\n2\t20\n1\t10\n38\t4\n41\t5\n42\t2\n43\t1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/farm/visits", "ui/farm"}) Layouts::AddFolder(folder);
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    // Both calls must come before the loop that follows, or the visit controller would not be
    // there to subscribe to the show and close events that the tests raise.
    InGame_ui_farm();
    InGame_farm_visits();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    HomeNetMgr::Instance().Init();
    Farm.Init();
    FriendMgr::Instance().OnInit();
    FuncOpenMgr::Instance().Init();
    // Stealing stays closed, so a test about strangers has to open it itself.
    Open(kHome);
  }
  void Open(uint32_t function) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
    Server.Receive(opened);
  }
  // Level 0 stands for a locked farm, which gets no level and no land. Any other level gives one
  // piece of land with crop 1, and canBeHelped decides whether a visitor may manure it.
  static Ref<net::CSFarmFriendPubData> FarmOf(uint64_t role, int32_t level, bool canBeHelped) {
    auto farm = MakeRef<net::CSFarmFriendPubData>();
    farm->RoleID = farm->RoleBaseShowData->RoleID = role;
    farm->IsUnlock = level != 0;
    if (level == 0) return farm;
    farm->FarmData->BaseData->FarmLevel = level;
    net::CSFarmLandPubData& lands = *farm->FarmData->LandData;
    lands.LandNum = 1;
    lands.LandList[0]->CropID = 1;
    lands.LandList[0]->IsCanHelpManure = canBeHelped;
    return farm;
  }
  void TellFarms(const std::vector<Ref<net::CSFarmFriendPubData>>& farms) {
    auto notify = MakeRef<net::CSFriendFarmDataNotify>();
    for (const auto& farm : farms) notify->FriendDataList.Set(notify->FriendCnt++, farm);
    Server.Receive(notify);
  }
  // Sends the complete friend list. Each name is the role id in digits, so the text of a row tells
  // which friend it shows.
  void TellFriends(const std::vector<uint64_t>& roles) {
    auto friends = MakeRef<net::CSFriendDataRes>();
    friends->IsAll = true;
    for (uint64_t role : roles) {
      net::CSRoleBaseShowData& data = *friends->FriendData[friends->FriendCnt++]->RoleBaseData;
      data.RoleID = role;
      data.RoleName = std::to_string(role);
    }
    Server.Receive(friends);
  }
  // Joins the visible names in the order in which the window's texts are found, each followed by a
  // space; three rows give a string like "13 12 11 ".
  static std::string Names(Handle<UIWindow> window) {
    std::string names;
    for (Text* text : window->m_go->GetAll<Text>()) {
      if (text->GetNode()->Name == "m_textName" && text->GetNode()->Active()) names += text->GetText() + " ";
    }
    return names;
  }

  // The neighbours window must be open. The result is null when no row has a visit button, so let
  // the rows appear with Run before tapping it.
  static Node* FirstVisit() {
    for (UIButton* button : Mgr().GetWindow<HomeNeighboursUI>()->m_go->GetAll<UIButton>(false)) {
      if (button->GetNode()->Name == "m_btnVisit") return button->GetNode();
    }
    return nullptr;
  }

  ScriptedConnection Server;
  HomeDataMgr& Farm = HomeData();
  // All tips since the start of the test, in order, each followed by "; ".
  std::string Seen;
};

TEST_F(FarmVisitsTest, WhoNeedsHelpComesFirstThenGreatFarms) {
  TellFriends({11, 12, 13, 14});
  // Friend 13 leads despite level 1 because he can be helped, then 12 with level 9 and 11 with
  // level 2. Friend 14 has a locked farm and gets no row.
  TellFarms({FarmOf(11, 2, false), FarmOf(12, 9, false), FarmOf(13, 1, true), FarmOf(14, 0, false)});
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(HomeNeighboursUIPageType::Friend);
  Run(0.2f);
  EXPECT_EQ(Names(Mgr().GetWindow<HomeNeighboursUI>()), "13 12 11 ");
  GameEvent::Get<IHomeUI>().CloseHomeFriendUI();
  EXPECT_FALSE(Mgr().GetWindow<HomeNeighboursUI>());
}

TEST_F(FarmVisitsTest, StrangersWaitForTheirFunction) {
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(HomeNeighboursUIPageType::Stranger);
  // While stealing is closed the window refuses the page, so no request goes out and the red mark
  // does not count as viewed.
  EXPECT_FALSE(Server.Last<net::CSFarmRefreshStealListReq>());
  EXPECT_FALSE(Farm.IsStealLeftCntRedViewed);
  Open(kStealing);
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(HomeNeighboursUIPageType::Stranger);
  ASSERT_TRUE(Server.Last<net::CSFarmRefreshStealListReq>());
  EXPECT_EQ(Server.Last<net::CSFarmRefreshStealListReq>()->IsRefreshRole, 1) << "the first ones of the day";
  EXPECT_TRUE(Farm.IsStealLeftCntRedViewed);

  auto strangers = MakeRef<net::CSFarmRefreshStealListRes>();
  strangers->StealList.Set(strangers->StealListCnt++, FarmOf(21, 0, false));
  // With a neighbour in the list, the resumed line must ask for the same ones again; an empty list
  // would make the page start over as if just opened.
  Server.Reply(strangers);
  GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
  EXPECT_EQ(Server.Last<net::CSFarmRefreshStealListReq>()->IsRefreshRole, 0) << "others could cost something";
}

TEST_F(FarmVisitsTest, WhoWaitsForACropIsToldWhenItIsRipe) {
  Open(kStealing);
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(HomeNeighboursUIPageType::Stranger);
  const auto farm = FarmOf(21, 1, false);
  // The land is changed before the reply carries it, and the crop ripens 60 seconds after the
  // server time set in SetUp.
  farm->FarmData->LandData->LandList[0]->Status = 3;
  farm->FarmData->LandData->LandList[0]->RipeTime = kNow + 60;
  auto strangers = MakeRef<net::CSFarmRefreshStealListRes>();
  strangers->StealList.Set(strangers->StealListCnt++, farm);
  Server.Reply(strangers);
  Run(0.2f);
  // The last request is still the one from opening the page, so nothing has asked for the same
  // neighbours while the crop grows.
  EXPECT_EQ(Server.Last<net::CSFarmRefreshStealListReq>()->IsRefreshRole, 1);
  TimeUtil::SetServerTime(kNow + 60, 0);
  Run(0.2f);
  EXPECT_EQ(Server.Last<net::CSFarmRefreshStealListReq>()->IsRefreshRole, 0) << "he asks for the same ones again";
}

// The same player stands in both lists.
TEST_F(FarmVisitsTest, AVisitHasOneAnswer) {
  Open(kStealing);
  Mgr().ShowWindowAsync<HomeLogUI>();  // where the main screen is
  auto enemies = MakeRef<net::CSFarmStealEnemyDataNotify>();
  enemies->EnemyList.Set(enemies->EnemyCnt++, FarmOf(21, 0, false));
  Server.Receive(enemies);
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(HomeNeighboursUIPageType::Stranger);
  auto strangers = MakeRef<net::CSFarmRefreshStealListRes>();
  strangers->StealList.Set(strangers->StealListCnt++, FarmOf(21, 0, false));
  Server.Reply(strangers);
  Run(0.5f);

  // Plays one whole visit: the tap sends the request, the reply confirms it, and the farm itself
  // comes in a separate notification. The level in that notification decides how the visit ends.
  const auto visit = [&](int32_t level) {
    Pointer::Tap(*FirstVisit());
    ASSERT_TRUE(Server.Last<net::CSFarmGetFriendDataReq>());
    Server.Reply(MakeRef<net::CSFarmGetFriendDataRes>());
    TellFarms({FarmOf(21, level, false)});
    Run(0.5f);
  };
  visit(0);
  // Two rows show player 21, yet the locked farm gives a single tip and the window stays open.
  EXPECT_EQ(Seen, kLocked);
  EXPECT_TRUE(Mgr().GetWindow<HomeNeighboursUI>());
  visit(1);
  // The open farm adds no tip, and the window closes for the visit.
  EXPECT_EQ(Seen, kLocked);
  EXPECT_FALSE(Mgr().GetWindow<HomeNeighboursUI>());
}

TEST_F(FarmVisitsTest, NobodyLeavesABattleForAVisit) {
  Features().AskForFarm(21);
  // The battle begins between the request and its answer, so the check has to happen when the farm
  // arrives.
  Features().IsRunningBattle = [] { return true; };
  Server.Reply(MakeRef<net::CSFarmGetFriendDataRes>());
  TellFarms({FarmOf(21, 1, false)});
  EXPECT_EQ(Farm.NeedEnterFriendRoleID, 0u);
}

TEST_F(FarmVisitsTest, HarvestsEndWithTheFirstDay) {
  auto log = MakeRef<net::CSFarmSelfLogNotify>();
  // Param[2] is 6 in each entry, the amount of what was found.
  const auto add = [&](uint32_t time, int32_t crop, int32_t found) {
    auto& entry = *log->LogList[log->LogCnt++];
    entry.LogID = 1;
    entry.EventTime = time;
    entry.ParamCnt = 3;
    entry.Param[0] = crop;
    entry.Param[1] = found;
    entry.Param[2] = 6;
  };
  // Sent out of order on purpose: the times 5, 7, 6 must come out as 7, 6, 5, with the first day
  // as the fourth line.
  add(5, 1, 3);
  add(7, 1, 2);
  add(6, 99, 2);
  Server.Receive(log);
  const auto lines = FarmLogOf(HomeLogPageType::SelfPage);
  ASSERT_EQ(lines.Count(), 4);
  // The amount comes before the coloured name of the find, although the entry holds them the other
  // way round.
  EXPECT_TRUE(lines[0].Text.starts_with("got carrots with 6 <color"));
  EXPECT_EQ(lines[1].Text, "") << "an unknown crop";
  EXPECT_EQ(lines[2].Text, "got carrots") << "what was found is too common";
  EXPECT_EQ(lines[3].Text, "id:21108056");
  while (log->LogCnt < 30) add(1, 1, 0);
  Server.Receive(log);
  EXPECT_EQ(FarmLogOf(HomeLogPageType::SelfPage).Count(), 30);
}

TEST_F(FarmVisitsTest, TheftsLeadToThoseWhoGotAway) {
  struct Case {
    uint8_t IsCatch, IsFail, IsAway;
    const char* Text;
    bool CanVisit;
  };
  // Without a catch the other two flags do not matter. With a catch, a theft that did not fail
  // reads as won; for a failed one IsAway decides: 1 is fled, 0 is held and 2 is taken after all.
  const Case cases[] = {{0, 1, 1, "Fox took carrots", true},
                        {1, 0, 0, "Fox won carrots", true},
                        {1, 1, 1, "Fox fled", false},
                        {1, 1, 0, "Fox is held", false},
                        {1, 1, 2, "Fox took carrots", true}};
  for (const Case& each : cases) {
    auto log = MakeRef<net::CSFarmStealLogNotify>();
    auto& theft = *log->LogList[log->LogCnt++];
    theft.RoleID = 21;
    theft.RoleName = "Fox";
    theft.CropID = 1;
    theft.IsCatch = each.IsCatch;
    theft.IsStealFail = each.IsFail;
    theft.IsRunAway = each.IsAway;
    Server.Receive(log);
    // Each notification replaces the log before it, which is why there is one line in each round.
    const auto lines = FarmLogOf(HomeLogPageType::StealPage);
    ASSERT_EQ(lines.Count(), 1);
    EXPECT_EQ(lines[0].Text, each.Text);
    EXPECT_EQ(lines[0].Role != 0, each.CanVisit) << each.Text;
  }
}

TEST_F(FarmVisitsTest, AnOpenLogShowsWhatHappensMeanwhile) {
  Mgr().ShowWindowAsync<HomeLogUI>();
  Run(0.5f);
  // The first day of the farm, the only line yet, has no time.
  const auto hasTime = [] {
    return Mgr().GetUIWindowByType("HomeLogUI")->m_go->FindBelow("m_textTime")->ActiveSelf();
  };
  EXPECT_FALSE(hasTime());
  auto log = MakeRef<net::CSFarmSelfLogNotify>();
  auto& harvest = *log->LogList[log->LogCnt++];
  // One value serves three fields: log text 1, one parameter, and crop 1 as that parameter. With
  // no second parameter there is no find.
  harvest.LogID = harvest.ParamCnt = harvest.Param[0] = 1;
  harvest.EventTime = 5;
  Server.Receive(log);
  Run(0.5f);
  EXPECT_TRUE(hasTime());
}
}  // namespace
