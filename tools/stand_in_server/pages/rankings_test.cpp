#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, HisPlaceAmongTheChaptersIsByWhatIsPassed) {
  constexpr int32_t kChapters = 201;
  Say("chapter 10 2");
  const auto ranking = Rank(kChapters);
  EXPECT_EQ(ranking->SelfRankData->SpecParam[0], 10u);
  EXPECT_EQ(ranking->SelfRankData->SpecParam[1], 2u);
  for (int32_t i = 1; i < ranking->RankCnt; ++i) {
    const auto better = ranking->RankList[static_cast<size_t>(i - 1)],
               row = ranking->RankList[static_cast<size_t>(i)];
    EXPECT_GE(std::pair(better->SpecParam[0], better->SpecParam[1]),
              std::pair(row->SpecParam[0], row->SpecParam[1]));
  }
}
}  // namespace
}  // namespace stand_in
