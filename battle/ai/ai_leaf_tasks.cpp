/*
 * Carries out what the leaves of a task tree do: hand out paths, attack, wait, and play skills on
 * a timer. Parameters come by position from the table row, and skill numbers there count from 1,
 * with 0 for none. Movement goes through the movement component or the owner's events, and times
 * are compared with the battle's clock.
 */
#include "battle/ai/ai_leaf_tasks.h"

#include <algorithm>

#include "battle/actor/actor_entity_helper.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/move/actor_move_cmpt.h"

namespace BattleCore {
namespace {

constexpr int32_t kPointsInRow = 4;   // so many points fit into a row
constexpr int32_t kSkillWeights = 3;  // the first of five weights in a row of AIActorRandomTimePlaySkill

}  // namespace

void AIMovePathTask::FillPoints() {
  m_moveParmam.moveType = ActorMoveType::MoveDirect;
  m_moveParmam.movePath.Clear();
  const int32_t count = std::min(IntParam(0), kPointsInRow);
  // The points are pairs of x and z after the count: with a count of 2 they are parameters 1 and
  // 2, then 3 and 4.
  for (int32_t i = 0; i < count; ++i) m_moveParmam.AddPath({Param(1 + 2 * i), 0, Param(2 + 2 * i)});
  if (count > 0 || !ActorEntityHelper::IsMonsterActor(*m_owner)) return;
  const auto* path = Context().cfg->Level.GetMonsterPathConfig(m_owner->CreateData.m_monsterParam->m_pathID);
  const int32_t points = path ? std::min<int32_t>(path->PathCnt, path->PathList.Count()) : 0;
  for (int32_t i = 0; i < points; ++i) m_moveParmam.AddPath(ActorPathHelper::ToTSVec(path->PathList[i]));
}

bool AIMovePathTask::OnEnter() {
  if (!m_owner->MoveCmpt) return false;
  FillPoints();
  m_owner->Event.CtrlMoveToPos.Send(m_moveParmam);
  return true;
}

void AIMovePathTask::OnUpdate() {
  if (!m_owner->MoveCmpt || m_owner->MoveCmpt->GetCurMovePathCount() == 0) Exit();
}

void AICircleMoveTask::OnInit() {
  if (!m_owner->MoveCmpt) return;
  FillPoints();
  m_owner->MoveCmpt->StartMoveToPos(m_moveParmam, false);
}

bool AICircleMoveTask::OnEnter() {
  if (!m_owner->MoveCmpt) return false;
  EnterChildren();
  return true;
}

void AICircleMoveTask::OnUpdate() {
  UpdateChildren();
  if (IsCasting()) return;
  // Once the path is used up, OnInit fills it anew, which closes the circle. During a cast the
  // return above pauses this walk.
  if (m_owner->MoveCmpt->GetCurMovePathCount() == 0) OnInit();
  m_owner->MoveCmpt->UpdateMovePath();
}

bool AIAttackTask::IsInRange() const {
  const ActorRef target = m_owner->Target();
  if (ActorEntityHelper::IsDied(target)) return false;
  const FP distance = Param(1);
  if (distance <= FP::Zero) return true;
  // The target's radius counts too: a distance of 3 and a radius of 0.5 reach 3.5, compared as the
  // square 12.25.
  const FP reach = distance + target->ConfigData.RuntimeCapusRadius;
  return TSVector2::DistanceSquared(m_owner->transform.Position2d(), target->transform.Position2d()) <=
         reach * reach;
}

void AIAttackTask::SendCtrlMove(bool move) {
  if (ActorEntityHelper::IsMonsterActor(*m_owner)) m_owner->Event.ActorCtrlMove.Send(move);
}

bool AIAttackTask::OnEnter() {
  if (IsCasting()) return false;
  // Out of range the task refuses, but first lets a halted monster move again, so that its way can
  // bring it nearer.
  if (!IsInRange()) {
    if (m_owner->MoveCmpt && !m_owner->MoveCmpt->GetActorCtrlMoveState()) SendCtrlMove(true);
    return false;
  }
  if (IntParam(0) == 0) return false;
  PlaySkill(IntParam(0) - 1);
  SendCtrlMove(false);
  return true;
}

void AIAttackTask::OnUpdate() {
  if (!IsCasting()) Exit();
  if (!IsInRange()) Exit();
}

void AIAttackTask::OnExit() {
  if (!IsInRange()) SendCtrlMove(true);
}

bool AIWaitTask::OnEnter() {
  m_endTime = Context().time + Context().Next(Param(0), Param(1));
  return true;
}

void AIWaitTask::OnUpdate() {
  if (Context().time >= m_endTime) Exit();
}

void AIActorPlaySkill::OnInit() {
  m_valid = Param(2) >= FP::EN1 && IntParam(0) != 0;
  // The first play waits for parameter 1, or for the interval when that is EN2 or less.
  m_nextPlayTime = Context().time + (Param(1) > FP::EN2 ? Param(1) : Param(2));
}

bool AIActorPlaySkill::OnEnter() {
  if (IntParam(3) != 0) PlaySkill(IntParam(3) - 1);
  // The false answer keeps the running flag unset, though the opening skill may have been played.
  return false;
}

void AIActorPlaySkill::OnUpdate() {
  if (!m_valid || IsCasting() || Context().time < m_nextPlayTime) return;
  PlaySkill(IntParam(0) - 1);
  m_nextPlayTime = Context().time + Param(2);
}

void AIActorRandomTimePlaySkill::OnInit() { Schedule(FP::Zero); }

void AIActorRandomTimePlaySkill::Schedule(FP extra) {
  m_nextPlayTime = Context().time + Context().Next(Param(0), Param(1)) + extra;
}

int32_t AIActorRandomTimePlaySkill::DrawSkillIdx() {
  int32_t sum[5], total = 0;
  for (int32_t i = 0; i < 5; ++i) sum[i] = total += IntParam(kSkillWeights + i);
  const int32_t drawn = Context().Next(0, total);
  for (int32_t i = 0; i < 5; ++i) {
    // Weights 2, 0, 3, 0, 5 give the sums 2, 2, 5, 5, 10. A draw of 2 takes index 2, and an index
    // of weight 0 is passed over.
    if (sum[i] != 0 && sum[i] > drawn) return i;
  }
  return 0;
}

void AIActorRandomTimePlaySkill::OnUpdate() {
  if (IsCasting() || Context().time < m_nextPlayTime) return;
  PlaySkill(DrawSkillIdx());
  // The extra pause counts after a play, not before the first one.
  Schedule(Param(2));
}

}  // namespace BattleCore
