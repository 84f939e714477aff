// A node in the tree of what an actor does on its own: walk, attack, wait, or run other tasks in some order. The
// table of AI tasks describes these trees.
#pragma once

#include <memory>

#include "battle/actor/actor_ref.h"
#include "battle/config/monster.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class BattleContext;

class AIBaseTask {
 public:
  virtual ~AIBaseTask() = default;

  // Makes the task of this row with all tasks below it, the children first. Null for an unknown kind.
  static std::unique_ptr<AIBaseTask> CreateAIProcesser(const AITaskConfig& cfg, ActorEntity& owner) {
    return Create(cfg, owner, 0);
  }

  // False when the task refuses to begin.
  bool Enter();
  void Exit();
  // Does nothing while the owner is stunned or otherwise out of control.
  void Update();
  bool IsRunning() const { return m_isRunning; }

 protected:
  virtual void OnInit() {}
  virtual bool OnEnter();
  virtual void OnUpdate() {}
  virtual void OnExit() {}

  BattleContext& Context() const;
  FP Param(int32_t index) const { return m_cfg->Param[index]; }
  int32_t IntParam(int32_t index) const { return Param(index).AsInt(); }
  bool PlaySkill(int32_t skillIdx, ActorRef target = {}) const;
  bool IsCasting() const;

  int32_t ChildCount() const { return m_taskList.Count(); }
  AIBaseTask& Child(int32_t index) const { return *m_taskList[index]; }
  void EnterChildren();
  void UpdateChildren();
  void ExitChildren();

  const AITaskConfig* m_cfg = nullptr;
  ActorEntity* m_owner = nullptr;

 private:
  static std::unique_ptr<AIBaseTask> Create(const AITaskConfig& cfg, ActorEntity& owner, int32_t depth);

  OrderedList<std::unique_ptr<AIBaseTask>> m_taskList;
  bool m_isRunning = false;
};

// A new task of this kind, or null (ai_task_table.cpp).
std::unique_ptr<AIBaseTask> MakeAITask(AITaskType type);

}  // namespace BattleCore
