#include "base/format.h"
#include "proto/battle_player.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/plant.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, TheLastResultOfAClimbShowsWhatAllFloorsHaveBrought) {
  constexpr int32_t kFirstFloor = 6001;
  const auto gold = [](const net::CSBootyAwardList& list) {
    int32_t sum = 0;
    for (int32_t i = 0; i < list.AwardItemCnt; ++i) {
      const auto reward = list.AwardItem[static_cast<size_t>(i)];
      if (reward->AwardItemType == int32_t{kGold}) sum += reward->AwardItemCnt;
    }
    return sum;
  };
  const auto before = static_cast<int32_t>(Player().Money.at(2));
  for (int32_t floor = 0; floor < 3; ++floor) {
    ASSERT_EQ(Start(kFirstFloor + floor, 0, floor == 0), 0);
    ASSERT_EQ(End(floor < 2), 0);
  }
  const auto shown = Last<net::CSNotifyFinChapter>()->ShowBootyList;
  EXPECT_GT(gold(*shown), 0);
  EXPECT_EQ(gold(*shown), static_cast<int32_t>(Player().Money.at(2)) - before);
  ASSERT_EQ(Start(kFirstFloor), 0);
  ASSERT_EQ(End(false), 0);
  EXPECT_EQ(Last<net::CSNotifyFinChapter>()->ShowBootyList->AwardItemCnt, 0) << "another climb";
}

// The window ticks the chest of a floor that he has won. Climbs begin anew at the first floor.
TEST_F(PagesTest, AFloorsChestOpensOnce) {
  constexpr int32_t kFloor = 6001;
  constexpr uint32_t kFertiliser = 3001;
  for (const uint32_t found : {2u, 0u}) {
    const uint32_t before = Owned(kFertiliser);
    ASSERT_EQ(Start(kFloor), 0);
    ASSERT_EQ(End(true), 0);
    EXPECT_EQ(Owned(kFertiliser) - before, found);
  }
}

// A second tap would pass the next floor, too.
TEST_F(PagesTest, AFloorIsSkippedOnlyByAFarStrongerTeam) {
  constexpr int32_t kTower = 401, kCactus = 102;
  constexpr uint8_t kPlan = 5;
  const auto skip = MakeRef<net::CSGamePlayOneKeyPassChapterReq>();
  skip->ChallengeID = kTower;
  EXPECT_GT(Ask<net::CSGamePlayOneKeyPassChapterRes>(skip), 0);
  Fighters& own = const_cast<GameServer::Role&>(Player()).Of<Fighters>();
  own.LineUps[kPlan] = {kCactus};
  own.Plants[kCactus].Level = 20;
  EXPECT_EQ(Ask<net::CSGamePlayOneKeyPassChapterRes>(skip), 0);
  EXPECT_GT(Ask<net::CSGamePlayOneKeyPassChapterRes>(skip), 0);
}

// Nobody else's plants climb for him.
TEST_F(PagesTest, ATowerTakesOnlyPlantsOfItsElement) {
  constexpr int32_t kOfWater = 6101, kLotus = 106;
  constexpr uint32_t kHasNone = 20742007;
  const auto fill = MakeRef<net::CSPlantOneKeyFightPlanEnterReq>();
  fill->Plan = 6;
  EXPECT_EQ(Ask<net::CSPlantOneKeyFightPlanEnterRes>(fill), kHasNone);
  EXPECT_EQ(Start(kOfWater), kHasNone);
  Say(Format("addplant {0} 1", kLotus));
  ASSERT_EQ(Start(kOfWater), 0);
  const auto stage = Last<net::CSLevelNotifyEnterStage>();
  const auto& plants = *stage->PlayerData[0]->PlayerBattleData->PlayerBaseData->PlantData;
  ASSERT_EQ(plants.PlantCnt, 1u);
  EXPECT_EQ(plants.PlantList[0]->PlantId, uint32_t{kLotus});
}
}  // namespace
}  // namespace stand_in
