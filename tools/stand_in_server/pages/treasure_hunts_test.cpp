#include "proto/grotto.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// The page of odds adds up those of each item, and names one number of it.
TEST_F(PagesTest, BricksHideAsManyOfAnItemAsTheOddsSay) {
  Say("turn 5");
  const auto told = Last<net::CSNotifyGrottoActConfig>();
  std::map<int32_t, std::set<int32_t>> counts;
  const auto add = [&](const net::CSBootyAwardList& prizes) {
    for (const auto& [item, count] : Held(prizes)) counts[item.second].insert(count);
  };
  for (uint32_t i = 0; i < told->BaseCfgCnt; ++i) add(*told->BaseCfgList[i]->BootyAwardList);
  for (uint32_t i = 0; i < told->PoolCfgCnt; ++i) add(*told->PoolCfgList[i]->BootyAwardList);
  EXPECT_FALSE(counts.empty());
  for (const auto& [item, each] : counts) EXPECT_EQ(each.size(), 1u) << item;
}

TEST_F(PagesTest, WhoOpensAllBricksIsTheFirstHunter) {
  constexpr int32_t kHunters = 503;
  constexpr uint32_t kBricks[] = {16, 25, 36};
  Say("turn 5");
  Say("additem 3822 99");
  for (uint32_t floor = 1; floor <= std::size(kBricks); ++floor) {
    const auto choice = MakeRef<net::CSGrottoActSelectPoolReq>();
    choice->SortID = floor;
    for (uint8_t isFinal : {0, 1}) {
      choice->IsFinal = isFinal;
      Send(choice);
    }
    Say("brick 1");
    const auto dig = MakeRef<net::CSGrottoActLotteryReq>();
    for (dig->GridID = 1; dig->GridID <= (floor < std::size(kBricks) ? 1 : kBricks[floor - 1]); ++dig->GridID)
      ASSERT_EQ(Ask<net::CSGrottoActLotteryRes>(dig), 0);
    Send(MakeRef<net::CSGrottoActNextReq>());
  }
  EXPECT_EQ(Rank(kHunters)->SelfRanking, 1);
}
}  // namespace
}  // namespace stand_in
