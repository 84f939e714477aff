// Walks an actor through points, at its speed. When a monster path ends, the actor goes on at the head of the path
// that follows.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/move/actor_path_helper.h"

namespace BattleCore {

class ActorMoveCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // Begins a walk to the points of `moveParam`. With `updateBySelf` it goes on each frame, else only in
  // UpdateMovePath(). Does nothing to an actor that can't walk now.
  void StartMoveToPos(MoveCmptParam& moveParam, bool updateBySelf);
  // Sets the actor on a monster path. Unlike StartMoveToPos() it doesn't ask whether the actor can walk now.
  void InitMovePath(MoveCmptParam& moveParam, uint32_t curPathID, uint32_t nextPathID, bool updateBySelf);
  void UpdateMovePath();
  // Walks as far as one frame allows, for skills, whatever state the actor is in. False at the end of the way.
  bool StartPathMoveStep();

  bool GetActorCtrlMoveState() const { return m_haveTargetPos; }
  bool IsMoveFinished() const { return m_movePath.Empty() && m_nextPathID == 0; }
  int32_t GetCurMovePathCount() const { return m_movePath.Count(); }
  // The points that are left, with those of all paths that follow.
  int32_t GetRealMovecPathCount() const { return m_movePath.Count() + m_allNextMovePathCnt; }
  FP GetMoveDistance() const { return m_moveDis; }  // on the current path
  // The next point to walk to; the origin when there is none.
  TSVector GetNextTargetPos() const { return m_movePath.Empty() ? TSVector::zero : m_movePath[0]; }

  void SetForwardToTarget(TSVector target);
  void MoveToGround();
  bool StartTranslateDir(TSVector dir, FP dist);

 protected:
  void Awake() override;
  void FixedUpdate(FP deltaTime) override;

 private:
  void CtrlMoveToPos(MoveCmptParam& moveParam) { StartMoveToPos(moveParam, true); }
  void OnActorCtrlMove(bool move);
  bool CanMoveOnCurrState() const;
  void UpdatePathMoveStep();
  void CheckTeamBackupPath();
  FP StepLength() const;
  void MoveByPathList(FP distance);
  bool WalkToNextPoint(TSVector& pos, TSVector offset, FP& distance);
  void JumpToNextPath(TSVector& pos);
  void RebuildMovePath();
  void InitMovePathInfo();

  MoveCmptParam* m_curMoveCmptParam = nullptr;
  OrderedList<TSVector> m_movePath;
  bool m_haveTargetPos = false;
  FP m_moveDis;
  bool m_updateBySelf = true;
  uint32_t m_curPathID = 0;
  uint32_t m_nextPathID = 0;
  int32_t m_allNextMovePathCnt = 0;
};

}  // namespace BattleCore
