#include "proto/guide.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/core/test_garden.h"
#include "client/guide/force_guide_sys.h"
#include "config/tables/test_tables.h"
#include "engine/frame/clock.h"
#include "engine/ui/text.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "ui/window/test_ui.h"

namespace {
struct GuidedWindow : UIWindow {};
struct BattleMainUI : UIWindow {};
struct WholeScreen : UIWindow {
  bool IsFullScreen() override { return true; }
};

// The guides: 1 has two steps to read, 2 points at something, 3 has no step, 4 wants a tap, 5 lets the player
// place what waits, 6 points in a battle, 7 has two steps to read, 8 wants a decoration to be tapped.
struct Tutorial : TestUI {
  static void SetUpTestSuite() {
    BattleCore::LoadBuiltLut();
    ShownBattle().Config();  // from the real tables
    static TestTables tables;
    tables.Add<ResDef::ForceGuideConfig>("GroupID\tGuideID\n1\t1\n2\t2\n3\t3\n4\t4\n5\t5\n6\t6\n7\t7\n8\t8\n");
    tables.Add<ResDef::ForceGuideSequenceCfg>(
        "GuideID\tSeqID\tNextSeqID\tGuideType\tGuideParam.0\tGuideParam.1\tGuideParam.2\tMaskType\tTipText\n"
        "1\t1\t2\t1\t\t\t\t0\tWelcome\n1\t2\t0\t2\t101\t12\t1\t0\tPlant it\n"
        "2\t1\t0\t5\tForceGuideUI\tm_btnSkip\t\t0\tFaster\n"
        "4\t1\t0\t3\tGuidedWindow\tm_btnBuy\t\t2\tBuy\n"
        "5\t1\t2\t7\t3\t\t\t0\t\n5\t2\t0\t1\t\t\t\t0\tWait\n"
        "6\t1\t0\t5\tBattleMainUI\tm_btnSlot\t\t0\tWish\n"
        "7\t1\t2\t1\t\t\t\t0\tOne\n7\t2\t0\t1\t\t\t\t0\tTwo\n"
        "8\t1\t0\t6\t7\t\t\t4\tPretty\n");
    Layouts::AddText("guide_test.ui",
                     "window GuidedWindow\n  m_btnBuy  @c 0,0 100x100 +Image +UIButton\n"
                     "window BattleMainUI\n  m_btnSlot  @c 0,0 100x100 +Image +UIButton\nwindow WholeScreen\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/main/guide");
    SetCurPlayer(MakeRef<PlayerData>());
    ForceGuideSys::Instance().Init();
    auto none = MakeRef<net::CSForceGuideNotify>();
    Server.Receive(none);
  }
  void TearDown() override {
    Guides.OnRoleLogout();
    TestUI::TearDown();
  }
  static std::string Tip() {
    const Handle<ForceGuideUI> window = Mgr().GetWindow<ForceGuideUI>();
    return window ? window->m_textTips->GetText() : "";
  }
  ScriptedConnection Server;
  ForceGuideCtrl& Guides = ForceGuide();
};

TEST_F(Tutorial, AForcedGuideAllowsOnlyWhatItsStepAsksAndAWeakOneWaitsForItsEnd) {
  Guides.StartWeakGuide(2);
  EXPECT_EQ(Tip(), "") << "not before the first guide";
  Guides.StartForceGuide(1);
  EXPECT_EQ(Tip(), "Welcome");
  Guides.StartWeakGuide(2);
  EXPECT_EQ(Tip(), "Welcome");
  Run(0.2f);
  Pointer::Tap("ForceGuideUI/m_btnNextSeq");
  EXPECT_EQ(Tip(), "Plant it");
  EXPECT_TRUE(Guides.CheckMoveItemGridVaild(101, 12));
  EXPECT_FALSE(Guides.CheckMoveItemGridVaild(101, 13));
  EXPECT_FALSE(Guides.CheckMoveItemGridVaild(102, 12));
  Guides.DoNextSequence(-1);
  EXPECT_FALSE(Guides.IsInForceGuide());
  ASSERT_TRUE(Server.Last<net::CSForceGuideCompleteReq>());
  EXPECT_EQ(Server.Last<net::CSForceGuideCompleteReq>()->TypeID, 1u);
  EXPECT_EQ(Tip(), "Faster");
  Run(5.3f);
  EXPECT_EQ(Tip(), "") << "it only shows for a while";
}

TEST_F(Tutorial, ASecondQuickTapSkipsNoMessage) {
  Guides.StartForceGuide(7);
  for (const char* read : {"One", "Two"}) {
    Run(0.5f);
    EXPECT_EQ(Tip(), read);
    const Vec2 next = MiddleOnScreen(Pointer::Find("ForceGuideUI/m_btnNextSeq"));
    for (int32_t i = 0; i < 2; ++i) {
      InputState tap;
      tap.Touches = {{1, Touch::Phase::Began, next}, {1, Touch::Phase::Ended, next}};
      Pointer::Read(tap);
      Run(0.2f);
    }
  }
  EXPECT_FALSE(Guides.IsInForceGuide());
}

// Skills that are offered meanwhile lie below the guide, and stop the battle.
TEST_F(Tutorial, ThePlayerReadsOnWhileTheBattleStandsStill) {
  Clock::SetScale(0);
  Guides.StartForceGuide(7);
  for (const char* read : {"One", "Two"}) {
    EXPECT_EQ(Tip(), read);
    Run(0.2f);
    Pointer::Tap("ForceGuideUI/m_btnNextSeq");
  }
  Clock::SetScale(1);
  EXPECT_FALSE(Guides.IsInForceGuide());
}

TEST_F(Tutorial, AGuideWithoutStepsHoldsNothingBack) {
  Guides.StartForceGuide(3);
  EXPECT_FALSE(Guides.IsInForceGuide());
  Guides.StartForceGuide(1);
  EXPECT_EQ(Tip(), "Welcome");
  Guides.OnRoleLogout();
  EXPECT_FALSE(Guides.IsInForceGuide() || Mgr().GetWindow<ForceGuideUI>());
}

TEST_F(Tutorial, AStepWaitsForItsButtonAlsoWhenTheWindowComesAgain) {
  Guides.StartForceGuide(4);
  Run(0.3f);
  for (int32_t time = 0; time < 2; ++time) {
    Mgr().CloseWindow<GuidedWindow>();
    Mgr().ShowWindow<GuidedWindow>();
    Run(0.6f);
  }
  EXPECT_TRUE(Guides.IsInForceGuide());
  Pointer::Tap("GuidedWindow/m_btnBuy");
  EXPECT_FALSE(Guides.IsInForceGuide());
}

// Such as news of a plant, which open below the guide.
TEST_F(Tutorial, AGuideMakesRoomForAWindowOverItsButton) {
  Mgr().ShowWindow<GuidedWindow>();
  Guides.StartForceGuide(4);
  Run(0.6f);
  const auto news = Mgr().ShowWindow<BattleMainUI>();
  Run(0.1f);
  Pointer::Tap("BattleMainUI/m_btnSlot");
  EXPECT_EQ(Mgr().GetWindow<ForceGuideUI>()->GetModalType(), ModalType::NoneType)
      << "the back key closes the news";
  news->Close();
  Run(0.1f);
  EXPECT_TRUE(Guides.IsInForceGuide());
  Pointer::Tap("GuidedWindow/m_btnBuy");
  EXPECT_FALSE(Guides.IsInForceGuide());
}

// A card may show the way to the shop, or news that lie above it: there the guide would refuse every tap.
TEST_F(Tutorial, AGuideIsPutOffWhenThePlayerLeavesWhatItPointsAt) {
  AddGuideTarget(ForceGuideTriggerType::SELECT_HOMEDECORATION_ITEM,
                 FindGuideTarget::Fn(&Guides, [](const std::string&) -> Handle<Node> {
                   const auto window = Mgr().GetWindow<GuidedWindow>();
                   return window ? window->m_go->FindBelow("m_btnBuy") : nullptr;
                 }));
  const auto close = [] { Mgr().CloseWindow<GuidedWindow>(); };
  const std::function<void()> ways[] = {
      close,
      [] { Mgr().GetWindow<GuidedWindow>()->m_go->FindBelow("m_btnBuy")->SetActive(false); },  // with its page
      [&] {
        const auto news = Mgr().ShowWindow<BattleMainUI>();
        Run(0.2f);
        close();
        news->Close();
      }};
  for (int32_t guide : {4, 8}) {
    for (const auto& leave : ways) {
      Guides.StartForceGuide(guide);
      Run(0.3f);
      EXPECT_TRUE(Guides.IsInForceGuide()) << "it is still to come";
      Mgr().ShowWindow<GuidedWindow>();
      Run(0.3f);
      leave();
      Run(0.3f);
      EXPECT_FALSE(Guides.IsInForceGuide() || ForceGuideSys::Instance().HavePassGuide(guide)) << guide;
      close();
    }
  }
}

// The circle has to go with the tap, as it would lie above whatever the button opens.
TEST_F(Tutorial, WhatOnlyPointsEndsWithTheTap) {
  Guides.StartForceGuide(3);
  Mgr().ShowWindow<BattleMainUI>();
  Guides.StartWeakGuide(6);
  Run(0.6f);
  EXPECT_EQ(Tip(), "Wish");
  Pointer::Tap("BattleMainUI/m_btnSlot");
  EXPECT_EQ(Tip(), "");
  EXPECT_TRUE(ForceGuideSys::Instance().HavePassGuide(6));
}

TEST_F(Tutorial, WhatOnlyPointsIsPutOffWhenItsButtonGoes) {
  Guides.StartForceGuide(3);
  const Handle<BattleMainUI> battle = Mgr().ShowWindow<BattleMainUI>();
  Guides.StartWeakGuide(6);
  Run(0.6f);
  const auto above = Mgr().ShowWindow<WholeScreen>();
  Run(0.3f);
  ASSERT_FALSE(battle->m_go->Active());
  above->Close();
  Run(0.3f);
  EXPECT_EQ(Tip(), "Wish") << "a window above has only covered it";
  battle->m_go->FindBelow("m_btnSlot")->SetActive(false);
  Run(0.2f);
  EXPECT_EQ(Tip(), "");
  EXPECT_FALSE(ForceGuideSys::Instance().HavePassGuide(6));
}

// The help stops the battle, and with it what moves the hand.
TEST_F(Tutorial, TheHandOverTheBoardHidesWhileTheBattleIsCovered) {
  Mgr().ShowWindow<BattleMainUI>();
  const auto isSeen = [] {
    Run(0.05f);
    return Mgr().GetWindow<ForceGuideUI>()->m_go->Get<CanvasGroup>()->Alpha > 0;
  };
  Guides.StartForceGuide(5);
  EXPECT_TRUE(isSeen());
  const auto help = Mgr().ShowWindow<GuidedWindow>();
  const auto second = Mgr().ShowWindow<WholeScreen>();
  EXPECT_FALSE(isSeen());
  second->Close();
  EXPECT_FALSE(isSeen());
  help->Close();
  EXPECT_TRUE(isSeen());
  Mgr().ShowWindow<GuidedWindow>();
  EXPECT_FALSE(isSeen());
  Guides.DoNextSequence(-1);
  EXPECT_TRUE(isSeen()) << "the next step doesn't only point";
}

TEST_F(Tutorial, TheHandOfTheMainScreenMakesRoomForAGuide) {
  constexpr auto kHand = SpecGuideID::LvUpPlant;
  ASSERT_TRUE(Guides.TryGetUICtrl(kHand));
  Mgr().ShowWindow<ForceGuideUI>()->m_go->SetActive(false);  // as below another window
  Guides.StartForceGuide(1);
  EXPECT_FALSE(Guides.HasUICtrl(kHand) || Guides.TryGetUICtrl(kHand));
  EXPECT_TRUE(Mgr().GetWindow<ForceGuideUI>()->m_go->Active());
  Guides.FreeUICtrl(kHand);
  EXPECT_EQ(Tip(), "Welcome") << "it is no longer the hand's";
  Guides.SkipGuide(1);
  EXPECT_TRUE(Guides.TryGetUICtrl(kHand));
  Guides.FreeUICtrl(kHand);
}

TEST_F(Tutorial, TheHandStaysAtItsButton) {
  Node& button = *Mgr().ShowWindow<GuidedWindow>()->m_go->FindBelow("m_btnBuy");
  const Handle<ForceGuideUI> window = Mgr().ShowWindow<ForceGuideUI>();
  window->InitCtrlByOther();
  window->JustGuideClick(button);
  Run(0.1f);
  button.GetRect()->Anchored = {200, -300};  // as when the window changes its size
  Run(0.1f);
  const Vec3 way = MiddleOf(button) - window->m_tfArrow->WorldPosition();
  EXPECT_NEAR(Dot(way, way), 0, 1e-6f);
}

// The waves come while the player is still being asked whether he skips the guide.
TEST_F(Tutorial, OnlyTheGuideThatWasAskedAboutIsSkipped) {
  struct Asks {
    void Hear(Ref<CommonButtonTipUIParam> question) { Skip = question->BtnAction[1]; }
    Delegate<void()> Skip;
  } asked;
  GameEvent::AddListener<&Asks::Hear>(ICommUI_Event::ShowCommonButtonTipUI, &asked);
  Guides.StartForceGuide(3);
  Mgr().ShowWindow<BattleMainUI>();
  Guides.StartWeakGuide(6);
  Run(0.6f);
  Pointer::Tap("ForceGuideUI/m_rectCtrl/m_btnSkip");
  Guides.StartWeakGuide(2);
  asked.Skip();
  EXPECT_EQ(Tip(), "Faster");
  EXPECT_TRUE(ForceGuideSys::Instance().HavePassGuide(6));
  EXPECT_FALSE(ForceGuideSys::Instance().HavePassGuide(2));
  GameEvent::RemoveListener<&Asks::Hear>(ICommUI_Event::ShowCommonButtonTipUI, &asked);
}

// Two plants could change places for ever: the guide must end on a full field.
TEST_F(Tutorial, WhatFindsNoPlaceOnAFullFieldIsNotWaitedFor) {
  LogInRole();
  ASSERT_TRUE(ShownBattle().InitBattle(GardenLevel({1}), 7));
  BattleCore::BattlePlayer& player = *ShownBattle().GetCurBattlePlayer();
  BattleCore::BattleMergeMgr& board = *player.m_mergeMgr;
  board.DelectAllAwaitingItem();
  const auto wait = [&](int32_t mergeLv) { return board.CreateItemToAwating(1, mergeLv, 0).Uid; };
  for (const auto& cell : player.m_mapGridMgr->GetMapGridDatas()) {
    if (cell.IsUnlock) board.MoveItemPlant(wait(1), 0, cell.GridIdx);
  }
  const uint32_t equal = wait(1);
  wait(2);
  const auto look = [&] {
    Run(0.6f);
    Guides.OnFixedUpdate();
  };
  Guides.StartForceGuide(5);
  look();
  EXPECT_EQ(Tip(), "") << "one of them merges";
  board.DeleteItem(equal);
  look();
  EXPECT_EQ(Tip(), "Wait");
  ShownBattle().DestroyBattle();
}

TEST_F(Tutorial, AGuideEndsWithWhatItIsAbout) {
  Guides.OnInit();
  Guides.StartForceGuide(1);
  ForceGuideSys::OnGuideIsOver(2);
  EXPECT_TRUE(Guides.IsInForceGuide());
  ForceGuideSys::OnGuideIsOver(1);
  EXPECT_FALSE(Guides.IsInForceGuide());
  Guides.StartForceGuide(4);
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(false);
  EXPECT_FALSE(Guides.IsInForceGuide()) << "a team's battle begins";
  EXPECT_FALSE(ForceGuideSys::Instance().HavePassGuide(4));
}
}  // namespace
