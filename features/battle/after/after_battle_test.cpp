/*
 * Opens the windows that follow a battle on a test UI, and lets time pass in small steps to check
 * what is shown when. Tables and registrations are made once for the suite, while the player and
 * the counter are new for each test. Closed counts the closing events of both the level and the
 * chapter window, which tell whoever waits that he can go on.
 */
#include "features/battle/after/after_battle.h"
#include "config/rows/build.h"
#include "config/tables/test_tables.h"
#include "engine/frame/clock.h"
#include "engine/ui/text.h"
#include "features/battle/after/scenario_dialogue_sys.h"
#include "game/data/box_net_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILevelUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

namespace {
struct AfterBattle : TestUI {
  static void SetUpTestSuite() {
    // Static, because the tests still need the tables when this function has returned.
    static TestTables tables;
    tables.Add<ResDef::BuildConfig>("BuildID\tName\n11\tA\n12\tB\n13\tC\n");
    InGame_after_battle();
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/battle/after", "features/battle/merge_board"}) Layouts::AddFolder(folder);
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&AfterBattle::Count>(ICommUI_Event::OnLevelUpUIClose, this);
    GameEvent::AddListener<&AfterBattle::Count>(ILevelUI_Event::OnUnlockChapterResultUIClose, this);
  }
  void TearDown() override {
    TestUI::TearDown();
    SetCurPlayer(nullptr);
  }
  void Count() { ++Closed; }
  static bool Show(std::string_view window, const std::vector<int32_t>& numbers = {}) {
    return static_cast<bool>(OpenWindow(window, numbers));
  }
  static int32_t ShownIn(std::string_view list) {
    int32_t shown = 0;
    // Active adds 0 or 1, so rows that exist but are hidden don't count.
    for (Node* row : Scene::Find("UIRoot")->FindBelow(list)->Children()) shown += row->Active();
    return shown;
  }
  int32_t Closed = 0;
};

TEST_F(AfterBattle, ANewLevelShowsItsRewardsOneByOne) {
  CurPlayer()->OldLevel = 12;
  CurPlayer()->SetLevel(15);
  // Set once more, so that the window starts from 12 whatever SetLevel does to the old level.
  CurPlayer()->OldLevel = 12;
  auto rewards = MakeRef<net::CSBootyAwardList>();
  rewards->AwardItemCnt = 3;
  BoxNetMgr::Instance().m_lvUpBootyList = rewards;
  ASSERT_TRUE(Show("LevelUpUI"));
  EXPECT_EQ(Read("m_textLastLv"), "12");
  EXPECT_EQ(Read("m_textCurrLv"), "15");
  // The steps add up to 0.9, 1.1 and 1.6 seconds after opening: the first reward comes between the
  // first two, the others before the third.
  Run(0.9f);
  EXPECT_EQ(ShownIn("m_tfRewardRoot"), 0);
  Run(0.2f);
  EXPECT_EQ(ShownIn("m_tfRewardRoot"), 1);
  Run(0.5f);
  EXPECT_EQ(ShownIn("m_tfRewardRoot"), 3);
  Pointer::Tap(Vec2{375, 420});  // on the list, below the rewards
  EXPECT_EQ(Closed, 1);
}

TEST_F(AfterBattle, AHastyTapShowsAllRewardsOfANewLevel) {
  auto rewards = MakeRef<net::CSBootyAwardList>();
  rewards->AwardItemCnt = 3;
  BoxNetMgr::Instance().m_lvUpBootyList = rewards;
  ASSERT_TRUE(Show("LevelUpUI"));
  const auto tapAfter = [](float seconds) {
    Run(seconds);
    InputState tap;
    // Begins and ends within one frame, as a quick tap does.
    tap.Touches = {{1, Touch::Phase::Began, {20, 20}}, {1, Touch::Phase::Ended, {20, 20}}};
    Pointer::Read(tap);
  };
  // Half a second is too early for any reward to come by itself, as the test above shows, so all
  // three are due to the tap.
  tapAfter(0.5f);
  EXPECT_EQ(ShownIn("m_tfRewardRoot"), 3);
  tapAfter(0.2f);
  EXPECT_EQ(Closed, 0) << "the second of two quick taps";
  // Half a second after the tap that showed the rewards, a tap closes the window; after 0.2
  // seconds it didn't.
  tapAfter(0.3f);
  EXPECT_EQ(Closed, 1);
}

TEST_F(AfterBattle, WithoutAPlayerTheLevelGoesAtOnceAndWhoeverWaitsGoesOn) {
  SetCurPlayer(nullptr);
  // The result isn't checked, since this window is expected to vanish by itself.
  Show("LevelUpUI");
  Run(0.1f);
  EXPECT_FALSE(Mgr().GetUIWindowByType("LevelUpUI"));
  EXPECT_EQ(Closed, 1);
}

TEST_F(AfterBattle, SkillsOfAChapterComeOneAfterAnotherAlsoWhileTheGameStandsStill) {
  // With game time stopped, the skills can only appear if the window counts real time.
  Clock::SetScale(0);
  // 99 isn't in the table of the suite, so three of these four can be shown.
  ASSERT_TRUE(Show("UnlockChapterSkilltUI", {11, 99, 12, 13}));
  Run(0.2f);
  EXPECT_EQ(ShownIn("m_tfContent"), 0);
  Run(0.15f);
  EXPECT_EQ(ShownIn("m_tfContent"), 1);
  // At 0.65 seconds the turn of 99 has come and shows nothing; 12 and 13 follow later.
  Run(0.3f);
  EXPECT_EQ(ShownIn("m_tfContent"), 1) << "there is no such skill";
  Run(3);
  EXPECT_EQ(ShownIn("m_tfContent"), 3);
  // The scale belongs to the clock, not to this test, so it is put back for the tests that follow.
  Clock::SetScale(1);
  Mgr().CloseWindow("UnlockChapterSkilltUI");
  EXPECT_EQ(Closed, 1);
}

TEST_F(AfterBattle, TheEndOfADialogueIsToldOnce) {
  int32_t ends = 0;
  auto count = Delegate<void()>::Fn(this, [&] { ++ends; });
  ScenarioDialogueSys::Instance().StartDialogue(5, count);
  EXPECT_EQ(ends, 0);
  ScenarioDialogueSys::Instance().StopDialogue();
  // Nothing is left to end here, so the callback must not run a second time.
  ScenarioDialogueSys::Instance().StopDialogue();
  EXPECT_EQ(ends, 1);
}
}  // namespace
