#include "proto/chapter_result.h"
#include "proto/game_play.h"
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
}  // namespace
}  // namespace stand_in
