/*
 * Checks the ranking windows against a server and a host app that the tests play themselves.
 * Messages are built by hand and either given to the data managers or received through
 * ScriptedConnection. The tests then look at what the player would see, such as a button, an end
 * tag or a red point, or at the last request that was sent. The managers are reached through
 * singletons, so what one test puts there can outlive it.
 */
#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "core/package/mini_game_lib.h"
#include "features/social/rankings/windows.h"
#include "game/data/open_activities.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "proto/activity.h"
#include "proto/god_gift.h"
#include "proto/guide.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/role.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_rankings();

namespace {
using enum net::CSRankIDCommonList;

// An app around the game that has an answer for each question.
struct HostApp : IMiniGameLib {
  bool IsMiniGame() override { return true; }
  std::string GetWXSDKVersion() override { return Version; }
  // Answers before the call returns, so the tests needn't wait for the app itself.
  void GetFriendCloudAuth(Then<int32_t> then) override { then(Auth); }
  void GetFriendCloudAuthGuid(Then<int32_t> then) override {
    // The calls that matter add a word to Done, so comparing one text checks both which calls were
    // made and their order.
    Done += "asks; ";
    then(0);
  }
  void GetPrivacySetting(Then<int32_t> then) override { then(1); }
  void RequirePrivacyAuthorize(Then<bool> then) override {
    Done += "privacy; ";
    then(Agrees);
  }
  void ShowOpenData(Texture&, HostArea area) override {
    // An area that is empty or turned around fails the test that caused the drawing.
    EXPECT_LT(area.Left, area.Right);
    EXPECT_LT(area.Top, area.Bottom);
    Done += "draws ";
  }
  // ShowOpenData ends its word without a semicolon, so that the message sent after it completes
  // the entry: the two calls together give "draws 201; ".
  void PostMessage(Text type) override { Done += type + "; "; }
  void HideOpenData() override { Done += "hides; "; }

  int32_t Auth = 0;
  bool Agrees = true;
  std::string Version = "2.32.3", Done;
};

const TestTables kNoTexts;

// It needs no members of its own: its only node comes from the layout text that
// TheButtonOfTheRacesAsksWhoLeads adds under this name.
struct RacesButtonWindow : UIWindow {};

struct RankingWindows : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/social/rankings");
    // The static variable makes this call happen once in the process, although SetUp runs for each
    // test. The comma operator drops the call's result and gives true.
    static const bool isAdded = (InGame_rankings(), true);
    ASSERT_TRUE(isAdded);
    MiniGameLib::RegistImp(&App);
  }
  void TearDown() override {
    // The base closes down while the app is still registered. Only then is the app taken out,
    // which must happen before the fixture ends, because App is a member and its address is no
    // longer valid afterwards.
    TestUI::TearDown();
    MiniGameLib::RegistImp(nullptr);
  }
  HostApp App;
};

TEST_F(RankingWindows, FriendsAreSeenByWhoeverLetsTheGameUseThem) {
  // Only an Auth of 1 shows the button. With version 2.30 a tap asks for the friends directly;
  // with 2.32.3 the question about privacy comes first, and a refusal ends it there, so neither
  // "asks" nor "draws" follows.
  const struct {
    int32_t Auth;
    bool CanAsk;
    const char *Version, *AfterTap;
    bool Agrees = true;
  } cases[] = {{0, false, "", ""},
               {-1, false, "", ""},
               {1, true, "2.30", "asks; draws 201; "},
               {1, true, "2.32.3", "privacy; asks; draws 201; "},
               {1, true, "2.32.3", "privacy; ", false}};
  for (const auto& each : cases) {
    App.Auth = each.Auth;
    App.Version = each.Version;
    App.Agrees = each.Agrees;
    ShowFriendRanking(ToInt(RANKID_NOMAL_CHAPTER));
    Run(0.4f);
    Handle<UIWindow> window = Mgr().GetUIWindowByType("WXPlayerRankUI");
    Node* button = window->m_go->FindBelow("m_btnRepeatAuth");
    EXPECT_EQ(button->ActiveSelf(), each.CanAsk) << each.Auth;
    // Drops what opening the window has written, so that the comparison below covers the tap
    // alone. Without a tap it must stay empty.
    App.Done.clear();
    if (each.CanAsk) Pointer::Tap(*button);
    EXPECT_EQ(App.Done, each.AfterTap);
    window->Close();
    Run(0.4f);
    // Only the end is compared, because the tap's entries are still in front of it. The drawing
    // has to be hidden on closing in every case, also when nothing was drawn after a tap.
    EXPECT_TRUE(App.Done.ends_with("hides; "));
  }
}

TEST_F(RankingWindows, TheRedPointGoesWhenThePlayerLooks) {
  SetCurPlayer(MakeRef<PlayerData>());
  auto ranking = MakeRef<net::CSGetRankRes>();
  ranking->RankID = ToInt(RANKID_NOMAL_CHAPTER);
  // The count is raised while its old value picks the slot, so the entry that is filled in is also
  // the one that is counted.
  net::CSPlayerRankData& first = *ranking->RankList[ranking->RankCnt++];
  first.BaseShowData[first.BaseShowCnt++]->RoleID = 7;
  PlayerRankDataMgr::Instance().UpdataRankInfo(ranking);
  auto likes = MakeRef<net::CSNotifyRankLikePlayerData>();
  likes->TodayLikeRemain = 3;
  PlayerRankDataMgr::Instance().UpdatePlayerRankLikeInfo(likes);
  EXPECT_TRUE(IsRed(ResDef::FuncType::FUNC_TYPE_RANK));
  // No message from the server comes between the two checks, so this call alone has to put the
  // point out.
  PlayerRankDataMgr::Instance().CloseOpenRedPoint();
  EXPECT_FALSE(IsRed(ResDef::FuncType::FUNC_TYPE_RANK)) << "also while the server hasn't answered";
}

// The race of levels: its function is open, and the button that leads to it.
Ref<net::CSNotifyRankActRelationCfg> TellRace(ScriptedConnection& server) {
  using enum ResDef::ActivityType;
  using ResDef::FuncType;
  FuncOpenMgr::Instance().Init();
  SetCurPlayer(MakeRef<PlayerData>());
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  for (FuncType function : {FuncType::FUNC_TYPE_ACT_RANK, FuncType::FUNC_TYPE_ACT_RANK_LEVEL})
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = ToInt(function);
  server.Receive(opened);
  auto races = MakeRef<net::CSNotifyRankActRelationCfg>();
  net::CSRankActRelationCfgEntry& race = *races->RankActCfgList[races->RankActCfgCnt++];
  race.RankID = ToInt(RANKID_SVR_OPEN_LEVEL);
  race.FuncID = ToInt(FuncType::FUNC_TYPE_ACT_RANK_LEVEL);
  race.RankActivtyID = ToInt(ACTIVITY_TYPE_SVR_OPEN_LEVEL_RANK);
  race.TaskActivtyID = ToInt(ACTIVITY_TYPE_SVR_OPEN_LEVEL_TASK);
  PlayerRankData().UpdateRankActRelationCfg(races);
  // The caller gets the same object that was handed to the manager, so that a test can change its
  // entry and hand it in again.
  return races;
}

// The likes that are due light the button, also for a player who hasn't looked since his login.
TEST_F(RankingWindows, TheButtonOfTheRacesAsksWhoLeads) {
  using enum ResDef::ActivityType;
  Layouts::AddText("rankings_test.ui", "window RacesButtonWindow\n  m_itemButton = MainLevelPageBtnBase\n");
  ScriptedConnection server;
  const auto races = TellRace(server);
  const auto window = Mgr().ShowWindow<RacesButtonWindow>();
  const auto button = MakeMainButton(ResDef::FuncType::FUNC_TYPE_ACT_RANK, *window,
                                     window->FindChild("m_itemButton"), window->m_go);
  ASSERT_TRUE(button);
  // The function is open and the race is known by now, but its activity isn't open yet, which must
  // be enough to hold the request back.
  EXPECT_FALSE(server.Last<net::CSGetRankReq>()) << "the race hasn't begun";
  OpenActivities({ACTIVITY_TYPE_SVR_OPEN_LEVEL_RANK});
  // Gives 0 as long as nothing has been asked, so a missing request fails the comparison instead
  // of reading through null.
  const auto asked = [&] {
    const auto request = server.Last<net::CSGetRankReq>();
    return request ? request->RankID : 0;
  };
  EXPECT_EQ(asked(), ToInt(RANKID_SVR_OPEN_LEVEL));

  // Another race waits for the player's level.
  constexpr auto kOfPlants = ToInt(ResDef::FuncType::FUNC_TYPE_ACT_RANK_PLANT_COLLECT);
  // The entry of the first race is rewritten in place. Its new function hasn't been opened for the
  // player, so handing it in must not cause another request, and the last one still names the race
  // of levels.
  races->RankActCfgList[0]->RankID = ToInt(RANKID_SVR_OPEN_PLANT_COLLECT);
  races->RankActCfgList[0]->FuncID = kOfPlants;
  PlayerRankData().UpdateRankActRelationCfg(races);
  EXPECT_EQ(asked(), ToInt(RANKID_SVR_OPEN_LEVEL));
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  opened->FuncOpenedList[opened->FuncOpenedCnt++] = kOfPlants;
  // Opening the function has to be enough for the request: the relation of races isn't sent a
  // second time.
  server.Receive(opened);
  EXPECT_EQ(asked(), ToInt(RANKID_SVR_OPEN_PLANT_COLLECT));
}

// The server tells the tasks of all races, also of those that the player can't open.
TEST_F(RankingWindows, OnlyTasksThatCanBeReachedLightTheRaces) {
  using enum ResDef::ActivityType;
  using ResDef::FuncType;
  ScriptedConnection server;
  const auto races = TellRace(server);
  auto tasks = MakeRef<net::CSNotifyTaskStandardData>();
  tasks->ActivityType = races->RankActCfgList[0]->TaskActivtyID;
  // Nothing but the time of completion is set on the task; with both activities open, this is
  // enough to light the button.
  tasks->TaskList[tasks->TaskCnt++]->CompleteTime = 1;
  UpPoolData().UpdateTaskStandardData(tasks);

  // The ranking and the tasks both have to be open. Either one alone leaves the point dark,
  // although the finished task is known in all three cases.
  const struct {
    std::vector<ResDef::ActivityType> Open;
    bool IsRed;
  } cases[] = {{{ACTIVITY_TYPE_SVR_OPEN_LEVEL_RANK, ACTIVITY_TYPE_SVR_OPEN_LEVEL_TASK}, true},
               {{ACTIVITY_TYPE_SVR_OPEN_LEVEL_RANK}, false},
               {{ACTIVITY_TYPE_SVR_OPEN_LEVEL_TASK}, false}};
  for (const auto& each : cases) {
    OpenActivities(each.Open);
    // The distance from the start of the array is the number of the case, which tells a failure of
    // one case from another.
    EXPECT_EQ(IsRed(FuncType::FUNC_TYPE_ACT_RANK), each.IsRed) << &each - cases;
  }
}

TEST_F(RankingWindows, TheLastSpendingRankingIsSeenUntilTheNextBegins) {
  const ScriptedConnection server;
  SetCurPlayer(MakeRef<PlayerData>());
  TimeUtil::SetServerTime(1000, 0);
  const auto activities = MakeRef<net::CSNotifyActivityOpenConfig>();
  // The periods run from 400 to 900 and from 1500 to 2000. At 1000 the first has been over for
  // 100, less than its delay of 900, so the end tag shows. At 1500 it has been over for 600, still
  // less than 900, but the second has begun and the tag must go.
  for (const uint32_t end : {900u, 2000u}) {
    net::CSActivityOpenEntry& entry = *activities->ActivityList[activities->ActivityCount++];
    entry.ActivityType = ToInt(ResDef::ActivityType::ACTIVITY_TYPE_CROSS_CONSUME_RANK);
    entry.OpenTime = end - 500;
    entry.EndTime = end;
    entry.DelayTime = 900;
  }
  for (const bool isNext : {false, true}) {
    // The clock moves before the same activities are handed in again, so that they are judged by
    // the new time.
    if (isNext) TimeUtil::SetServerTime(1500, 0);
    ActivityDataMgr::Instance().OnActivityOpenConfig(activities);
    const auto window = OpenFullWindow("ConsumptionRankUI");
    EXPECT_EQ(window->m_go->FindBelow("m_goEndTag")->ActiveSelf(), !isNext);
    window->Close();
  }
  // The manager outlives the test, so the role logs out here instead of leaving its two activities
  // to the next one.
  ActivityDataMgr::Instance().OnRoleLogout();
}
}  // namespace
