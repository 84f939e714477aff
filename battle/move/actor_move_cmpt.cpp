/*
 * Moves an actor along `m_movePath`, a list of points that is used up from the front.
 * StartMoveToPos() or InitMovePath() sets up the walk; after that FixedUpdate(), a caller of
 * UpdateMovePath() or a skill through StartPathMoveStep() spends one frame's distance at a time in
 * MoveByPathList(). When a monster path runs out of points, JumpToNextPath() refills the list from
 * the path that follows. The component keeps a pointer to the caller's MoveCmptParam and also
 * writes to it, so that object must live as long as the walk.
 */
#include "battle/move/actor_move_cmpt.h"

#include <algorithm>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/monster_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// Only monsters carry a mirrored board; other actors use the points as the table has them.
PathFlip FlipOf(const ActorEntity& actor) {
  const auto* monster = dynamic_cast<const MonsterEntity*>(&actor);
  return monster ? monster->GetPathFlip() : PathFlip();
}

}  // namespace

void ActorMoveCmpt::Awake() {
  m_actor.Event.CtrlMoveToPos.Add<&ActorMoveCmpt::CtrlMoveToPos>(this);
  m_actor.Event.ActorCtrlMove.Add<&ActorMoveCmpt::OnActorCtrlMove>(this);
}

void ActorMoveCmpt::StartMoveToPos(MoveCmptParam& moveParam, bool updateBySelf) {
  if (!ActorEntityHelper::TryMoveState(m_actor)) return;
  m_curMoveCmptParam = &moveParam;
  m_haveTargetPos = true;
  m_updateBySelf = updateBySelf;
  if (moveParam.moveType == ActorMoveType::MoveDirect) m_movePath = moveParam.movePath;
  m_moveDis = FP::Zero;
}

void ActorMoveCmpt::InitMovePath(MoveCmptParam& moveParam, uint32_t curPathID, uint32_t nextPathID,
                                 bool updateBySelf) {
  m_curMoveCmptParam = &moveParam;
  moveParam.moveType = ActorMoveType::MovePath;
  m_curPathID = curPathID;
  m_nextPathID = nextPathID;
  // This alone doesn't start the walk: FixedUpdate() also waits for `m_haveTargetPos`, which
  // ActorCtrlMove or StartMoveToPos() sets.
  m_updateBySelf = updateBySelf;
  m_movePath = moveParam.movePath;
  // Reads the param pointer and `m_nextPathID`, so both must be set by now.
  InitMovePathInfo();
  m_moveDis = FP::Zero;
}

// Counts the points of all following paths. Paths may follow each other in a ring, so each one counts once.
void ActorMoveCmpt::InitMovePathInfo() {
  m_allNextMovePathCnt = 0;
  IdSet counted;
  for (uint32_t id = m_nextPathID; id != 0 && counted.Add(id);) {
    const MonsterPathConfig* path = Context().cfg->Level.GetMonsterPathConfig(id);
    if (!path) return;
    // If path 2 with 4 points leads to path 3 with 5 points and that leads back to 2, the sum is
    // 9.
    m_allNextMovePathCnt += path->PathCnt;
    id = m_curMoveCmptParam->m_isForward ? path->NextID : path->PrevID;
  }
}

void ActorMoveCmpt::OnActorCtrlMove(bool move) {
  if (move && !m_haveTargetPos) ActorEntityHelper::TryMoveState(m_actor);
  m_haveTargetPos = move;
}

void ActorMoveCmpt::FixedUpdate(FP) {
  if (m_updateBySelf && m_haveTargetPos) UpdateMovePath();
}

void ActorMoveCmpt::UpdateMovePath() {
  if (ActorEntityHelper::IsDied(m_actor) || Context().IsBattleFinish || !CanMoveOnCurrState()) return;
  UpdatePathMoveStep();
}

bool ActorMoveCmpt::CanMoveOnCurrState() const {
  return m_actor.CurrState() != ActorStateID::Skill && !ActorEntityHelper::IsOutOfControl(m_actor) &&
         m_actor.BuffMgr->CanMove();
}

void ActorMoveCmpt::UpdatePathMoveStep() {
  CheckTeamBackupPath();
  if (IsMoveFinished()) return m_actor.SendStateEvent(ActorStateEvent::Actor_StopMove);
  ActorEntityHelper::TryMoveState(m_actor);
  MoveByPathList(StepLength());
}

bool ActorMoveCmpt::StartPathMoveStep() {
  CheckTeamBackupPath();
  if (IsMoveFinished()) return false;
  MoveByPathList(StepLength());
  return true;
}

// When a player is out, the monsters on that player's path turn to another player's path.
void ActorMoveCmpt::CheckTeamBackupPath() {
  if (!m_curMoveCmptParam || m_curMoveCmptParam->m_teamBackUpPathId == 0) return;
  if (!m_actor.OwnPlayer->IsVeryDead()) return;
  MoveCmptParam& param = *m_curMoveCmptParam;
  // Asks for as many points as the actor had left, at least one, so it joins the other path about
  // as far from the end as it was on its own.
  ActorPathHelper::ChangeToTeamBackupPath(Context(), param.m_teamBackUpPathId, std::max(1, m_movePath.Count()),
                                          param.movePath);
  m_movePath = param.movePath;
  // Zero marks the change as done; otherwise the list would be filled again in each step and the
  // actor would never get on.
  param.m_teamBackUpPathId = 0;
}

FP ActorMoveCmpt::StepLength() const {
  const ActorAttrData& attr = m_actor.Data->AttrData();
  const ParamConfigMgr& params = Context().cfg->Param;
  const FP rate = TSMath::Clamp(attr.MoveSpeedAddRate, params.MoveSpeedRatioMin(), params.MoveSpeedRatioMax());
  // Speed 2 with a rate of 0.5 inside the limits gives 2 * 1.5 / 30 = 0.1 for a frame of 1/30
  // second.
  return attr.MoveSpeed * (1 + rate) * Context().deltaTime;
}

void ActorMoveCmpt::MoveByPathList(FP distance) {
  int32_t points = 0;
  do {
    if (m_movePath.Empty()) return;
    TSVector pos = m_actor.Position();
    const TSVector offset = m_movePath[0] - pos;
    if (WalkToNextPoint(pos, offset, distance)) {
      m_movePath.RemoveAt(0);
      const bool isPath = m_curMoveCmptParam && m_curMoveCmptParam->moveType == ActorMoveType::MovePath;
      if (isPath && m_movePath.Empty() && m_nextPathID != 0) JumpToNextPath(pos);
    }
    // `offset` is still the leg just walked, even after a jump, so the actor keeps that leg's
    // direction until the next step.
    ActorPathHelper::CalcMoveForwardAndDir(m_actor, pos, offset);
    m_actor.transform.SetPosition(pos);
  } while (distance > MoveUtil::Reached && ++points < MoveUtil::MostPoints);
}

// Whether the actor gets to the next point. A point that is reached already costs no distance.
bool ActorMoveCmpt::WalkToNextPoint(TSVector& pos, TSVector offset, FP& distance) {
  const FP length = offset.magnitude();
  if (length <= MoveUtil::Reached) {
    m_moveDis += MoveUtil::Reached;
  } else if (distance < length) {
    pos += offset / length * distance;
    m_moveDis += distance;
    distance = FP::Zero;
    return false;
  } else {
    m_moveDis += length;
    distance -= length;
  }
  pos = m_movePath[0];
  return true;
}

void ActorMoveCmpt::JumpToNextPath(TSVector& pos) {
  const uint32_t last = std::exchange(m_curPathID, m_nextPathID);
  RebuildMovePath();
  const MoveCmptParam& param = *m_curMoveCmptParam;
  param.m_onJumpPoint(last, m_curPathID, pos, m_actor.Position(), param.m_isForward);
  // Takes over the new place, or MoveByPathList() would set the actor back to the end of the old
  // path.
  pos = m_actor.Position();
  m_allNextMovePathCnt = std::max(0, m_allNextMovePathCnt - 1);
  m_moveDis = FP::Zero;
}

// Puts the actor at the head of the path. Where there is no such path the actor stays, and waits for ever.
void ActorMoveCmpt::RebuildMovePath() {
  const bool isForward = m_curMoveCmptParam->m_isForward;
  const PathFlip flip = FlipOf(m_actor);
  m_movePath.Clear();
  TSVector start;
  // `m_nextPathID` keeps its value here, so IsMoveFinished() stays false while the empty list
  // gives nothing to walk: no stop event is sent.
  if (!ActorPathHelper::GetStartPos(Context(), m_curPathID, isForward, flip, start)) return;
  m_actor.transform.SetPosition(start);
  ActorPathHelper::BuildConfigPathList(Context(), m_movePath, m_curPathID, start, isForward, m_nextPathID, flip);
}

void ActorMoveCmpt::SetForwardToTarget(TSVector target) {
  const TSVector way = MoveUtil::GetXZForward(target, m_actor.Position());
  // A target almost underfoot gives no usable direction, so the actor keeps the one it has.
  if (way.sqrMagnitude() <= MoveUtil::Reached) return;
  m_actor.transform.SetForwardNormal(TSVecterNormalizeUtil::TSVectorNormalized(way));
}

void ActorMoveCmpt::MoveToGround() {
  const TSVector pos = m_actor.Position();
  m_actor.transform.SetPosition({pos.x, MoveUtil::GroundHeight, pos.z});
}

// Compares with the place one whole `dir` ahead, not with the start.
bool ActorMoveCmpt::StartTranslateDir(TSVector dir, FP dist) {
  const TSVector start = m_actor.Position();
  TSVector pos = start + dir * dist;
  pos.y = MoveUtil::GroundHeight;
  m_actor.transform.SetPosition(pos);
  // For an actor on the ground and a level `dir` of length 1, `dist` 1 gives false and `dist` 2
  // gives true.
  return !(pos == start + dir);
}

}  // namespace BattleCore
