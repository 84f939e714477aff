/*
 * Drives the chapter card and the start window by clicks, with small made-up tables and a scripted
 * connection in place of a server. SetUp gives each test a new player, Passed feeds him progress
 * in the form of server messages, and Begin opens the start window and presses its battle button.
 * Results are read from Asked, which empties the sent requests, and from Take, which empties the
 * collected tips and questions, so an expectation covers just what has happened since the previous
 * one.
 */
#include "client/battle/control/battle_net_mgr.h"
#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/param.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "engine/ui/pointer.h"
#include "engine/ui/slider.h"
#include "features/main/chapter/chapter_card.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/chapter_run.h"
#include "proto/level.h"
#include "proto/plant.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_chapter();

namespace {
constexpr int32_t kNormal = 1;
constexpr const char* kBattle = "ChapterStartUI/m_rectContainer/Buttons/m_btnBattle";

// An empty host for the card; its layout is the text added at the end of SetUpTestSuite.
struct CardWindow : UIWindow {};

struct ChapterWindows : TestUI {
  static void SetUpTestSuite() {
    // Static, so the tables outlive this function and serve all tests of the suite.
    static TestTables tables;
    // Chapters 1 and 2 form group 1, chapter 3 is group 2 and chapter 4 is group 3. Chapter 50 is
    // the one row of another type. Each has three stages and costs 5 stamina.
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tChapterGroupID\tChapterNum\tChapterType\tDifficult\tStageCount\tStartCostStma\tName\n"
        "1\t1\t1\t1\t1\t3\t5\tPath\n2\t1\t2\t1\t1\t3\t5\tBeds\n3\t2\t1\t1\t1\t3\t5\tPond\n4\t3\t1\t1\t1\t3\t5\tMil"
        "l\n"
        "50\t1\t1\t2\t1\t3\t5\tTeam\n");
    // Chapter 1 has three milestones, at 1, 3 and 5, which the test of the progress bar counts on.
    tables.Add<ResDef::ChapterBoxConfig>(
        "ChapterID\tChapterType\tChapterPro\n1\t1\t1\n1\t1\t3\n1\t1\t5\n4\t1\t3\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nShowLockChapterCnt\t2\nDailyBuyStmaNum\t1\n");
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tQuality\n101\t1\t3\n102\t1\t3\n");
    Layouts::AddText("chapter_windows_test.ui", "window CardWindow\n  m_itemCard = ChapterSelectWidget\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/main/chapter");
    InGame_chapter();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->Stma = 60;
    Choice.Init();
    // Tips, questions and the call for the stamina shop all end up in Seen, in the order in which
    // they come.
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    GameEvent::AddListener<&ChapterWindows::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    GameEvent::AddListener<&ChapterWindows::OnBuyPower>(IShopUI_Event::ShowBuyPowerUI, this);
  }
  void TearDown() override {
    // The choice lives in a singleton that outlasts the test, so it is reset here, or the next
    // test would begin with this one's chapter.
    Choice.OnRoleLogout();
    TestUI::TearDown();
  }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) { Seen += question->m_content + "?; "; }
  void OnBuyPower() { Seen += "buy stamina; "; }
  // A tip reads like "id:21001080; ", and a question has a question mark before the semicolon.
  std::string Take() { return std::exchange(Seen, ""); }

  // Chapters up to this one are passed, the next one is open.
  void Passed(int32_t chapter) {
    auto best = ProtoUtil::New<net::CSBattleSimpleRecordData>();
    best->SimpleChapterDataCount = 1;
    best->SimpleChapterDataList[0]->ChapterType = best->SimpleChapterDataList[0]->Difficult = kNormal;
    best->SimpleChapterDataList[0]->ChapterID = chapter;
    // Equal to StageCount in the table, so the chapter counts as passed to its end.
    best->SimpleChapterDataList[0]->MaxStage = 3;
    CurPlayer()->UpdateSimpleBattleRecord(*best);
    auto open = ProtoUtil::New<net::CSLevelData>();
    open->UnlockCount = 1;
    open->UnlockList[0]->ChapterType = open->UnlockList[0]->Difficult = kNormal;
    // After Passed(4) this names chapter 5, which the tables don't have; that is how a test gets
    // behind the last chapter.
    open->UnlockList[0]->ChapterID = chapter + 1;
    CurPlayer()->UpdataLevelData(*open);
  }
  void Begin(int32_t chapter) {
    OpenWindow("ChapterStartUI", {chapter, kNormal});
    Pointer::Tap(kBattle);
  }
  // The chapter that the server was asked to begin since the last question. The player's team hears of it, too.
  int32_t Asked() {
    int32_t chapter = 0;
    // Goes from the newest request back to the oldest and skips other kinds, such as the message
    // to the team that follows a start. If there were several starts, the oldest would be
    // returned; 0 means none.
    for (; !Server.Sent.empty(); Server.Sent.pop_back()) {
      if (auto request = Server.Last<net::CSStartChapterReq>()) chapter = request->Chapter->ChapterID;
    }
    return chapter;
  }

  ScriptedConnection Server;
  SelectChapterDataMgr& Choice = SelectChapterDataMgr::Instance();
  std::string Seen;
};

TEST_F(ChapterWindows, TheCardStepsFromGroupToGroup) {
  Passed(1);
  Handle<CardWindow> window = Mgr().ShowWindow<CardWindow>();
  Handle<ChapterSelectWidget> card = window->CreateWidget<ChapterSelectWidget>("m_itemCard");
  card->Init(false);
  auto title = [&] { return card->m_textTitleNum->GetText(); };
  // Chapter 1 is passed, so chapter 2 is open, the second of group 1.
  EXPECT_EQ(title(), "1-2");
  EXPECT_FALSE(card->m_btnLeftselect->GetNode()->Active());

  // The first chapter of a locked group is shown. Two groups ahead nothing more is seen.
  card->OnClickRightselectBtn();
  EXPECT_EQ(title(), "2-1");
  EXPECT_TRUE(card->m_goLockState->Active());
  card->OnClickSelectChapterBtn();
  EXPECT_EQ(Take(), "id:20230012; ");
  card->OnClickRightselectBtn();
  EXPECT_EQ(title(), "3-1");
  EXPECT_FALSE(card->m_btnRightselect->GetNode()->Active());

  // A new chapter is shown by itself. Behind the last one there is a page that tells of more to come.
  Passed(3);
  // Chapter 4 is now the open one, the first of group 3, so the title is the same as before
  // although the chapter is no longer locked.
  EXPECT_EQ(title(), "3-1");
  card->OnClickRightselectBtn();
  EXPECT_TRUE(card->m_goEmptyTip->Active());
  EXPECT_FALSE(card->m_btnRightselect->GetNode()->Active());
  card->OnClickLeftselectBtn();
  EXPECT_FALSE(card->m_goEmptyTip->Active());
  EXPECT_EQ(title(), "3-1");

  // A box of the last chapter is seen from there, too.
  Passed(4);
  card->OnClickRightselectBtn();
  EXPECT_TRUE(card->m_goEmptyTip->Active());
  card->OnClickBoxTipBtn();
  EXPECT_FALSE(card->m_goEmptyTip->Active());
}

TEST_F(ChapterWindows, ABattleNeedsStamina) {
  Passed(1);
  Begin(2);
  EXPECT_EQ(Asked(), 2);
  // One less than the 5 that the chapter costs. No purchase has been made today, so the shop is
  // offered. The window from Begin is still open for the next press.
  CurPlayer()->Stma = 4;
  Pointer::Tap(kBattle);
  EXPECT_EQ(Take(), "buy stamina; ");
  // Reaches the daily limit of 1 from the tables, so only the tip is left.
  CurPlayer()->DailyBuyStmaCount = 1;
  Pointer::Tap(kBattle);
  EXPECT_EQ(Take(), "id:21001080; ");
}

TEST_F(ChapterWindows, TheBarReachesTheLastMilestoneThatIsPassed) {
  Passed(1);
  OpenWindow("ChapterStartUI", {1, kNormal});
  Handle<Slider> bar = Scene::Find("UIRoot")->FindBelow("m_sliderLevelProgress")->Get<Slider>();
  // Passed records stage 3, the second of the milestones 1, 3 and 5, and so the middle of the bar.
  EXPECT_FLOAT_EQ(bar->Value(), 0.5f);
}

// Two plants for one free place.
TEST_F(ChapterWindows, WhoLeavesPlantsAtHomeIsAsked) {
  auto owned = MakeRef<net::CSNotifyPlayerPlantData>();
  for (int32_t plant : {101, 102}) {
    net::CSPlantEntry& entry = *owned->PlantList[owned->PlantCnt++];
    entry.PlantID = plant;
    entry.PlantType = 1;
    entry.Detail->NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
    entry.Detail->NormalPlantDetail->Level = 1;
  }
  CurPlayer()->PlantDataMgr->UpdatePlantData(owned);
  // One place, no line-up yet and two plants: no fighter fills the place, and two is more than
  // one, so CanFillPlan says yes.
  CurPlayer()->PlantDataMgr->UnlockSlotCnt = 1;
  Passed(1);
  Begin(2);
  EXPECT_EQ(Take(), "id:21001078?; ");
  // The question alone must not send anything to the server.
  EXPECT_EQ(Asked(), 0);

  auto plans = MakeRef<net::CSNotifyFightPlanData>();
  plans->UnlockSlotCnt = 1;
  net::CSFightPlanEntry& plan = *plans->FightPlanList[plans->FightPlanNum++];
  plan.Plan = 1;
  // Plant 101 takes the only place, so the question has to stay away from now on.
  plan.PlantList[plan.PlantCnt++]->PlantID = 101;
  CurPlayer()->PlantDataMgr->UpdateFightPlanData(plans);
  // CanFillPlan asks for its plan by number, so a different current line-up must not bring the
  // question back.
  CurPlayer()->PlantDataMgr->ChangeFightPlan(4);  // another window has shown its own line-up
  Run(0.5f);
  Pointer::Tap(kBattle);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(Asked(), 2);
}

TEST_F(ChapterWindows, TeamsDontStartFromHere) {
  Passed(1);
  // The press ends in OnClickBattleBtn because of the chapter's type: no request, no question and
  // no tip.
  Begin(50);
  EXPECT_EQ(Asked(), 0);
  EXPECT_EQ(Take(), "");
}
}  // namespace
