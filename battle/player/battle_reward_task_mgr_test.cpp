/*
 * Sets up reward tasks as config rows, starts a world and checks when tasks finish, what they pay
 * and how many random draws that takes. Rows and saved records go in before Start(), because the
 * player takes its earlier tasks and counters from them. The last test looks at the event manager
 * alone and how it tells repeated merges apart.
 */
#include "battle/player/battle_reward_task_mgr.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/player/battle_player.h"
#include "battle/player/task_event_data_mgr.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// They repeat the values of the private enums TaskType and RewardType in BattleRewardTaskMgr and
// have to change with them.
constexpr int32_t kRefreshPlants = 1, kMergeHybrid = 2, kReachStage = 3, kPayChips = 1, kPayGold = 2,
                  kPayBuild = 3;

void AddTask(TestWorld& world, int32_t id, int32_t type, int32_t goal, int32_t reward, int32_t least,
             int32_t most) {
  world.Row<RewardTaskConfig>([&](auto& row) {
    // With one id for both, each group holds one task, so GenTaskItem(id) has a single candidate.
    row.GroupID = row.TaskID = id;
    row.Weight = 1;
    row.TaskType = type;
    row.TaskParam[0] = goal;
    row.RewardType = reward;
    row.RewardParam[0] = least;
    row.RewardParam[1] = most;
  });
}

TEST(RewardTasks, PayOnceWhenTheyAreDone) {
  TestWorld world;
  AddTask(world, 1, kRefreshPlants, 5, kPayGold, 15, 15);
  AddTask(world, 2, kMergeHybrid, 1, kPayChips, 10, 20);
  // Three refreshes already count towards the goal of 5: the first new one makes 4, the second
  // makes 5 and pays 15, the third finds the task done.
  world.PlayerRecord().m_taskEventData.RefreshPlantCnt = 3;
  world.Start();
  BattlePlayer& player = world.Player();
  BattleRewardTaskMgr& tasks = *player.m_rewardTaskMgr;
  EXPECT_FALSE(tasks.GenTaskItem(9));
  EXPECT_TRUE(tasks.GenTaskItem(1));
  EXPECT_TRUE(tasks.GenTaskItem(2));
  // Reads off the draws made so far, so that the checks below count just those of the payments.
  world.Draws();
  std::string gold;
  for (int32_t i = 0; i < 3; ++i) {
    player.m_taskEventDataMgr->RecordRefreshPlant();
    gold += std::to_string(player.Gold()) + " ";
  }
  EXPECT_EQ(gold, "0 15 15 ") << "the refreshes of earlier stages count";
  // A fixed amount, 15 to 15, takes no draw; the range 10 to 20 below takes one and leaves out its
  // upper end.
  EXPECT_EQ(world.Draws(), 0u);
  EXPECT_FALSE(tasks.IsAllTaskDone());
  player.m_taskEventDataMgr->RecordMergeHybridPlant();
  EXPECT_GE(player.Chip, 10);
  EXPECT_LT(player.Chip, 20);
  EXPECT_EQ(world.Draws(), 1u);
  EXPECT_TRUE(tasks.IsAllTaskDone());
}

TEST(RewardTasks, GoOnInTheNextStage) {
  TestWorld world;
  AddTask(world, 1, kReachStage, 1, kPayGold, 7, 7);
  AddTask(world, 2, kReachStage, 2, kPayGold, 100, 100);
  AddTask(world, 3, kReachStage, 1, kPayGold, 1000, 1000);
  // Task 4 has no config row and drops out of the snapshot; task 3 is saved as done, so its 1000
  // gold must not appear.
  for (int32_t id : {1, 2, 3, 4}) {
    BattleRewardTaskData& saved = world.PlayerRecord().BattleRewardTaskDataList.emplace_back();
    saved.TaskID = id;
    saved.State = id == 3;
  }
  world.Start();
  EXPECT_EQ(world.Player().Gold(), 7) << "what was done is not paid again";
  std::string states;
  for (const BattleRewardTaskData& each : world.Player().m_rewardTaskMgr->SnapTasks()) {
    states += std::to_string(each.TaskID) + ":" + std::to_string(each.State) + " ";
  }
  EXPECT_EQ(states, "1:1 2:0 3:1 ");
}

// Builds change the hero, the board and the offers, so these must be there when the builds are given again.
TEST(RewardTasks, KeepTheBuildsOfEarlierStages) {
  constexpr int32_t kBuff = 9;
  BoardWorld world;
  world.Row<BuffConfig>([](auto& row) {
    row.BuffID = kBuff;
    row.TimeType = BuffTimeType::BUFF_TIME_INFINIT;
  });
  world.Row<BuffAttrConfig>([](auto& row) {
    row.BuffID = kBuff;
    row.StackNum = 1;
  });
  int32_t task = 0;
  for (uint32_t build : {world.PerkBuild(GamePlaySkillFuncType::GPSF_AddMoreStoreCnt, {2}),
                         world.PerkBuild(GamePlaySkillFuncType::GPSF_PlayerAddAttr, {0, kBuff})}) {
    // The build id travels in the first reward parameter; the two parameters are no range here.
    AddTask(world, ++task, kReachStage, 1, kPayBuild, static_cast<int32_t>(build), 0);
    BattleRewardTaskData& saved = world.PlayerRecord().BattleRewardTaskDataList.emplace_back();
    saved.TaskID = task;
    saved.State = 1;
  }
  world.Start();
  EXPECT_EQ(world.Reported(), "");
  EXPECT_TRUE(world.Player().MainPlayerEntity()->BuffMgr->GetBuffItem(kBuff));
}

TEST(TaskEvents, CountEachItemOnceAtEachLevel) {
  TestWorld world;
  world.Start();
  TaskEventDataMgr& events = *world.Player().m_taskEventDataMgr;
  // The repeated pair {1, 4} adds nothing, which leaves three records; two of them are at level 4,
  // for items 1 and 2.
  const int32_t merges[][2] = {{1, 4}, {2, 4}, {1, 4}, {1, 3}};
  for (const auto& [item, level] : merges) events.RecordMergeId(item, level);
  EXPECT_EQ(events.Snap().MergeRecordDatas.Count(), 3);
  EXPECT_EQ(events.Snap().FourPlantCnt, 2u);
}

}  // namespace
}  // namespace BattleCore
