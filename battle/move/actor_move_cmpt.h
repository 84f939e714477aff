// Walks an actor through points, at its speed. When a monster path ends it goes on at the head of the one that
// follows.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/move/actor_path_helper.h"

namespace BattleCore {

class ActorMoveCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // A walk that runs by itself each frame, or that waits for UpdateMovePath calls. Nothing happens to an actor
  // that can't walk now.
  void StartMoveToPos(MoveCmptParam& moveParam, bool updateBySelf);
  // A walk along a monster path, which starts at once.
  void InitMovePath(MoveCmptParam& moveParam, uint32_t curPathID, uint32_t nextPathID, bool updateBySelf);
  void UpdateMovePath();
  // One frame's walk for skills, whatever state the actor is in. False at the end of the way.
  bool StartPathMoveStep();

  bool GetActorCtrlMoveState() const { return m_haveTargetPos; }
  bool IsMoveFinished() const { return m_movePath.Empty() && m_nextPathID == 0; }
  int32_t GetCurMovePathCount() const { return m_movePath.Count(); }
  // With the points of all paths that follow.
  int32_t GetRealMovecPathCount() const { return m_movePath.Count() + m_allNextMovePathCnt; }
  FP GetMoveDistance() const { return m_moveDis; }  // on the current path
  // The origin when there is none.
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
