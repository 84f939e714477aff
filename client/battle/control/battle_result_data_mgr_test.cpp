#include "client/battle/control/battle_result_data_mgr.h"

#include <gtest/gtest.h>

#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/role.h"

namespace {

struct BattleResult : testing::Test {
  static constexpr uint64_t kRole = 7;
  BattleResultDataMgr& results = BattleResultDataMgr::Instance();
  Ref<net::CSNotifyFinChapter> result = MakeRef<net::CSNotifyFinChapter>();
  net::CSFinChapterData& player = *result->PlayerStatDataList[0];

  BattleResult() {
    result->PlayerCount = 1;
    player.PlayerShowData->RoleID = kRole;
    results.UpdateFinData(result);
  }
  ~BattleResult() override { results.ClearFinData(); }
  // Adds damage to an actor's entry; type 3 is damage done to a boss.
  static void Did(auto& actor, int32_t type, int64_t damage) {
    net::CSBattleMonsterDamageEntry& entry = *actor.DamageDataList[static_cast<size_t>(actor.DamageCnt++)];
    entry.Type = type;
    entry.Damage = damage;
  }
};

TEST_F(BattleResult, WhatTheServerDidntSumUpIsAdded) {
  player.PlantCount = player.PetEntryCnt = 1;
  Did(*player.PlantShowData[0], 3, 100);
  Did(*player.PlantShowData[0], 1, 30);
  Did(*player.PetEntryList[0], 2, 20);
  EXPECT_EQ(results.CalcAllPlayerTotalDamage(), 150);
  player.StatData->MonsterTotalDamage = 70;
  EXPECT_EQ(results.CalcSpecPlayerDamage(kRole).boss, 100);
  EXPECT_EQ(results.CalcSpecPlayerDamage(kRole).other, 120);
  player.StatData->TotalDamage = 5;
  EXPECT_EQ(results.CalcSpecPlayerTotalDamage(kRole), 5);
  EXPECT_EQ(results.CalcSpecPlayerTotalDamage(8), 0) << "somebody else";
}

TEST_F(BattleResult, TheLastOfEqualPlantsIsTheBest) {
  player.PlantCount = 3;
  for (int32_t i = 0; i < 3; ++i) player.PlantShowData[i]->PlantID = i + 1;
  EXPECT_EQ(results.GetSpecPlayerMvpPlant(kRole).plantId, 3);
  for (int32_t i : {0, 1}) Did(*player.PlantShowData[i], 1, 10);
  EXPECT_EQ(results.GetSpecPlayerMvpPlant(kRole).plantId, 2);
}

}  // namespace
