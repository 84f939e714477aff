#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_start.h"
#include "proto/chapter_result.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/mail.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ASweepOfAllLevelsListsEachRewardOnce) {
  constexpr int32_t kResourceLevels = 3;
  for (const char* level : {"won 3001", "won 3101", "won 3201"}) Say(level);
  const auto sweep = MakeRef<net::CSGamePlayOneKeySaoDangReq>();
  sweep->ChapterType = kResourceLevels;
  ASSERT_EQ(Ask<net::CSGamePlayOneKeySaoDangRes>(sweep), 0);
  const auto rewards = Last<net::CSGamePlayOneKeySaoDangRes>()->BootyList;
  EXPECT_EQ(static_cast<size_t>(rewards->AwardItemCnt), Held(*rewards).size());
}

// The result of a chapter with stars tells only of the first victory's rewards.
TEST_F(PagesTest, AChapterWithStarsGivesWhatItsResultShows) {
  constexpr int32_t kChapter = 7001;
  Say("chapter 3");
  for (const bool isWin : {true, true, false}) {
    const auto money = Player().Money;
    const uint32_t fertiliser = Owned(3001);
    ASSERT_EQ(Start(kChapter), 0);
    ASSERT_EQ(End(isWin), 0);
    if (Last<net::CSNotifyFinChapter>()->FirstBootyAwardList->AwardItemCnt > 0) continue;
    EXPECT_EQ(Player().Money, money);
    EXPECT_EQ(Owned(3001), fertiliser);
  }
}

// Its result shows no rewards.
TEST_F(PagesTest, ADriftIsRewardedByMail) {
  constexpr int32_t kDrift = 3004;
  constexpr uint32_t kGold = 2;
  EXPECT_NE(Start(kDrift), 0);
  Say("won 3003");
  const uint32_t gold = Player().Money.at(kGold);
  const auto letters = Count<net::CSMailQueryNewNumRes>();
  ASSERT_EQ(Start(kDrift), 0);
  ASSERT_EQ(End(true), 0);
  EXPECT_EQ(Player().Money.at(kGold), gold);
  EXPECT_EQ(Count<net::CSMailQueryNewNumRes>(), letters + 1);
  ASSERT_EQ(Start(kDrift), 0);
  Seconds = 2;
  Strikers = 0;
  ASSERT_EQ(End(false, false), 0);
  EXPECT_EQ(Count<net::CSMailQueryNewNumRes>(), letters + 1) << "he hasn't fought";
  Seconds = 60;
  const auto hero = MakeRef<net::CSBattlePlayerRunData>();
  hero->PlayerEntityRunData->DamageCnt = 1;
  ASSERT_EQ(Start(kDrift), 0);
  ASSERT_EQ(End(false, true, 0, hero), 0);
  EXPECT_EQ(Count<net::CSMailQueryNewNumRes>(), letters + 2) << "only the hero fights there";
  EXPECT_NE(Start(kDrift), 0) << "both attempts are used up";
}

// They stand still, and would be left behind.
TEST_F(PagesTest, PetsDontDrift) {
  const auto pets = [this] {
    return Last<net::CSLevelNotifyEnterStage>()
        ->PlayerData[0]
        ->PlayerBattleData->PlayerBaseData->BattlePetData->PetCnt;
  };
  ASSERT_EQ(Start(3001), 0);
  EXPECT_GT(pets(), 0);
  ASSERT_EQ(End(true), 0);
  Say("won 3003");
  ASSERT_EQ(Start(3004), 0);
  EXPECT_EQ(pets(), 0);
}

// He may look as often as he likes, but finds the same skills each time: others would cost something.
TEST_F(PagesTest, OnlyABattleThatSomebodyFoughtTakesAnAttempt) {
  Say("chapter 3");
  Say("addmoney 1 100");
  struct Mode {
    int32_t chapter, attempts;
  };
  for (const Mode& mode : {Mode{5001, 2}, Mode{Last<net::CSNotifyCrossWorldBossData>()->ChapterID, 2},
                           Mode{3001, 2}, Mode{7001, 3}}) {
    SCOPED_TRACE(mode.chapter);
    const auto seed = [this] { return Last<net::CSLevelNotifyEnterStage>()->RandSeed; };
    const auto leave = [&](uint32_t seconds, int32_t strikers) {
      ASSERT_EQ(Start(mode.chapter), 0);
      Seconds = seconds;
      Strikers = strikers;
      ASSERT_EQ(End(false, false), 0);
    };
    leave(2, 0);
    const int32_t first = seed();
    for (int32_t times = 0; times < 4; ++times) leave(70, 0);
    ASSERT_EQ(Start(mode.chapter), 0);
    Enter();  // the line broke before he saw it, and he doesn't want it any more
    Send(MakeRef<net::CSRefuseContinueChapterReq>());
    EXPECT_EQ(seed(), first);

    leave(5, 1);
    ASSERT_EQ(Start(mode.chapter), 0);
    EXPECT_NE(seed(), first);
    Send(MakeRef<net::CSHeatBeatReq>());
    Enter();  // he has closed the game in the middle
    Send(MakeRef<net::CSRefuseContinueChapterReq>());
    for (int32_t left = mode.attempts - 2; left > 0; --left) leave(90, 1);
    EXPECT_NE(Start(mode.chapter), 0);
  }
}
}  // namespace
}  // namespace stand_in
