/*
 * Keeps the reward tasks of one player, from the draw out of a group to the payment. Tasks come
 * from the saved data at construction or from GenTaskItem, and Check moves them from running to
 * done and pays them when something of their type has happened. A task stores no progress: it is
 * worked out from the counters of the owner or from the level each time it is needed. SnapTasks
 * writes the list back in the form that the constructor reads.
 */
#include "battle/player/battle_reward_task_mgr.h"

#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/random_util.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {

using State = BattleRewardTaskState;

// A saved task whose config row is gone is dropped. Those already done stay in the list, because
// AddEarlierBuilds and IsAllTaskDone still need them.
BattleRewardTaskMgr::BattleRewardTaskMgr(BattlePlayer& owner) : m_owner(owner) {
  for (const BattleRewardTaskData& saved : owner.CreateParam().BattleRewardTaskDataList) {
    const RewardTaskConfig* cfg = owner.Context().cfg->GamePlaySkill.GetRewardTaskConfig(saved.TaskID);
    if (cfg) m_taskList.Add({cfg, State(saved.State)});
  }
}

// Gives the builds of finished tasks again, not marked as new. Chips and gold are left out, so
// they are paid only once. The owner's m_affixDataMgr has to exist by then.
void BattleRewardTaskMgr::AddEarlierBuilds() {
  for (const auto& [cfg, state] : m_taskList) {
    if (state != State::Done || RewardType(cfg->RewardType) != RewardType::RewardBuild) continue;
    m_owner.m_affixDataMgr->AddAffix(static_cast<uint32_t>(cfg->RewardParam[0].AsInt()), 0, false);
  }
}

// Draws one task by weight and starts it. An empty group or a draw without a result returns false
// and leaves the list as it was. Tasks already in the list aren't looked at, so the same one may
// come twice.
bool BattleRewardTaskMgr::GenTaskItem(int32_t groupID) {
  BattleContext& context = m_owner.Context();
  OrderedList<const RewardTaskConfig*> group, drawn;
  for (const RewardTaskConfig* each : context.cfg->GamePlaySkill.GetRewardTaskGroupList(groupID)) group.Add(each);
  if (group.Empty()) return false;
  RandomUtil::RandomItem(
      context, group, 1, [](const RewardTaskConfig* task) { return task->Weight; },
      [](const RewardTaskConfig*) { return false; }, drawn, true);
  if (drawn.Empty()) return false;
  m_taskList.Add({drawn[0], State::Running});
  return true;
}

// For tasks about waves, the three team modes count the visible wave and all others the stage of
// the level, or 0 without a level config. Task types that aren't known here stay at 0.
int32_t BattleRewardTaskMgr::Progress(TaskType type) const {
  switch (type) {
    case TaskType::RefreshItemXTime: return static_cast<int32_t>(m_owner.m_taskEventDataMgr->RefreshPlantCnt());
    case TaskType::MergeXHybridPlantType:
      return static_cast<int32_t>(m_owner.m_taskEventDataMgr->MergeHybridPlantCnt());
    case TaskType::ReachXLevelWave: break;
    default: return 0;
  }
  const BattleLevelLogic& logic = *m_owner.Context().logic;
  switch (logic.LogicType()) {
    case BattleLevelLogicType::TeamworkType:
    case BattleLevelLogicType::ReplicaType:
    case BattleLevelLogicType::TeamHellType: return static_cast<int32_t>(logic.GetCurVisualWave());
    default: return logic.GetLevelBaseCfg() ? static_cast<int32_t>(logic.GetLevelBaseCfg()->Stage) : 0;
  }
}

void BattleRewardTaskMgr::Check(TaskType type) {
  for (Task& task : m_taskList) {
    if (TaskType(task.cfg->TaskType) != type || task.state == State::Done) continue;
    // Reaching the goal is enough: a goal of 3 is met by a progress of 3.
    if (Progress(type) < task.cfg->TaskParam[0]) continue;
    // Set before the payment, so that a reward which leads back into Check can't pay the same task
    // twice.
    task.state = State::Done;
    PayReward(*task.cfg);
  }
}

void BattleRewardTaskMgr::PayReward(const RewardTaskConfig& task) {
  // For chips and gold these are the bounds of a random amount. For a build the first one is its
  // id and the second has no meaning, though both are read in any case.
  const int32_t least = task.RewardParam[0].AsInt(), most = task.RewardParam[1].AsInt();
  switch (RewardType(task.RewardType)) {
    case RewardType::RewardChip: m_owner.AddChip(m_owner.Context().Next(least, most), true); break;
    case RewardType::RewardGold: m_owner.AddGold(m_owner.Context().Next(least, most), true); break;
    case RewardType::RewardBuild: m_owner.m_affixDataMgr->AddAffix(static_cast<uint32_t>(least), 0, true); break;
  }
  m_owner.Context().logic->SendVisualRecord<GPSkillCommReportParam>(
      EntityVisualEvent::LEVEL_GP_SKILL_COMM_REPORT, [&](auto& record) {
        record = {m_owner.PlayerID, GamePlaySkillFuncType::GPSF_RandomGenRewardTask, task.TaskID};
      });
  m_owner.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_REWARD_TASK_STATE_CHG, m_owner.PlayerID,
                                           Queueing::Merge);
}

List<BattleRewardTaskData> BattleRewardTaskMgr::SnapTasks() const {
  List<BattleRewardTaskData> saved;
  for (const Task& task : m_taskList) {
    BattleRewardTaskData& each = saved.emplace_back();
    each.TaskID = task.cfg->TaskID;
    each.State = static_cast<uint8_t>(task.state);
  }
  return saved;
}

// The progress is not cut at the goal, so a task may show 5 of 3, and it goes on changing after
// the task is done.
OrderedList<BattleRewardTaskVisualData> BattleRewardTaskMgr::GetRewardTaskVisualItemList() const {
  OrderedList<BattleRewardTaskVisualData> shown;
  for (const Task& task : m_taskList) {
    shown.Add(
        {task.cfg->TaskID, task.state, Progress(TaskType(task.cfg->TaskType)), task.cfg->TaskParam[0].AsInt()});
  }
  return shown;
}

bool BattleRewardTaskMgr::IsAllTaskDone() const {
  const auto tasks = m_taskList.Items();
  // Without this check an empty list would count as done, since all_of is true for no elements.
  return !tasks.empty() &&
         std::all_of(tasks.begin(), tasks.end(), [](const Task& task) { return task.state == State::Done; });
}

}  // namespace BattleCore
