/*
 * Builds a tree of tasks from table rows and carries the calls that run it. Create makes the
 * children before it calls OnInit, so a task can count them there. Enter and Exit switch the
 * running flag around the hooks of the subclass; Update leaves the check of that flag to its
 * caller.
 */
#include "battle/ai/ai_base_task.h"

#include "base/format.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

constexpr int32_t kDeepest = 16;  // the limit for rows that contain themselves

}  // namespace

std::unique_ptr<AIBaseTask> AIBaseTask::Create(const AITaskConfig& cfg, ActorEntity& owner, int32_t depth) {
  std::unique_ptr<AIBaseTask> task = MakeAITask(cfg.Type);
  if (!task) return nullptr;
  task->m_cfg = &cfg;
  task->m_owner = &owner;
  for (uint32_t id : cfg.SubAIList) {
    const AITaskConfig* child = id == 0 ? nullptr : owner.Context().cfg->Monster.GetAITaskConfig(id);
    // The first id that is 0 or has no row ends the list, and later ids are not read.
    if (!child) break;
    // The root has depth 0, so tasks at depth 16 are the last ones made. Without the limit, a row
    // that contains itself would recurse without end.
    if (depth == kDeepest) {
      owner.Context().Report(ReportLevel::Error, Format("AI task {0} is part of itself", id));
      break;
    }
    if (auto made = Create(*child, owner, depth + 1)) task->m_taskList.Add(std::move(made));
  }
  task->OnInit();
  return task;
}

bool AIBaseTask::Enter() {
  if (!OnEnter()) return false;
  return m_isRunning = true;
}

void AIBaseTask::Exit() {
  m_isRunning = false;
  OnExit();
}

void AIBaseTask::Update() {
  if (m_owner->BuffMgr && !ActorEntityHelper::IsOutOfControl(*m_owner)) OnUpdate();
}

// Exit comes first, so a task entered again while it runs passes through OnExit; Enter then sets
// the flag.
bool AIBaseTask::OnEnter() {
  Exit();
  return true;
}

BattleContext& AIBaseTask::Context() const { return m_owner->Context(); }

bool AIBaseTask::PlaySkill(int32_t skillIdx, ActorRef target) const {
  return m_owner->Caster && m_owner->Caster->PlaySkill(m_owner->GetSkillByIdx(skillIdx), target);
}

bool AIBaseTask::IsCasting() const { return m_owner->CurrState() == ActorStateID::Skill; }

void AIBaseTask::EnterChildren() {
  for (const auto& task : m_taskList.Items()) task->Enter();
}
void AIBaseTask::UpdateChildren() {
  for (const auto& task : m_taskList.Items()) task->Update();
}
void AIBaseTask::ExitChildren() {
  for (const auto& task : m_taskList.Items()) task->Exit();
}

}  // namespace BattleCore
