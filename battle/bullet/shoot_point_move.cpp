// The place of a shoot point, its movement and its size.
#include "base/format.h"
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/ts_math.h"
#include "battle/num/ts_quaternion.h"
#include "battle/search/find_target_helper.h"

namespace BattleCore {

// Brings the movement back to its starting state. m_updateMove stays null for a point that neither
// moves nor changes its size, and it is up to the BindPosition functions to set it.
void ShootPointBullet::ResetMove() {
  m_updateMove = nullptr;
  m_bindActor = {};
  m_rotateDegree = m_scaleCurNum = m_scaleRunTime = FP::Zero;
  // Must be emptied, since RotateDirection works out this direction only when there is none yet.
  m_rotParam.reset();
  m_curSpeedDire = 1;
  m_curBacktrackCnt = 0;
  m_needBacktrackKeep = m_isMaxBacktrackCnt = m_isReverseBacktrack = false;
  m_lastBacktrackKeepTime = FP::Zero;
}

// Places the point relative to an actor: works out the direction, then the first position, then
// the function that moves it on. If there is no actor to follow, it ends after the direction,
// without movement or scaling.
void ShootPointBullet::BindPosition(const CreateShootPointBulletParam& param) {
  const SkillShootPointPosition& place = m_elemData->m_position;
  const ActorRef target = param.bindEntity;
  ActorRef followed = target;
  TSVector forward = TSVector::forward;
  bool looksAtInit = false;
  switch (place.m_type) {
    case SkillElemPositionType::FromScreenCenter:
      SetCenter(Context().logic->GetScreenCenter() + place.m_posOffset);
      // This centre is final only without a bound actor; with one, FirstPosition replaces it
      // below.
      break;
    case SkillElemPositionType::FromTarget:
      looksAtInit = param.IsInitFaward;
      if (looksAtInit) forward = param.initForward;
      break;
    case SkillElemPositionType::FromCaster:
      followed = m_caster;
      looksAtInit = place.InitFollowTragetType == SkillShootPointInitForwardType::InitForward;
      forward = ForwardOnCaster(param);
      break;
    // Besides the report, this drops the actor, so the point gets a direction but no place.
    default: Context().Report(ReportLevel::Fatal, Format("invalid pos type: {0}", place.m_type)); followed = {};
  }
  // Both options need a target and override the direction chosen above. If both are set, the fixed
  // x wins, here as in FirstPosition.
  if (target && place.m_fixXByEnemyPos) {
    forward = TSVector::forward;
  } else if (target && place.m_horizontalMid) {
    forward = TSVector::right;
  }
  // Comes before ChooseMove, which may replace this direction with a turned one.
  SetForward(forward);
  if (!followed) return;
  SetCenter(FirstPosition(*followed, target));
  m_curScaleParam = &place.m_ScaleParam;
  m_bindActor = followed;
  // The angle of the initial direction counts only if the point was told to look that way;
  // otherwise a rotation starts from its configured angle alone.
  ChooseMove(looksAtInit ? TSQuaternionUtil::DirToYAxisDegree(param.initForward) : FP::Zero);
  m_attrSkillRange = ActorAttrHelper::GetFinalAttr(m_caster, ActorAttrDataType::SkillRange, m_skillId);
}

// A shoot point that should look at a target, but has none, looks ahead.
TSVector ShootPointBullet::ForwardOnCaster(const CreateShootPointBulletParam& param) const {
  const SkillShootPointPosition& place = m_elemData->m_position;
  switch (place.InitFollowTragetType) {
    case SkillShootPointInitForwardType::ForwardTarget:
      if (!param.bindEntity) break;
      // Runs from the muzzle position to the target's breast. It is neither flattened nor
      // normalized.
      return param.bindEntity->DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_BREAST) -
             m_caster->DmPoint->GetDummyPosition(place.m_shootPoint, place.m_posOffset, place.m_isGlobalPos);
    case SkillShootPointInitForwardType::TSVectorForward: return TSVector::forward;
    case SkillShootPointInitForwardType::InitForward: return param.initForward;
    case SkillShootPointInitForwardType::CasterForward: break;
  }
  return m_caster->Forward();
}

TSVector ShootPointBullet::FirstPosition(const ActorEntity& followed, ActorRef target) const {
  const SkillShootPointPosition& place = m_elemData->m_position;
  // With this rotate type the point circles the caster, while the followed actor only gives the
  // direction in which the circle starts.
  const bool isAtCaster = place.m_rotateType == SkillShootPointRotateType::FollowTarget;
  TSVector pos = (isAtCaster ? *m_caster : followed).DmPoint->GetDummyPosition(place, place.m_posOffset);
  if (target && place.m_fixXByEnemyPos) {
    pos.x = target->Position().x;
  } else if (target && place.m_horizontalMid) {
    pos.x = place.m_posOffset.x;
  }
  // Applied after x was replaced, so the shift towards the shoot target can move x again.
  return TowardsShootTarget(pos, followed);
}

TSVector ShootPointBullet::TowardsShootTarget(TSVector pos, const ActorEntity& actor) const {
  const FP offset = m_elemData->m_position.m_toTargetOffset;
  const ActorRef aim = actor.ShootTarget();
  if (!aim || offset <= FP::EN3) return pos;
  const TSVector breast = aim->DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_BREAST);
  // Goes a fixed distance and doesn't stop at the target. From the origin to a breast at (0, 3,
  // 4), an offset of 2 gives (0, 1.2, 1.6); an offset above 5 would end up behind it.
  return pos + (breast - pos).normalized() * offset;
}

// Picks the update function for the move type and prepares the state which that function reads.
void ShootPointBullet::ChooseMove(FP startAngle) {
  const SkillShootPointPosition& place = m_elemData->m_position;
  switch (place.m_moveType) {
    case SkillShootPointPosMoveType::WorldStatic:
      if (place.m_trunDegree != FP::Zero) {
        // Turns from the caster's own forward, so the direction set before is lost. With 0 degrees
        // that direction stays.
        SetForward(TSQuaternionUtil::RotateYAxis(m_caster->Forward(), place.m_trunDegree));
      }
      if (place.m_ScaleParam.m_ScaleRotateType != SkillScaleType::NO_SCALE) {
        m_updateMove = &ShootPointBullet::UpdateWorldStatic;
      }
      break;
    case SkillShootPointPosMoveType::FollowActor: m_updateMove = &ShootPointBullet::UpdateFollowActor; break;
    case SkillShootPointPosMoveType::FollowActorRotate:
      BeginRotate();
      m_rotateDegree = place.m_rotateParma.m_initRotate + startAngle;
      if (place.m_rotateParma.m_exParam.m_distType == SkillShootPointDistType::MoveOnce) {
        BeginDistance();
        m_updateMove = &ShootPointBullet::UpdateFollowRotateActorEx;
      } else {
        m_updateMove = &ShootPointBullet::UpdateFollowRotateActor;
      }
      break;
    case SkillShootPointPosMoveType::FollowTargetRotate:
      m_curState = TurnState::SearchTarget;
      // The time limit of the search runs from here, as if a target had just been reached.
      m_arriveTargetTime = Context().time;
      m_newForward = TSVector::zero;
      m_updateMove = &ShootPointBullet::UpdateFollowTargetRotate;
      break;
    // These two are set up by the other BindPosition; a point placed through an actor stands still
    // with them.
    case SkillShootPointPosMoveType::FollowBulletRotate:
    case SkillShootPointPosMoveType::WorldStaticRotate: break;
  }
}

// Places the point at a given position, without an actor. It can circle a bullet or a fixed place,
// grow where it stands, or do nothing at all.
void ShootPointBullet::BindPosition(TSVector initPos, TSVector forward) {
  const SkillShootPointPosition& place = m_elemData->m_position;
  SetCenter(initPos);
  SetForward(forward);
  const bool isAroundBullet = m_bindBullet && place.m_moveType == SkillShootPointPosMoveType::FollowBulletRotate;
  const bool isAroundPlace = place.m_type == SkillElemPositionType::FromScreenCenter &&
                             place.m_moveType == SkillShootPointPosMoveType::WorldStaticRotate;
  if (!isAroundBullet && !isAroundPlace) {
    m_curScaleParam = &place.m_ScaleParam;
    if (m_curScaleParam->m_ScaleRotateType != SkillScaleType::NO_SCALE) {
      m_updateMove = &ShootPointBullet::UpdateWorldStatic;
    }
    return;
  }
  BeginRotate();
  // Circling without an actor works with a fixed distance only. With another distance type the
  // point stays at initPos and gets no update function.
  if (place.m_rotateParma.m_exParam.m_distType != SkillShootPointDistType::FixedDist) return;
  m_rotateDegree = place.m_rotateParma.m_initRotate + TSQuaternionUtil::DirToYAxisDegree(forward);
  m_updateMove =
      isAroundBullet ? &ShootPointBullet::UpdateFollowBulletRotate : &ShootPointBullet::UpdateWorldStaticRotate;
}

void ShootPointBullet::BeginRotate() {
  const SkillShootPointRotateParam& rotate = m_elemData->m_position.m_rotateParma;
  if (rotate.m_isRotateBacktrackLoop) {
    m_curTotalChangeDegree = FP::Zero;
    m_curRotateSpeedFoward = 1;
  }
  m_startRotateTime = Context().time + rotate.m_delayRotateTime;
  // Lets the first update place the point even while the delay is still running.
  m_init = false;
}

// Prepares the way between the two distances, which may lead outward or inward. From 5 to 2 the
// limits are 2 and 5, the direction is -1 and m_isReverseBacktrack is true, which tells CheckGoal
// that inward is the way to the goal.
void ShootPointBullet::BeginDistance() {
  const SkillShootPointRotateParam& rotate = m_elemData->m_position.m_rotateParma;
  const FP start = rotate.m_distance, goal = rotate.m_exParam.m_targetDis;
  m_needUpdateDis = true;
  m_outDis = TSMath::Max(start, goal);
  m_inDis = TSMath::Min(start, goal);
  m_lastDis = start;
  m_curSpeed = rotate.m_exParam.m_initSpeed;
  m_isReverseBacktrack = start > goal;
  m_curSpeedDire = m_isReverseBacktrack ? -1 : 1;
}

// The function for the centre moves along, but always looks up the field.
void ShootPointBullet::SetCenter(TSVector center) {
  m_damageFunc.SetPosition(center);
  m_centerDamageFunc.SetPosition(center);
  transform.SetPosition(center);
}

void ShootPointBullet::SetForward(TSVector forward) {
  m_damageFunc.SetForward(forward);
  transform.SetForward(forward);
}

// Changes the size in phases measured by m_scaleRunTime. With no delay, a duration of 2, a
// re-entry delay of 1 and a speed of 0.5, an out-and-in shape grows to 1 until time 2, holds until
// 3 and shrinks back until 5. Then it starts again if it loops, or keeps its size.
void ShootPointBullet::SetScale(FP deltaTime) {
  if (!m_curScaleParam || m_curScaleParam->m_ScaleRotateType == SkillScaleType::NO_SCALE) return;
  const SkillShootPointScaleParam& scale = *m_curScaleParam;
  m_scaleRunTime += deltaTime;
  // The delay is part of the same clock: a delay of 1 and a duration of 3 leave 2 for growing.
  if (m_scaleRunTime < scale.m_delayTimeScale) return;
  const auto grow = [&](FP speed) {
    m_scaleCurNum += speed * deltaTime;
    m_damageFunc.SetScale(m_scaleCurNum);
  };
  const bool isInward = scale.m_ScaleRotateType == SkillScaleType::SCALE_IN_WARD;
  // A duration of zero means that it goes on without end, so the later phases are never reached.
  if (scale.m_durationTimeScale == FP::Zero || m_scaleRunTime < scale.m_durationTimeScale) {
    return grow(isInward ? -scale.m_movescaleSpeed : scale.m_movescaleSpeed);
  }
  if (scale.m_ScaleRotateType == SkillScaleType::SCALE_OUT_INT_WARD) {
    const FP turnTime = scale.m_durationTimeScale + scale.m_reentryDelayTime;
    if (m_scaleRunTime < turnTime) return;
    if (m_scaleRunTime < turnTime + scale.m_durationTimeScale) return grow(-scale.m_movescaleSpeed);
  }
  if (scale.m_LoopScale) m_scaleRunTime = m_scaleCurNum = FP::Zero;
}

void ShootPointBullet::SetEffectScale() {
  // Read again at each call, so a range that changes during the point's life shows in the effect.
  m_attrSkillRange = ActorAttrHelper::GetFinalAttr(m_caster, ActorAttrDataType::SkillRange, m_skillId);
  // The values are shares on top of the full size: a range of 0.2 and a buff of 0.1 give 1.3.
  FP size = 1 + m_attrSkillRange + m_buffImpactScale;
  const bool grows = m_curScaleParam && m_curScaleParam->m_ScaleRotateType != SkillScaleType::NO_SCALE;
  // Without this option only the hit shape grows and the visible effect keeps its size.
  if (grows && m_curScaleParam->m_effectfollowScale) size += m_scaleCurNum;
  const SkillEffectInfo& effect = m_elemData->m_effectInfo;
  if (effect.m_scaleType == ScaleType::SCALE_SINGE) {
    transform.SetScale({effect.m_scaleX * size, effect.m_scaleY * size, effect.m_scaleZ * size});
  } else {
    transform.SetScale(effect.m_scale * size);
  }
}

bool ShootPointBullet::UpdateWorldStatic(FP deltaTime) {
  // Must come first: SetEffectScale reads the m_scaleCurNum that is changed here.
  SetScale(deltaTime);
  SetEffectScale();
  return true;
}

bool ShootPointBullet::UpdateFollowActor(FP deltaTime) {
  // False tells the caller that the actor to follow is gone; the other update functions use it in
  // the same way.
  if (!m_bindActor) return false;
  const SkillShootPointPosition& place = m_elemData->m_position;
  SetCenter(m_bindActor->DmPoint->GetDummyPosition(place, place.m_posOffset));
  SetForward(m_bindActor->Forward());
  return UpdateWorldStatic(deltaTime);
}

bool ShootPointBullet::UpdateFollowRotateActor(FP deltaTime) {
  return UpdateRotate(deltaTime, m_elemData->m_position.m_rotateParma.m_distance);
}

// It is placed in its first frame even if it has to wait before it turns.
bool ShootPointBullet::WaitsToRotate() const { return m_init && m_startRotateTime > Context().time; }

// Advances the angle by one step and, for a loop, swings back after enough degrees. With a
// condition of 90 and steps of 40 it turns round after the third step, at 120, since the excess
// isn't carried over.
void ShootPointBullet::Turn(FP deltaTime) {
  const SkillShootPointRotateParam& rotate = m_elemData->m_position.m_rotateParma;
  m_init = true;
  const FP step = m_curRotateSpeedFoward * rotate.m_moveRotateSpeed * deltaTime;
  m_rotateDegree -= step;
  if (!rotate.m_isRotateBacktrackLoop) return;
  m_curTotalChangeDegree += FP::Abs(step);
  if (m_curTotalChangeDegree < rotate.m_rotateBackCondition) return;
  m_curTotalChangeDegree = FP::Zero;
  m_curRotateSpeedFoward = -m_curRotateSpeedFoward;
}

void ShootPointBullet::PlaceAround(TSVector base, TSVector direction, FP distance, FP deltaTime) {
  // The direction isn't normalized here, so its length multiplies the distance: a length of 2 at
  // distance 3 puts the point 6 away.
  SetCenter(base + direction * distance);
  SetForward(direction);
  UpdateWorldStatic(deltaTime);
}

bool ShootPointBullet::UpdateRotate(FP deltaTime, FP distance) {
  if (WaitsToRotate()) return true;
  const SkillShootPointPosition& place = m_elemData->m_position;
  const bool isAroundCaster = place.m_rotateType == SkillShootPointRotateType::FollowTarget;
  const ActorRef middle = isAroundCaster ? m_caster : m_bindActor;
  if (!middle) return false;
  // Remains is used because, on a circle around the caster, nothing above has checked that the
  // bound actor is still there.
  const TSVector base =
      TowardsShootTarget(middle->DmPoint->GetDummyPosition(place, place.m_posOffset), *m_bindActor.Remains());
  // Comes before RotateDirection, which reads the new angle.
  Turn(deltaTime);
  PlaceAround(base, RotateDirection(), distance, deltaTime);
  return true;
}

TSVector ShootPointBullet::RotateDirection() {
  TSVector from = TSVector::forward;
  switch (m_elemData->m_position.m_rotateType) {
    // Read anew at each update, so the point swings along when the caster turns.
    case SkillShootPointRotateType::FollowCaster: from = m_caster.Remains()->Forward(); break;
    case SkillShootPointRotateType::BaseOnInitAngle: from = m_initForward; break;
    case SkillShootPointRotateType::FollowTarget:
      // Worked out once and then kept, so the circle doesn't shift when the actors move later.
      if (!m_rotParam) m_rotParam = m_bindActor.Remains()->Position() - m_caster->Position();
      from = *m_rotParam;
      break;
    case SkillShootPointRotateType::DontFollowCaster: break;
  }
  return TSQuaternionUtil::RotateYAxis(from, m_rotateDegree);
}

bool ShootPointBullet::UpdateWorldStaticRotate(FP deltaTime) {
  if (WaitsToRotate()) return true;
  Turn(deltaTime);
  const SkillShootPointPosition& place = m_elemData->m_position;
  PlaceAround(Context().logic->GetScreenCenter() + place.m_posOffset,
              TSQuaternionUtil::RotateYAxis(TSVector::forward, m_rotateDegree), place.m_rotateParma.m_distance,
              deltaTime);
  return true;
}

bool ShootPointBullet::UpdateFollowBulletRotate(FP deltaTime) {
  // Tested before the bullet, so a point that is still waiting returns true even if its bullet has
  // gone.
  if (WaitsToRotate()) return true;
  if (!m_bindBullet) return false;
  Turn(deltaTime);
  const SkillShootPointPosition& place = m_elemData->m_position;
  PlaceAround(m_bindBullet->transform.Position() + place.m_posOffset,
              TSQuaternionUtil::RotateYAxis(TSVector::forward, m_rotateDegree), place.m_rotateParma.m_distance,
              deltaTime);
  return true;
}

// Circles while the distance runs between its two ends. When the distance rests, for a pause or
// for good, the circling goes on at m_lastDis.
bool ShootPointBullet::UpdateFollowRotateActorEx(FP deltaTime) {
  CheckPause();
  if (!m_needUpdateDis) return UpdateRotate(deltaTime, m_lastDis);
  const FP distance = TSMath::Clamp(m_lastDis + m_curSpeed * m_curSpeedDire * deltaTime, m_inDis, m_outDis);
  if (!UpdateRotate(deltaTime, distance)) return false;
  // Stored only after the update succeeded, so a lost actor leaves distance and speed unchanged.
  m_lastDis = distance;
  // The sign follows the direction: an acceleration of 2 over 0.5 adds 1 to the speed on the way
  // outward and takes 1 off on the way inward.
  m_curSpeed += m_elemData->m_position.m_rotateParma.m_exParam.m_acceleration * m_curSpeedDire * deltaTime;
  CheckGoal(distance);
  return true;
}

// At either end of its way it may pause before it turns back.
void ShootPointBullet::CheckPause() {
  const SkillShootPointRotateExParam& param = m_elemData->m_position.m_rotateParma.m_exParam;
  const SkillShootPointBacktrackParam& back = param.m_backtrackParam;
  if (!param.m_isBacktrackLoop || m_isMaxBacktrackCnt) return;
  // With this option there is no pause before the first turn; without it the point may rest at its
  // starting distance.
  if (back.m_isFirstScaleNoKeep && m_curBacktrackCnt == 0) return;
  // Moving outward means that it stands at the inner end, so the pause for the smaller distance
  // applies.
  const FP pause = m_curSpeedDire == 1 ? back.m_minValKeepTime : back.m_maxValKeepTime;
  // m_needBacktrackKeep marks the pause at this end as taken, so it doesn't begin again once it is
  // over. CheckGoal clears the mark at the next turn.
  if (!m_needBacktrackKeep && m_needUpdateDis && pause > FP::Zero) {
    m_needBacktrackKeep = true;
    m_needUpdateDis = false;
    m_lastBacktrackKeepTime = Context().time;
  }
  if (!m_needUpdateDis && m_lastBacktrackKeepTime + pause <= Context().time) m_needUpdateDis = true;
}

void ShootPointBullet::CheckGoal(FP distance) {
  const SkillShootPointRotateParam& rotate = m_elemData->m_position.m_rotateParma;
  const SkillShootPointRotateExParam& param = rotate.m_exParam;
  // Here outbound means towards m_targetDis, whether that is farther out or nearer. On a way from
  // 5 to 2, direction -1 is outbound with goal 2, and direction 1 leads back to 5.
  const bool isOutbound = (m_curSpeedDire == 1) != m_isReverseBacktrack;
  const FP goal = isOutbound ? param.m_targetDis : rotate.m_distance;
  const FP start = isOutbound ? rotate.m_distance : param.m_targetDis;
  if (!((start < goal && distance >= goal) || (start > goal && distance <= goal))) return;
  if (!param.m_isBacktrackLoop) {
    m_needUpdateDis = false;
    return;
  }
  m_needBacktrackKeep = false;
  m_curSpeedDire = -m_curSpeedDire;
  ++m_curBacktrackCnt;
  const uint32_t returns = param.m_backtrackParam.m_backtrackCnt;
  // Counts single ways: one return allows 2 * 1 + 1 = 3 of them, out, back and out again, so the
  // point ends at m_targetDis. Zero returns means no limit.
  if (returns == 0 || m_curBacktrackCnt < 2 * returns + 1) return;
  // Without this mark CheckPause would take the stop for a pause and set the distance moving
  // again.
  m_isMaxBacktrackCnt = true;
  m_needUpdateDis = false;
}

bool ShootPointBullet::UpdateFollowTargetRotate(FP deltaTime) {
  switch (m_curState) {
    case TurnState::SearchTarget: SearchTurnTarget(); break;
    case TurnState::RotateTarget: TurnToTarget(deltaTime); break;
    // Takes one update of its own and starts the time limit afresh, so each target reached allows
    // another search.
    case TurnState::ArriveTarget:
      m_curState = TurnState::SearchTarget;
      m_arriveTargetTime = Context().time;
      break;
  }
  return true;
}

// It looks for the next target only for a limited time.
void ShootPointBullet::SearchTurnTarget() {
  const SkillShootPointTargetRotateParam& turn = m_elemData->m_position.m_targetRotateParma;
  if (!m_caster || Context().time >= m_arriveTargetTime + turn.m_interval) return;
  Scratch<ActorEntity*> found(Context().pools);
  Context().actorMgr->FindTarget().FindTargetBySeleEnemyParam({.caster = *m_caster,
                                                               .centerPos = m_caster->Position(),
                                                               .param = turn.m_searchTargetParam,
                                                               .skillId = m_skillId,
                                                               .subSkillId = m_source.m_subSkillld,
                                                               .forSkillTarget = true},
                                                              *found);
  if (found->Empty()) return;
  // The direction is fixed at this moment. If the target moves on, the turn still ends where it
  // stood.
  m_newForward = (*found)[0]->Position() - transform.Position();
  m_curState = TurnState::RotateTarget;
}

// Turns towards the greater or smaller angle, even if that is the longer way.
void ShootPointBullet::TurnToTarget(FP deltaTime) {
  const FP step = m_elemData->m_position.m_targetRotateParma.m_moveRotateSpeed * deltaTime;
  const FP now = TSQuaternionUtil::DirToYAxisDegree(transform.Forward());
  const FP wanted = TSQuaternionUtil::DirToYAxisDegree(m_newForward);
  // Snaps to the wanted direction when one step would reach it, or the point would swing back and
  // forth around it. The angles are compared as plain numbers, so 10 and 350 count as 340 apart.
  if (FP::Abs(now - wanted) <= step) {
    SetForward(m_newForward);
    m_curState = TurnState::ArriveTarget;
  } else {
    SetForward(TSQuaternionUtil::RotateYAxis(transform.Forward(), now > wanted ? step : -step));
  }
  UpdateWorldStatic(deltaTime);
}

}  // namespace BattleCore
