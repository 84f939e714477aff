/*
 * Tests the map, its filter, and the choice of skills with its clock and its end. The fixture
 * builds small tables once, then gives each test a player with one mastered chapter and one free
 * attempt a day. Player, limits and stars live in shared managers, so SetUp sets them anew and
 * TearDown clears the stars. The tests read the nodes of the windows and let time pass with Run.
 */
#include <functional>

#include "battle/record/player_records.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/build.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/function.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "features/challenges/three_star/three_star_battle.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/IThreeStarUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "proto/chapter_run.h"
#include "proto/element_tower.h"
#include "proto/game_play.h"
#include "proto/level.h"
#include "ui/window/test_ui.h"

void InGame_three_star();

namespace {
struct ThreeStars : TestUI {
  static void SetUpTestSuite() {
    // Static, so that the rows outlive this function and are still there when the tests read them.
    static TestTables tables;
    std::string chapters =
        "ChapterID\tChapterType\tDifficult\tName\tUnlockChapterCondition\n1\t1\t1\tPath\t\n2\t1\t1\tPond\t\n";
    std::string stars = "ChapterID\tStarEntryList.0.Type\tStarEntryList.1.Type\tStarEntryList.2.Type\n";
    // Chapters 7001 to 7004 have the condition 0 and are open. For 7005 the condition is 2 + 5 = 7
    // and for 7006 it is 8, so both stay locked.
    for (int32_t i = 1; i <= 6; ++i) {
      chapters += Format("{0}\t7\t1\tStar{1}\t{2}\n", 7000 + i, i, i <= 4 ? 0 : 2 + i);
      stars += Format("{0}\t1\t3\t4\n", 7000 + i);
    }
    // These two are what 7005 and 7006 wait for; the player never passes them here.
    chapters += "7\t1\t1\tFar\t\n8\t1\t1\tFarther\t\n";
    tables.Add<ResDef::ChapterConfig>(chapters);
    tables.Add<ResDef::EliteChallengeConfig>(stars);
    // One locked chapter is shown ahead, two skills are to be chosen, and the clock gives three
    // seconds. The tests below count on these numbers.
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nThreeStarShowNextCnt\t1\nThreeStarMultipSelectCnt\t2\nThreeStarMultipSelectTime\t3\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/challenges/three_star");
    Layouts::AddFolder("features/battle/result");
    InGame_three_star();
    SetCurPlayer(MakeRef<PlayerData>());
    // Without limits for this mode the map's OnCreate returns before it fills anything.
    auto limits = MakeRef<net::CSNotifyGamePlayCfg>();
    limits->CfgCnt = 1;
    limits->CfgList[0]->SystemID = static_cast<int32_t>(ResDef::FuncType::FUNC_TYPE_THREE_STAR);
    limits->CfgList[0]->DailyFreeChallengeCnt = 1;
    ChallengeDataMgr::Instance().UpdateGamePlayCfg(limits);
    auto stars = MakeRef<net::CSNotifyEliteChallengeData>();
    stars->ChapterDataCount = 1;
    stars->ChapterDataList[0]->Chapter = 7002;
    // 7 is binary 111, all three stars, so the counter shows 3 and the filter hides this chapter.
    stars->ChapterDataList[0]->BattleStar = 7;
    EliteChallengeData().NotifyEliteChallengeData(stars);
  }
  void TearDown() override {
    EliteChallengeData().OnRoleLogout();
    TestUI::TearDown();
  }

  // The chapters on the map, row by row.
  static std::string Map(const ThreeStarChallengeUI& window) {
    // Writes each visible name with a space after it and ends each row with a bar. Rows and places
    // that are switched off are left out, as they may still hold old names.
    std::string seen;
    for (Node* row : window.m_tfChapters->Children()) {
      if (!row->ActiveSelf()) continue;
      for (const char* place : {"m_itemChapter", "m_itemChapter_1", "m_itemChapter_2"}) {
        const Node* item = row->Find(place);
        if (item->ActiveSelf()) seen += item->FindBelow("m_textChapter")->Get<::Text>()->GetText() + " ";
      }
      seen += "| ";
    }
    return seen;
  }
};

TEST_F(ThreeStars, TheMapShowsOpenChaptersAndSomeThatComeNext) {
  Handle<ThreeStarChallengeUI> window = Mgr().ShowWindow<ThreeStarChallengeUI>();
  Run(0.2f);
  // Four open chapters and one locked one; the sixth is beyond the count.
  EXPECT_EQ(Map(*window), "Star1 Star2 Star3 | Star4 Star5 | ");
  EXPECT_EQ(window->m_textStarNum->GetText(), "3");
  window->m_toggleFilterThreeStar->SetIsOn(true);
  Run(0.2f);
  // Star2 is gone and the others move up, so Star4 changes its row.
  EXPECT_EQ(Map(*window), "Star1 Star3 Star4 | Star5 | ");
  // The filter is a saved setting, so it is set back for whatever opens the map next.
  window->m_toggleFilterThreeStar->SetIsOn(false);
}

TEST_F(ThreeStars, TheClockTakesTheSkillsThatThePlayerDoesnt) {
  BattleCore::RandomBuildNormalData offer;
  offer.GID = 5;
  offer.BuildIDs = {31, 32, 33};
  Handle<ThreeStarSelectSkillUI> window = Mgr().ShowWindow<ThreeStarSelectSkillUI>();
  window->InitUI(offer);
  // One sign for each visible card in order: x for a chosen one, - for the others.
  const auto chosen = [&] {
    std::string seen;
    for (Node* card : window->m_tfSkillNode->Children())
      if (card->ActiveSelf()) seen += card->Find("m_goSelectRange")->ActiveSelf() ? "x" : "-";
    return seen;
  };
  const auto tap = [&](size_t card) { window->m_tfSkillNode->Children()[card]->Get<Button>()->OnClick(); };
  EXPECT_EQ(chosen(), "---");
  tap(window->m_tfSkillNode->Children().size() - 1);
  EXPECT_EQ(chosen(), "--x");
  // One of two skills is chosen, so the button must not be there yet.
  EXPECT_FALSE(window->m_btnSelect->GetNode()->ActiveSelf());
  // Another window covers the choice for five seconds, longer than the three that the clock gives.
  // Nothing may be chosen in that time.
  const Handle<ThreeStarChallengeUI> above = Mgr().ShowWindow<ThreeStarChallengeUI>();
  Run(5);
  EXPECT_EQ(chosen(), "--x") << "he doesn't see his time";
  above->Close();
  Run(3.2f);
  // One skill by hand and one by the clock. Only the number is checked, as it doesn't matter here
  // which card the clock took.
  EXPECT_EQ(std::ranges::count(chosen(), 'x'), 2);
  // The clock's choice stays in view for a moment before the window closes.
  Run(1.2f);
  EXPECT_FALSE(Mgr().GetWindowIsShow<ThreeStarSelectSkillUI>());
}

// The first offer of a stage that begins anew has the old number.
TEST_F(ThreeStars, TheChoiceOfSkillsEndsWithItsStage) {
  // The offer comes as an event here, so the controllers must be listening before it is sent.
  for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
  BattleCore::RandomBuildNormalData offer;
  offer.GID = 1;
  offer.SelectSkillType = 4;
  offer.BuildIDs = {31, 32, 33};
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"the stage begins anew", [] { GameEvent::Get<IBattleUI>().CloseAllBattleUI(false); }},
      {"the battle is over", [] { GameEvent::Get<IBattleLogicEvent>().OnBattleFinish(); }}};
  // Both rounds send the same offer with the same number. The second one appears only if the end
  // of the first has made the window ready to accept that number again.
  for (const auto& [what, end] : ends) {
    GameEvent::Get<IBattleUI>().ShowRandomSkillUI(&offer);
    Run(0.1f);
    EXPECT_TRUE(Mgr().GetWindowIsShow<ThreeStarSelectSkillUI>()) << what;
    end();
    Run(0.1f);
    EXPECT_FALSE(Mgr().GetWindowIsShow<ThreeStarSelectSkillUI>()) << what;
  }
}
}  // namespace
