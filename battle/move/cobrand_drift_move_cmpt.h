// The hero of the drift mode: carried forward all the time, steered sideways by the player.
#pragma once

#include "battle/move/actor_move_cmpt.h"

namespace BattleCore {

class CobrandDriftMoveCmpt : public ActorMoveCmpt {
 public:
  using ActorMoveCmpt::ActorMoveCmpt;

  void ChangeDriftMoveState(bool isForwardMove);

 protected:
  void Awake() override;
  void FixedUpdate(FP deltaTime) override;

 private:
  void OnCtrlMoveDir(bool move, uint32_t moveValue);
  void UpdateDirMoveDictance(FP step);

  bool m_movingForward = false;
  bool m_haveDirMove = false;
  FP m_moveDisTouch;  // the stick's share to the side: -1 is left, 1 is right
};

}  // namespace BattleCore
