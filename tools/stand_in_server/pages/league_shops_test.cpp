#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/league.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "proto/plant.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, AYoungLeagueHasEnoughTasksForAllBoxes) {
  constexpr int32_t kFirstLevel = 1;
  int32_t most = 0;
  for (const auto& task : LeagueTables().GetLeagueTaskConfigs()) {
    const auto way = ItemTables().GetGetGoodsWayConfig(task->JumpID);
    const auto system = LeagueTables().GetLeagueSystemConfig(way ? static_cast<int32_t>(way->FuncID) : 0);
    if (!system || system->OpenLevel <= kFirstLevel) most += static_cast<int32_t>(task->Liveness);
  }
  for (const auto& box : LeagueTables().GetLeagueTaskRewardConfigs()) EXPECT_LE(box->Liveness, most);
}

TEST_F(PagesTest, MembersLowerThePriceEachDayAndThePlayerOnce) {
  const auto cut = [this] {
    return Ask<net::CSLeagueDiscountStoreDiscountRes>(MakeRef<net::CSLeagueDiscountStoreDiscountReq>());
  };
  const auto cuts = [this] {
    return Last<net::CSNotifyLeagueDiscountStoreData>()->LeagueDiscountStoreData->DiscountRecordNum;
  };
  Say("league 4");
  EXPECT_EQ(cuts(), 4);
  EXPECT_EQ(cut(), 0);
  EXPECT_GT(cut(), 0) << "he is refused, and stays there";
  EXPECT_EQ(cuts(), 5);
  Say("settime 2026-12-17 12:00:00");
  Wait(1);
  EXPECT_EQ(cut(), 0);
  EXPECT_EQ(cuts(), 5);
}

TEST_F(PagesTest, APlantRaisedByTwoLevelsCountsTwiceForItsLeague) {
  constexpr size_t kRaisePlants = 3;  // its place among the tasks
  Say("league 4");
  const auto raise = MakeRef<net::CSPlantUpLevelReq>();
  raise->PlantID = 101;
  raise->UpCnt = 2;
  Say("additem 2102 100");
  Say("addmoney 2 10000");
  ASSERT_EQ(Ask<net::CSPlantUpLevelRes>(raise), 0);
  EXPECT_EQ(Last<net::CSNotifyRoleLeagueData>()->TaskList[kRaisePlants]->Progress, 2);
}

TEST_F(PagesTest, TasksShowHowActiveAMemberIsThisWeek) {
  const auto active = [this] {
    const auto asked = MakeRef<net::CSGetLeagueMemberRankReq>();
    asked->RankType = 1;
    Send(asked);
    const auto ranking = Last<net::CSGetLeagueMemberRankRes>();
    return ranking->RankList[static_cast<size_t>(ranking->Rank) - 1]->SpecParam[1];
  };
  Say("league 4");
  EXPECT_EQ(active(), 0u);
  EXPECT_EQ(Ask<net::CSLeagueTaskAwardRes>(MakeRef<net::CSLeagueTaskAwardReq>()), 0);
  EXPECT_EQ(active(), 10u) << "he has logged in";
  for (const auto& [day, points] : {std::pair(20, 10u), {21, 0u}}) {
    Server.Command(Format("settime 2026-12-{0} 12:00:00", day));
    PassSecond();
    EXPECT_EQ(active(), points) << day;
  }
}
}  // namespace
}  // namespace stand_in
