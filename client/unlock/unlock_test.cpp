#include <gtest/gtest.h>

#include "base/console.h"
#include "base/number.h"
#include "client/battle/talk/battle_talk.h"
#include "client/unlock/unlock_ui_controller.h"
#include "config/rows/build.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_timer.h"
#include "engine/frame/frame.h"
#include "game/data/box_net_mgr.h"
#include "game/data/open_activities.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IFuncOpenUI.h"
#include "game/event/ILevelUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/share/dou_yin_data_mgr.h"
#include "game/text/time_util.h"
#include "game/tour/tour_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/battle_request.h"
#include "proto/command.h"
#include "proto/daily_sign.h"
#include "proto/guide.h"
#include "proto/level.h"
#include "proto/limited_gift.h"
#include "proto/social_task.h"
#include "proto/tour.h"

namespace {
using ResDef::FuncType;

struct UnlockTest : testing::Test, IUiUpcalls {
  // Made once for all tests, because managers read their tables only once.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\tUseOpenHint\n1\t1\n2\t1\n3\t0\n");
    tables.Add<ResDef::ChapterConfig>("ChapterID\tChapterType\tUnlockSkillList\n1\t1\t77\n2\t1\t77\n");
    tables.Add<ResDef::BuildConfig>("BuildID\n77\n");
    tables.Add<ResDef::GetGoodsWayConfig>("WayId\tFuncID\tParameterList\n500\t107\t10001\n");
    UnlockUIController::Instance().OnInit();
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&UnlockTest::OnFunc>(IFuncOpenUI_Event::ShowFuncOpenUI, this);
    GameEvent::AddListener<&UnlockTest::OnLevelUp>(ICommUI_Event::ShowLevelUpUI, this);
    GameEvent::AddListener<&UnlockTest::OnFestival>(IWelfareUI_Event::ShowWelfareUI, this);
    GameEvent::AddListener<&UnlockTest::OnQuestion>(ICommUI_Event::ShowCommonButtonTipUI, this);
  }
  void TearDown() override { LogOut(); }
  void LogOut() {
    Talk().Leave();
    Talk().LogOut();
    Queue.OnRoleLogout();
  }
  void OnFunc(FuncType type) { Seen += "function " + std::to_string(ToInt(type)) + "; "; }
  void OnLevelUp() { Seen += "level; "; }
  void OnFestival(WelfareType) { Seen += "festival; "; }
  void OnQuestion(Ref<CommonButtonTipUIParam> question) {
    Question = question;
    Seen += "question; ";
  }
  bool HasWindow(std::string_view name) override { return name == "GetRewardUI" ? HasRewards : MainUI; }
  bool IsMainScreenOnTop() override { return !IsCovered; }
  bool ShowWindow(std::string_view name, bool, const std::vector<int32_t>&) override {
    Seen += std::string(name) + "; ";
    return true;
  }

  void Open(uint32_t function) { GameEvent::Get<IFuncOpenLogic>().OnFuncOpen(static_cast<FuncType>(function)); }
  void Close() { GameEvent::Get<IFuncOpenUI>().OnFuncOpenUIClose(); }
  void EarnLevel() {
    BoxNetMgr::Instance().isNeedShowLevelUpUI = true;
    CurPlayer()->OldLevel = 4;
    CurPlayer()->SetLevel(5);
  }
  void OfferUnfinished() {
    auto unfinished = ProtoUtil::New<net::CSNotifyUnFinishLevelData>();
    unfinished->Chapter->ChapterID = 2;
    GameEvent::Get<ICommUI>().CacheUnFinishLevelData(unfinished);
  }
  void EarnLevelAfterAnUnfinishedOne() {
    OfferUnfinished();
    EarnLevel();
    GameEvent::Get<ICommUI>().MainUIShowed();
  }
  void Wait(float seconds) {
    for (float waited = 0; waited < seconds; waited += 0.1f) {
      Frame::Run(0.1f);
      GameTimerMgr::Instance().Update();
      Queue.OnUpdate();
    }
  }
  std::string Take() { return std::exchange(Seen, ""); }

  UnlockUIController& Queue = UnlockUIController::Instance();
  Ref<CommonButtonTipUIParam> Question;
  std::string Seen;
  bool MainUI = true;
  bool HasRewards = false;
  bool IsCovered = false;
};

TEST_F(UnlockTest, WindowsShowOneAfterAnotherInTheirOrder) {
  EarnLevel();
  for (uint32_t function : {1u, 3u, 2u}) Open(function);
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "function 1; ");
  Close();
  EXPECT_EQ(Take(), "function 2; ");
  Close();
  EXPECT_EQ(Take(), "level; ");

  // This function opens too late for the running pass: the next pass shows it.
  Open(1);
  Wait(0.7f);
  EXPECT_EQ(Take(), "");
  GameEvent::Get<ICommUI>().OnLevelUpUIClose();
  EXPECT_EQ(Take(), "function 1; ");
  Close();
  EXPECT_FALSE(Queue.IsInProgress);
}

TEST_F(UnlockTest, NewsWaitForTheMainScreen) {
  MainUI = false;
  Open(1);
  Wait(2);
  EXPECT_EQ(Take(), "");
  MainUI = true;
  Wait(0.3f);
  EXPECT_EQ(Take(), "");
  Wait(0.5f);
  EXPECT_EQ(Take(), "function 1; ");

  // When the main screen is left while a window is open, the pass ends, and begins anew later.
  EarnLevel();
  MainUI = false;
  Close();
  EXPECT_EQ(Take(), "");
  MainUI = true;
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "level; ");
}

TEST_F(UnlockTest, NewsNeverCoverTheRewardsThatCameWithThem) {
  HasRewards = true;
  Open(1);
  GameEvent::Get<ICommUI>().MainUIShowed();  // he reads them after a battle
  Wait(3);
  EXPECT_EQ(Take(), "");
  HasRewards = false;
  Wait(0.7f);
  EXPECT_EQ(Take(), "function 1; ");
  Close();
}

TEST_F(UnlockTest, ABattleThatBeginsMeanwhileLosesNothing) {
  Open(1);
  Open(2);
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "function 1; ");
  MainUI = false;
  Close();
  EXPECT_EQ(Take(), "");
  MainUI = true;
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "function 2; ");
  Close();

  EarnLevelAfterAnUnfinishedOne();
  EXPECT_EQ(Take(), "question; ");
  MainUI = false;  // the player leaves without an answer
  GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
  MainUI = true;
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "level; ");
}

TEST_F(UnlockTest, ALogoutEndsTheRun) {
  Open(1);
  Open(2);
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "function 1; ");
  Queue.OnRoleLogout();  // the logout closes the window without an event
  EarnLevel();
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "level; ");
}

TEST_F(UnlockTest, APushCardHoldsTheOthersUpUntilTheMainScreenIsBack) {
  ScriptedConnection server;
  FuncOpenMgr::Instance().Init();
  auto open = ProtoUtil::BuildCSMsg(3014);
  open->Body->GuideFuncOpenedRes->FuncOpenedCnt = 1;
  open->Body->GuideFuncOpenedRes->FuncOpenedList[0] = 107;
  server.Receive(open);

  DouYinNetMgr::Instance().Init();
  auto cards = MakeRef<net::CSNotifyDouyinPushCardData>();
  cards->CardCount = 1;
  cards->CardList[0]->CardID = "spring";
  cards->CardList[0]->JumpID = 500;
  server.Receive(cards);
  for (bool leadsToAWindow : {true, false}) {
    EarnLevel();
    IsCovered = leadsToAWindow;
    DouYinData().CardId = "spring";
    GameEvent::Get<ICommUI>().MainUIShowed();
    DouYinData().CardId.clear();
    EXPECT_EQ(Take(), leadsToAWindow ? "" : "level; ");
    IsCovered = false;
    GameEvent::Get<ICommUI>().OnActivityMainUI(true);
    EXPECT_EQ(Take(), leadsToAWindow ? "level; " : "");
    GameEvent::Get<ICommUI>().OnLevelUpUIClose();
    EXPECT_FALSE(Queue.IsInProgress);
  }
}

TEST_F(UnlockTest, TheFullTourWaitsUntilNothingCoversTheMainScreen) {
  TimeUtil::SetServerTime(2, 0);
  IsCovered = true;
  auto tour = MakeRef<net::CSNotifyTourData>();
  tour->StartTime = 1;
  TourData().RefreshTourData(tour);
  Wait(1);
  EXPECT_EQ(Take(), "");
  IsCovered = false;
  GameEvent::Get<ICommUI>().OnActivityMainUI(true);
  Wait(1);
  EXPECT_EQ(Take(), "MainTourUI; ");
  TourData().OnRoleLogout();
}

TEST_F(UnlockTest, AFestivalsGiftsAreShownOnceADayForEachLogin) {
  ScriptedConnection server;
  FuncOpenMgr::Instance().Init();
  auto functions = ProtoUtil::BuildCSMsg(3014);
  functions->Body->GuideFuncOpenedRes->FuncOpenedCnt = 1;
  functions->Body->GuideFuncOpenedRes->FuncOpenedList[0] = ToInt(FuncType::FUNC_TYPE_HOLIDAY_ACT);
  server.Receive(functions);
  OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_SIGN});
  auto gifts = MakeRef<net::CSNotifyFestivalSignActData>();
  for (uint32_t day : {0, 1}) {
    gifts->FestivalSignActGiftList[day]->Days = day + 1;
    gifts->FestivalSignActGiftList[day]->State = ToInt(net::SignInStateType::SIGNIN_STATE_CAN);
  }

  const struct {
    int32_t Day;
    bool LogsOut;
  } kVisits[] = {{1, true}, {1, false}, {2, true}};
  for (const auto& visit : kVisits) {
    gifts->GiftCnt = visit.Day;
    IsCovered = true;
    WelfareData().UpdtaFestivalSignActData(gifts);
    Wait(1);
    EXPECT_EQ(Take(), "");
    IsCovered = false;
    GameEvent::Get<ICommUI>().OnActivityMainUI(true);
    Wait(1);
    EXPECT_EQ(Take(), "festival; ");
    EXPECT_TRUE(Queue.IsInProgress);
    GameEvent::Get<ICommUI>().OnActivityMainUI(true);
    Wait(1);
    EXPECT_EQ(Take(), "") << "he may have closed it without taking them";
    EXPECT_FALSE(Queue.IsInProgress);
    if (visit.LogsOut) LogOut();
  }
  OpenActivities({});
}

TEST_F(UnlockTest, AnUnfinishedLevelIsOfferedOnce) {
  ScriptedConnection server;
  EarnLevelAfterAnUnfinishedOne();
  EXPECT_EQ(Take(), "question; ");
  Question->BtnAction[0]();
  EXPECT_TRUE(server.Last<net::CSRefuseContinueChapterReq>());
  EXPECT_EQ(Take(), "level; ");
}

TEST_F(UnlockTest, NoUnfinishedLevelIsOfferedAfterAnotherBattle) {
  OfferUnfinished();
  GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "");
}

TEST_F(UnlockTest, ALevelThatCannotGoOnHoldsNothingUp) {
  ScriptedConnection server;
  EarnLevelAfterAnUnfinishedOne();
  Question->BtnAction[1]();
  EXPECT_EQ(Take(), "question; ");
  auto refusal = ProtoUtil::New<net::CSContinueChapterRes>();
  refusal->Result->Ret = 7;
  server.Reply(refusal);
  EXPECT_EQ(Take(), "level; ");
}

TEST_F(UnlockTest, AnUnfinishedLevelIsOfferedAsLongAsTheServerHasIt) {
  constexpr uint32_t kRefused = 7;
  const struct {
    const char* name;
    uint32_t refusal;  // the server's answer to whether the level is there
    bool isThere;
    void (*meanwhile)(UnlockTest&);
    const char* seen;
  } kCases[] = {
      {"it has it", 0, true, [](UnlockTest&) {}, "question; "},
      {"it has none", 0, false, [](UnlockTest&) {}, ""},
      {"nobody knows", kRefused, false, [](UnlockTest&) {}, "question; "},
      {"it offers it by itself, too", 0, true, [](UnlockTest& test) { test.OfferUnfinished(); }, "question; "},
      {"the player has left", 0, true, [](UnlockTest& test) { test.LogOut(); }, ""},
      {"a battle begins", 0, true, [](UnlockTest&) { Talk().BeginStage(); }, ""},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    ScriptedConnection server;
    OfferUnfinished();
    Wait(1);
    EXPECT_EQ(Take(), "question; ");
    Question->BtnAction[1]();
    auto refusal = ProtoUtil::New<net::CSContinueChapterRes>();
    refusal->Result->Ret = kRefused;
    server.Reply(refusal);
    EXPECT_FALSE(Queue.IsInProgress) << "nothing is held up";
    ASSERT_TRUE(server.Last<net::CSQueryUnFinishLevelReq>());
    each.meanwhile(*this);
    auto answer = ProtoUtil::New<net::CSQueryUnFinishLevelRes>();
    answer->Result->Ret = each.refusal;
    answer->HaveUnFinishLevel = each.isThere;
    server.Reply(answer);
    Wait(1);
    EXPECT_EQ(Take(), each.seen);
    if (Queue.IsInProgress) Question->BtnAction[0]();
    Wait(1);
    EXPECT_EQ(Take(), "") << "he was asked twice";
  }
}

// The line breaks after the player has agreed, or just before.
TEST_F(UnlockTest, WhatTheServerOffersAgainIsAskedOnce) {
  ScriptedConnection server;
  OfferUnfinished();
  Wait(1);
  OfferUnfinished();
  Question->BtnAction[1]();
  EXPECT_EQ(Take(), "question; ");
  OfferUnfinished();
  Wait(1);
  EXPECT_EQ(Take(), "question; ");
  OfferUnfinished();
  Question->BtnAction[0]();
  Wait(1);
  EXPECT_EQ(Take(), "");
}

// The question whether he connects again lies below his own ones.
TEST_F(UnlockTest, WhoHasNoLineIsAskedOnceItIsBack) {
  for (const bool hasLeft : {false, true}) {
    ScriptedConnection server;
    OfferUnfinished();
    Wait(1);
    EXPECT_EQ(Take(), "question; ");
    GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
    Question->BtnAction[1]();
    Wait(3);
    EXPECT_EQ(Take(), "");
    if (hasLeft) LogOut();
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
    ASSERT_NE(static_cast<bool>(server.Last<net::CSQueryUnFinishLevelReq>()), hasLeft);
    if (hasLeft) continue;
    auto answer = ProtoUtil::New<net::CSQueryUnFinishLevelRes>();
    answer->HaveUnFinishLevel = 1;
    server.Reply(answer);
    Wait(3);
    EXPECT_EQ(Take(), "question; ");
    Question->BtnAction[0]();
  }
}

TEST_F(UnlockTest, ALevelThatGoesOnButNeverBeginsHoldsNothingUp) {
  ScriptedConnection server;
  EarnLevelAfterAnUnfinishedOne();
  Question->BtnAction[1]();
  server.Reply(ProtoUtil::New<net::CSContinueChapterRes>());
  EXPECT_EQ(Take(), "question; ");
  GameEvent::Get<ICommUI>().MainUIShowed();  // the player is back: the battle's relay room couldn't be reached
  EXPECT_EQ(Take(), "level; ");
}

TEST_F(UnlockTest, NewChaptersShowTheirSkillsButNotAtTheLogin) {
  auto reach = [](int32_t chapter) {
    auto data = ProtoUtil::New<net::CSLevelData>();
    data->UnlockCount = 1;
    data->UnlockList[0]->ChapterType = 1;
    data->UnlockList[0]->ChapterID = chapter;
    CurPlayer()->UpdataLevelData(*data);
  };
  reach(1);
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "");
  reach(2);
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "UnlockChapterSkilltUI; ");
  GameEvent::Get<ILevelUI>().OnUnlockChapterResultUIClose();
  EXPECT_FALSE(Queue.IsInProgress);
}

TEST_F(UnlockTest, NewsWaitForTheEndOfAGuide) {
  static bool isGuided;
  isGuided = true;
  Features().IsGuided = [] { return isGuided; };
  Open(1);
  Wait(1);
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_EQ(Take(), "");
  isGuided = false;
  Wait(1);
  EXPECT_EQ(Take(), "function 1; ");
  Close();
}
}  // namespace
