// Tasks that do something: walk, attack, wait, play skills.
#pragma once

#include "battle/ai/ai_base_task.h"
#include "battle/move/move_cmpt_param.h"

namespace BattleCore {

// Gives the actor a path of points. Its movement component walks it.
class AIMovePathTask : public AIBaseTask {
 protected:
  bool OnEnter() override;
  void OnUpdate() override;

  // Takes the points of the table, or else those of the monster's path, without mirroring them.
  void FillPoints();

  MoveCmptParam m_moveParmam;
};

// Walks through its points again and again, while its children run.
class AICircleMoveTask : public AIMovePathTask {
 protected:
  void OnInit() override;
  bool OnEnter() override;
  void OnUpdate() override;
  void OnExit() override { ExitChildren(); }
};

// Plays a skill as long as the target is near. A monster stands still meanwhile.
class AIAttackTask : public AIBaseTask {
 protected:
  bool OnEnter() override;
  void OnUpdate() override;
  void OnExit() override;

 private:
  bool IsInRange() const;
  void SendCtrlMove(bool move);
};

class AIWaitTask : public AIBaseTask {
 protected:
  bool OnEnter() override;
  void OnUpdate() override;

 private:
  FP m_endTime;
};

class AIMoveFullPathTask : public AIBaseTask {};

// Plays a skill at an interval. It never counts as running: only parents that update all their children drive it.
class AIActorPlaySkill : public AIBaseTask {
 protected:
  void OnInit() override;
  bool OnEnter() override;
  void OnUpdate() override;

 private:
  bool m_valid = false;
  FP m_nextPlayTime;
};

// Plays one of five skills, drawn by weight, at random times.
class AIActorRandomTimePlaySkill : public AIBaseTask {
 protected:
  void OnInit() override;
  void OnUpdate() override;

 private:
  void Schedule(FP extra);
  int32_t DrawSkillIdx();

  FP m_nextPlayTime;
};

}  // namespace BattleCore
