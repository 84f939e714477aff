// Small goals of a player that pay at once: so many new offers, so many hybrids, a stage that is reached. A perk
// draws them.
#pragma once

#include "battle/config/player.h"
#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

enum class BattleRewardTaskState : uint8_t { Running = 0, Done = 1 };

// A task as the view shows it.
struct BattleRewardTaskVisualData {
  int32_t m_taskID = 0;
  BattleRewardTaskState m_state = BattleRewardTaskState::Running;
  int32_t iParam1 = 0;  // how much is done
  int32_t iParam2 = 0;  // how much is asked for
};

class BattleRewardTaskMgr {
 public:
  // Begins with the tasks of earlier stages.
  explicit BattleRewardTaskMgr(BattlePlayer& owner);
  // Gives the builds of earlier tasks again; gold and chips were paid once. The board and offers must exist.
  void AddEarlierBuilds();

  // Draws a new task. False when the group has none.
  bool GenTaskItem(int32_t groupID);
  void OnRefreshPlantCnt() { Check(TaskType::RefreshItemXTime); }
  void OnMergeHybridPlant() { Check(TaskType::MergeXHybridPlantType); }
  void OnGamePlayStart() { Check(TaskType::ReachXLevelWave); }

  List<BattleRewardTaskData> SnapTasks() const;
  OrderedList<BattleRewardTaskVisualData> GetRewardTaskVisualItemList() const;
  bool HaveRewardTaskData() const { return !m_taskList.Empty(); }
  bool IsAllTaskDone() const;

 private:
  enum class TaskType : int32_t { RefreshItemXTime = 1, MergeXHybridPlantType = 2, ReachXLevelWave = 3 };
  enum class RewardType : int32_t { RewardChip = 1, RewardGold = 2, RewardBuild = 3 };
  struct Task {
    const RewardTaskConfig* cfg;
    BattleRewardTaskState state;
  };

  void Check(TaskType type);
  int32_t Progress(TaskType type) const;
  void PayReward(const RewardTaskConfig& task);

  BattlePlayer& m_owner;
  OrderedList<Task> m_taskList;
};

}  // namespace BattleCore
