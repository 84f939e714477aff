#include "base/format.h"
#include "proto/battle_player.h"
#include "proto/chapter_run.h"
#include "proto/handbook.h"
#include "proto/plant.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
struct LineUps : PagesTest {
  std::vector<int32_t> Team(uint8_t plan) const {
    std::vector<int32_t> plants;
    const auto all = Last<net::CSNotifyFightPlanData>();
    for (uint32_t i = 0; i < all->FightPlanNum; ++i) {
      const auto entry = all->FightPlanList[i];
      for (uint32_t k = 0; entry->Plan == plan && k < entry->PlantCnt; ++k)
        plants.push_back(static_cast<int32_t>(entry->PlantList[k]->PlantID));
    }
    return plants;
  }
  auto Save(uint8_t plan, const std::vector<int32_t>& plants) {
    const auto request = MakeRef<net::CSFightPlanEnterReq>();
    request->Plan = plan;
    for (int32_t plant : plants) request->PlantList[request->PlantCnt++] = plant;
    return Ask<net::CSFightPlanEnterRes>(request);
  }
};

TEST_F(LineUps, WhoeverIsToldToFightSomewhereFightsThere) {
  constexpr int32_t kWorldBoss = 5001;
  constexpr uint8_t kPlanOfBoss = 2, kPlanOfTower = 5;
  const auto fighting = [this] {
    std::vector<int32_t> plants;
    const auto data =
        Last<net::CSLevelNotifyEnterStage>()->PlayerData[0]->PlayerBattleData->PlayerBaseData->PlantData;
    for (uint32_t i = 0; i < data->PlantCnt; ++i)
      plants.push_back(static_cast<int32_t>(data->PlantList[i]->PlantId));
    return plants;
  };
  EXPECT_FALSE(Team(kPlanOfBoss).empty());
  EXPECT_TRUE(Team(kPlanOfTower).empty());
  for (bool isChosen : {false, true}) {
    if (isChosen) {
      auto plants = Team(kPlanOfBoss);
      std::ranges::reverse(plants);
      ASSERT_EQ(Save(kPlanOfBoss, plants), 0);
      EXPECT_NE(Team(kPlanOfBoss), Team(1));
    }
    ASSERT_EQ(Start(kWorldBoss), 0);
    EXPECT_EQ(fighting(), Team(kPlanOfBoss));
    End(false);
  }
}

// Some stars are for a small team. Others never take it over, nor that of a tower.
TEST_F(LineUps, OnlyAWholeTeamIsShared) {
  constexpr uint8_t kChapters = 1, kPairs = 4, kPhysicalTower = 5, kStars = 10;
  constexpr int32_t kSunflower = 101;
  auto whole = Team(kChapters);
  std::ranges::reverse(whole);
  ASSERT_EQ(Save(kChapters, whole), 0);
  EXPECT_NE(Save(kChapters, {kSunflower}), 0);
  EXPECT_NE(Save(kStars, {}), 0);
  for (const uint8_t plan : {kStars, kPhysicalTower}) {
    ASSERT_EQ(Save(plan, {kSunflower}), 0);
    const auto share = MakeRef<net::CSPlantSyncFightPlanReq>();
    for (const uint8_t each : {kChapters, kPairs})
      share->SyncFightPlanList[static_cast<size_t>(share->SyncFightPlanNum++)] = each;
    ASSERT_EQ(Ask<net::CSPlantSyncFightPlanRes>(share), 0);
    EXPECT_EQ(Team(kChapters), whole);
    EXPECT_EQ(Team(kPairs), whole);
    ASSERT_EQ(Save(kPairs, whole), 0);
    EXPECT_EQ(Team(plan), std::vector<int32_t>{kSunflower});
  }
}

// The tomato is worth as much as his mushroom and his lotus.
TEST_F(LineUps, OneTapKeepsWhoIsAsGoodAsOthers) {
  for (int32_t plant : {105, 106}) Say(Format("addplant {0} 1", plant));
  const std::vector<int32_t> chosen{101, 102, 103, 105, 106};
  ASSERT_EQ(Save(1, chosen), 0);
  const auto fill = MakeRef<net::CSPlantOneKeyFightPlanEnterReq>();
  fill->Plan = 1;
  ASSERT_EQ(Ask<net::CSPlantOneKeyFightPlanEnterRes>(fill), 0);
  EXPECT_EQ(Team(1), chosen);
}

TEST_F(PagesTest, APlantThatNobodyKnowsIsNotKept) {
  constexpr int32_t kPlant = 112;
  Say("addplant 11");
  Say(Format("addplant {0} 1", kPlant));
  Wait(1);
  const auto told = Last<net::CSNotifyPlayerPlantData>();
  bool isThere = false;
  for (size_t i = 0; i < static_cast<size_t>(told->PlantCnt); ++i)
    isThere |= told->PlantList[i]->PlantID == kPlant;
  EXPECT_TRUE(isThere);
}

TEST_F(PagesTest, TheHandbookPaysForAPlantOnceItHasBeenMergedToItsHighestLevel) {
  constexpr int32_t kSunflower = 101, kHighest = 4, kEntry = 1014;
  const auto claim = MakeRef<net::CSRecvTuJianReq>();
  claim->Type = 1;
  claim->ID = kEntry;
  EXPECT_NE(Ask<net::CSRecvTuJianRes>(claim), 0);
  ASSERT_EQ(Start(1), 0);
  const auto own = MakeRef<net::CSBattlePlayerRunData>();
  own->MergeRecordDataCnt = 1;
  own->MergeRecordDataList[0]->ItemId = kSunflower;
  own->MergeRecordDataList[0]->MaxMergeLv = kHighest;
  ASSERT_EQ(End(false, true, 0, own), 0) << "also who loses has merged it";
  EXPECT_EQ(Ask<net::CSRecvTuJianRes>(claim), 0);
  EXPECT_NE(Ask<net::CSRecvTuJianRes>(claim), 0) << "once";
}
}  // namespace
}  // namespace stand_in
