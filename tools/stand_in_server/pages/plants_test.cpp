#include "base/format.h"
#include "proto/battle_player.h"
#include "proto/chapter_run.h"
#include "proto/plant.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, WhoeverIsToldToFightSomewhereFightsThere) {
  constexpr int32_t kWorldBoss = 5001;
  constexpr uint8_t kPlanOfBoss = 2, kPlanOfTower = 5;
  const auto told = [this](uint8_t plan) {
    std::vector<int32_t> plants;
    const auto all = Last<net::CSNotifyFightPlanData>();
    for (uint32_t i = 0; i < all->FightPlanNum; ++i) {
      const auto entry = all->FightPlanList[i];
      for (uint32_t k = 0; entry->Plan == plan && k < entry->PlantCnt; ++k)
        plants.push_back(static_cast<int32_t>(entry->PlantList[k]->PlantID));
    }
    return plants;
  };
  const auto fighting = [this] {
    std::vector<int32_t> plants;
    const auto data =
        Last<net::CSLevelNotifyEnterStage>()->PlayerData[0]->PlayerBattleData->PlayerBaseData->PlantData;
    for (uint32_t i = 0; i < data->PlantCnt; ++i)
      plants.push_back(static_cast<int32_t>(data->PlantList[i]->PlantId));
    return plants;
  };
  EXPECT_FALSE(told(kPlanOfBoss).empty());
  EXPECT_TRUE(told(kPlanOfTower).empty());
  for (bool isChosen : {false, true}) {
    if (isChosen) {
      const auto request = MakeRef<net::CSFightPlanEnterReq>();
      auto plants = told(kPlanOfBoss);
      std::ranges::reverse(plants);
      request->Plan = kPlanOfBoss;
      for (int32_t plant : plants) request->PlantList[request->PlantCnt++] = plant;
      Send(request);
      EXPECT_NE(told(kPlanOfBoss), told(1));
    }
    ASSERT_EQ(Start(kWorldBoss), 0);
    EXPECT_EQ(fighting(), told(kPlanOfBoss));
    End(false);
  }
}

// Some stars are for a small team. Others never take it over, nor that of a tower.
TEST_F(PagesTest, OnlyAWholeTeamIsShared) {
  constexpr uint8_t kChapters = 1, kPairs = 4, kPhysicalTower = 5, kStars = 10;
  constexpr uint32_t kSunflower = 101;
  const auto save = [this](uint8_t plan, std::vector<uint32_t> plants) {
    const auto request = MakeRef<net::CSFightPlanEnterReq>();
    request->Plan = plan;
    for (uint32_t plant : plants) request->PlantList[request->PlantCnt++] = static_cast<int32_t>(plant);
    return Ask<net::CSFightPlanEnterRes>(request);
  };
  const auto team = [this](uint8_t plan) {
    std::vector<uint32_t> plants;
    const auto all = Last<net::CSNotifyFightPlanData>();
    for (uint32_t i = 0; i < all->FightPlanNum; ++i) {
      const auto entry = all->FightPlanList[i];
      for (uint32_t k = 0; entry->Plan == plan && k < entry->PlantCnt; ++k)
        plants.push_back(entry->PlantList[k]->PlantID);
    }
    return plants;
  };
  auto whole = team(kChapters);
  std::ranges::reverse(whole);
  ASSERT_EQ(save(kChapters, whole), 0);
  EXPECT_NE(save(kChapters, {kSunflower}), 0);
  EXPECT_NE(save(kStars, {}), 0);
  for (const uint8_t plan : {kStars, kPhysicalTower}) {
    ASSERT_EQ(save(plan, {kSunflower}), 0);
    const auto share = MakeRef<net::CSPlantSyncFightPlanReq>();
    for (const uint8_t each : {kChapters, kPairs})
      share->SyncFightPlanList[static_cast<size_t>(share->SyncFightPlanNum++)] = each;
    ASSERT_EQ(Ask<net::CSPlantSyncFightPlanRes>(share), 0);
    EXPECT_EQ(team(kChapters), whole);
    EXPECT_EQ(team(kPairs), whole);
    ASSERT_EQ(save(kPairs, whole), 0);
    EXPECT_EQ(team(plan), std::vector<uint32_t>{kSunflower});
  }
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
}  // namespace
}  // namespace stand_in
