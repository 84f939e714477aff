// The task of most monsters: walk the path, look out for pets and heroes, and stop to attack them.
#pragma once

#include "battle/ai/ai_base_task.h"
#include "battle/move/move_cmpt_param.h"

namespace BattleCore {

class MonsterEntity;

class AIPathActorTask : public AIBaseTask {
 protected:
  void OnInit() override;
  bool OnEnter() override;
  void OnUpdate() override;
  void OnExit() override { ExitChildren(); }

 private:
  void InitMovePath(MonsterEntity& monster);
  void OnJumpPoint(uint32_t lastPathID, uint32_t curPathID, TSVector before, TSVector after, bool isForward);
  void ChooseTarget();
  void ChooseHero();
  // Whether the actor stands still for a skill, even if the skill doesn't start.
  bool Attack();

  MonsterEntity* m_monster = nullptr;  // the owner; null when it isn't a monster
  const AISearchTargetConfig* m_searchTargetConfig = nullptr;
  MoveCmptParam m_moveParam;
  FP m_endWaitTime;
};

}  // namespace BattleCore
