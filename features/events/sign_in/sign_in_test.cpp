#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "engine/ui/scroll_view.h"
#include "features/events/sign_in/new_player_login.h"
#include "features/events/sign_in/pages.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/daily_sign.h"
#include "proto/login_activity.h"
#include "proto/turntable.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"
#include "ui/window/way_out.h"

void InGame_sign_in();

namespace {
struct SignInWindow : UIWindow {};

struct SignInPages : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/events/sign_in");
    Layouts::AddText("sign_in_test.ui", "window SignInWindow\n");
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    Window = Mgr().ShowWindow<SignInWindow>();
  }
  void TearDown() override {
    TestUI::TearDown();
    SetCurPlayer(nullptr);
  }
  static bool IsShown(const Node& root, std::string_view name) { return root.FindBelow(name)->Active(); }

  // The first one is signed, the second one can be, the third one not yet.
  static Ref<net::CSGetDailySignActDataRes> ThreeDays() {
    auto days = MakeRef<net::CSGetDailySignActDataRes>();
    days->SignDay = 1;
    days->SignCnt = 3;
    const uint8_t states[] = {1, 2, 3};
    for (size_t i = 0; i < std::size(states); ++i) {
      days->SignAwardBootyList[i]->Day = static_cast<int16_t>(i + 1);
      days->SignAwardBootyList[i]->State = states[i];
    }
    return days;
  }

  static constexpr int32_t kNow = 1'000'000;
  ScriptedConnection Server;
  WelfareDataMgr& Data = WelfareData();
  Handle<SignInWindow> Window;
};

TEST_F(SignInPages, ADayIsSignedOnceWhileThereAreNoAdverts) {
  const auto days = ThreeDays();
  Data.UpdateDailySignActCfg(days);
  const Handle<EveryDayLoginPage> page = Window->CreateWidgetByType<EveryDayLoginPage>();
  page->OnClickSignInBtn();
  EXPECT_EQ(Server.Last<net::CSDailySignActSignReq>()->SignDay, 2);

  constexpr uint8_t kCanAgain = 5;
  days->SignAwardBootyList[1]->State = kCanAgain;
  Data.UpdateDailySignActCfg(days);
  for (const char* part : {"m_btnSignIn", "m_btnAgain", "m_goFinish"})
    EXPECT_FALSE(IsShown(*page->m_go, part)) << part;
}

TEST_F(SignInPages, DaysComeInOneAfterAnotherAndThenStay) {
  Data.UpdateDailySignActCfg(ThreeDays());
  const Handle<EveryDayLoginPage> page = Window->CreateWidgetByType<EveryDayLoginPage>();
  const auto seen = [&] {  // of each day, in percent
    std::string all;
    for (const Node* card : page->m_tfDayRewardNode->Children()) {
      if (card->ActiveSelf()) all += Format("{0} ", std::lround(100 * card->Get<CanvasGroup>()->Alpha));
    }
    return all;
  };
  Frame::Run(0.03f);
  EXPECT_EQ(seen(), "20 13 7 ");
  Run(0.5f);
  Data.UpdateDailySignActCfg(ThreeDays());
  EXPECT_EQ(seen(), "100 100 100 ");
}

TEST_F(SignInPages, BetterRewardsWaitForThePrivilege) {
  auto config = MakeRef<net::CSNotifyCycleLoginActCfg>();
  config->CfgCnt = 1;
  net::CSCycleLoginActCfgEntry& day = *config->CfgList[0];
  day.LoginDay = 1;
  day.DangweiCnt = 2;
  for (size_t i : {0, 1}) {
    day.DangweiList[i]->DangweiID = static_cast<int32_t>(i + 1);
    day.DangweiList[i]->BootyAwardList->AwardItemCnt = 1;
  }
  auto state = MakeRef<net::CSNotifyCycleLoginActData>();
  state->DaysCnt = 1;
  state->DaysList[0]->Days = 1;
  state->DaysList[0]->SignState = 2;
  Data.UpdateSevenDayLoginActCfg(config);
  Data.UpdateSevenDayLoginActData(state);
  const Handle<SevenDayLoginPage> page = Window->CreateWidgetByType<SevenDayLoginPage>();
  const Node& row = *page->m_rectContent->Children().back();
  EXPECT_TRUE(IsShown(*row.Find("m_itemNormal"), "m_goFinish"));
  EXPECT_FALSE(IsShown(*row.Find("m_itemHigh"), "m_goFinish"));

  state->EndTime = kNow + 60;
  Data.UpdateSevenDayLoginActData(state);
  EXPECT_TRUE(IsShown(*row.Find("m_itemHigh"), "m_goFinish"));
}

// At midnight the button that costs something comes where the free one was.
TEST_F(SignInPages, WhoSignsInTheLastSecondOfTheDayPaysNothing) {
  auto config = MakeRef<net::CSNotifyCycleLoginActCfg>();
  config->CfgCnt = config->CfgList[0]->LoginDay = 1;
  Data.UpdateSevenDayLoginActCfg(config);
  const auto tell = [&](net::CycleLoginActSignState today) {
    auto state = MakeRef<net::CSNotifyCycleLoginActData>();
    state->DaysCnt = state->DaysList[0]->Days = 1;
    state->DaysList[0]->SignState = static_cast<uint8_t>(today);
    Data.UpdateSevenDayLoginActData(state);
  };
  tell(net::CycleLoginActSignState::CYCLE_LOGIN_STATE_CAN_SIGN);
  const auto page = Window->CreateWidgetByType<SevenDayLoginPage>();
  Run(2);
  tell(net::CycleLoginActSignState::CYCLE_LOGIN_STATE_CAN_RESIGN);
  const auto signsAfter = [&](float seconds) {
    Run(seconds);
    const Vec2 at = MiddleOnScreen(*page->m_rectContent->FindBelow("m_btnBuySign"));
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return static_cast<bool>(Server.Last<net::CSCycleLoginSignReq>());
  };
  EXPECT_FALSE(signsAfter(0.5f));
  EXPECT_TRUE(signsAfter(1));
}

// The view has room for the first days alone.
TEST_F(SignInPages, TodayIsInSightAlsoOnTheLastDay) {
  constexpr int32_t kDays = 7, kMonth = 28;
  auto cycle = MakeRef<net::CSNotifyCycleLoginActCfg>();
  auto states = MakeRef<net::CSNotifyCycleLoginActData>();
  for (int32_t day = 1; day <= kDays; ++day) {
    cycle->CfgList[cycle->CfgCnt++]->LoginDay = day;
    net::CSCycleLoginActEntry& state = *states->DaysList[static_cast<size_t>(states->DaysCnt++)];
    state.Days = static_cast<uint32_t>(day);
    state.SignState = day == kDays ? 1 : 2;
  }
  Data.UpdateSevenDayLoginActCfg(cycle);
  Data.UpdateSevenDayLoginActData(states);
  auto month = MakeRef<net::CSGetDailySignActDataRes>();
  for (int32_t day = 1; day <= kMonth; ++day) {
    net::CSSignActAwardDataEntry& entry = *month->SignAwardBootyList[static_cast<size_t>(month->SignCnt++)];
    entry.Day = static_cast<int16_t>(day);
    entry.State = day == kMonth ? 2 : 1;
  }
  Data.UpdateDailySignActCfg(month);

  const auto isAtEnd = [](ScrollView& view) { return view.NormalizedPosition().y < 0.1f; };
  const auto ofCycle = Window->CreateWidgetByType<SevenDayLoginPage>();
  const auto ofMonth = Window->CreateWidgetByType<EveryDayLoginPage>();
  Run(0.5f);
  EXPECT_TRUE(isAtEnd(*ofCycle->m_scrollDays));
  EXPECT_TRUE(isAtEnd(*ofMonth->m_scrollDayReward));
}

TEST_F(SignInPages, ShortLoginsLeaveTheOtherDaysOut) {
  auto config = MakeRef<net::CSNotifyLoginActCfg>();
  config->ActivityType = 56;
  config->LoginActCnt = 2;
  for (size_t i : {0, 1}) config->LoginActList[i]->LoginDay = static_cast<int32_t>(i + 1);
  Data.UpdateNewPlayerLoginCfg(config);
  const Handle<NewPlayerLoginUI> window = Mgr().ShowWindow<NewPlayerLoginUI>();
  int32_t shown = 0;
  for (const Node* card : window->m_rectTopAwardNode->Children()) shown += card->ActiveSelf();
  EXPECT_EQ(shown, 2);
  EXPECT_FALSE(Handle<Node>(window->m_itemLastDay)->ActiveSelf());
}

TEST_F(SignInPages, AClaimedDaySaysSo) {
  auto config = MakeRef<net::CSNotifyLoginActCfg>();
  auto state = MakeRef<net::CSNotifyLoginActData>();
  config->ActivityType = state->ActivityType = 56;
  config->LoginActCnt = 1;
  state->LoginActCnt = 1;
  config->LoginActList[0]->LoginDay = state->LoginActList[0]->LoginDay = 1;
  state->LoginActList[0]->LoginStatus = 3;
  Data.UpdateNewPlayerLoginCfg(config);
  Data.UpdateNewPlayerLoginData(state);
  std::string tip;
  UIManager::OpenTip =
      Delegate<void(const std::string&, TipSign)>::Fn(this, [&](auto& text, TipSign) { tip = text; });
  const Handle<NewPlayerLoginUI> window = Mgr().ShowWindow<NewPlayerLoginUI>();
  Run(0.5f);
  const Node* title = window->m_rectTopAwardNode->FindBelow("m_textTitle");
  for (const Node* card : window->m_rectTopAwardNode->Children()) {
    if (card->ActiveSelf()) title = card->FindBelow("m_textTitle");
  }
  const Vec2 at = LocalToScreen(*title, {});
  for (auto what : {Touch::Phase::Began, Touch::Phase::Ended})
    Pointer::Take({.Finger = 1, .What = what, .At = at});
  EXPECT_EQ(tip, G::R(21001179));
  UIManager::OpenTip = nullptr;
}

// It comes by itself, and only once a day.
TEST_F(SignInPages, ATapBesideTheGiftsOfAFestivalDoesNotTakeThemAway) {
  static const bool done = (InGame_sign_in(), true);
  ASSERT_TRUE(done);
  const Handle<UIWindow> gifts = OpenWindow("WelfareUI");
  Run(2);
  Pointer::Tap(Vec2{30, 30});
  Run(0.5f);
  ASSERT_TRUE(Mgr().GetUIWindowByType("WelfareUI"));
  LeaveByKey(*gifts);
  EXPECT_FALSE(Mgr().GetUIWindowByType("WelfareUI"));
}
}  // namespace
