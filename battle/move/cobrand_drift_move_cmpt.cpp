/*
 * Moves an actor at a fixed speed: straight ahead while switched on, and sideways between two
 * limits by the stick. Its FixedUpdate() replaces the one of ActorMoveCmpt, so paths don't advance
 * by themselves here, though the base's events stay connected through Awake().
 */
#include "battle/move/cobrand_drift_move_cmpt.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/num/ts_math.h"

namespace BattleCore {
namespace {

constexpr FP kDriftSpeed = 3;
constexpr FP kLeftLimit = -3, kRightLimit = 3;

}  // namespace

void CobrandDriftMoveCmpt::Awake() {
  ActorMoveCmpt::Awake();
  if (ActorEntityHelper::IsPlayerActor(m_actor)) {
    m_actor.Event.ActorCtrlMoveDir.Add<&CobrandDriftMoveCmpt::OnCtrlMoveDir>(this);
  }
}

// `moveValue` is the angle of the stick, in hundredths of a degree: 0 is right.
void CobrandDriftMoveCmpt::OnCtrlMoveDir(bool move, uint32_t moveValue) {
  m_haveDirMove = move;
  // Only the sideways part of the stick counts: 0 gives 1, 9000 gives 0 and 18000 gives -1.
  if (move) m_moveDisTouch = TSMath::Cos(moveValue * FP::EN2 * TSMath::Deg2Rad);
}

void CobrandDriftMoveCmpt::FixedUpdate(FP deltaTime) {
  if (m_actor.IsDied()) return;
  const FP step = kDriftSpeed * deltaTime;
  if (m_movingForward) m_actor.transform.SetPosition(m_actor.Position() + step * TSVector::forward);
  if (m_haveDirMove) UpdateDirMoveDictance(step);
}

void CobrandDriftMoveCmpt::ChangeDriftMoveState(bool isForwardMove) {
  m_movingForward = isForwardMove;
  const ActorStateID state = m_actor.CurrState();
  if (isForwardMove && (state == ActorStateID::Appear || state == ActorStateID::Idle)) {
    ActorEntityHelper::TryMoveState(m_actor);
  } else if (!isForwardMove && state == ActorStateID::Move) {
    m_actor.SendStateEvent(ActorStateEvent::Actor_Arrived);
  }
}

// Way shorter than one step is not walked, so the hero stops a little before the limits.
void CobrandDriftMoveCmpt::UpdateDirMoveDictance(FP step) {
  if (!ActorEntityHelper::TryMoveState(m_actor)) return;
  const TSVector pos = m_actor.Position();
  const FP x = TSMath::Clamp(m_moveDisTouch + pos.x, kLeftLimit, kRightLimit);
  const TSVector way = TSVector(x, pos.y, pos.z) - pos;
  const FP length = way.magnitude();
  // The tilt sets the direction, not the speed. With a step of 0.1, a hero at x 2.95 pushed right
  // has only 0.05 to the limit and stays.
  if (length > step) m_actor.transform.SetPosition(pos + way / length * step);
}

}  // namespace BattleCore
