#include "tools/stand_in_server/after_battle.h"
#include "proto/battle_player.h"
#include "proto/battle_run.h"
#include "proto/chapter_run.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, PlantsThatDidNothingAreKept) {
  const auto kept = [&] { return Last<net::CSLevelNotifyEnterStage>()->PlayerData[0]->PlayerBattleData; };
  const_cast<GameServer::Role&>(Player()).Of<KeptPlants>().All = {{1, 101, 3}};
  for (int64_t damage : {0, 5, 0}) {
    ASSERT_EQ(Start(1), 0);
    EXPECT_EQ(End(false, false, damage), 0);
    EXPECT_EQ(Player().Of<KeptPlants>().All.size(),
              damage == 0 && kept()->PlayerBaseData->SavePlantCnt == 1 ? 1u : 0u);
  }
  EXPECT_EQ(kept()->PlayerBaseData->SavePlantCnt, 0);
}

// Kept plants are still there after a victory elsewhere.
TEST_F(PagesTest, OnlyChaptersKeepPlants) {
  const_cast<GameServer::Role&>(Player()).Of<KeptPlants>().All = {{1, 101, 3}};
  constexpr int32_t kTower = 6001;
  ASSERT_EQ(Start(kTower), 0);
  const auto won = MakeRef<net::CSBattlePlayerRunData>();
  won->GridPlantCnt = 1;
  won->GridPlantList[0]->ItemID = 102;
  ASSERT_EQ(End(true, true, 0, won), 0);
  ASSERT_EQ(Player().Of<KeptPlants>().All.size(), 1u);
  EXPECT_EQ(Player().Of<KeptPlants>().All[0].Item, 101);
}
}  // namespace
}  // namespace stand_in
