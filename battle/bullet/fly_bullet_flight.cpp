// How a fly bullet moves from frame to frame.
#include "base/format.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/config/config_set.h"
#include "battle/core/battle_config_data.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/move/entity_move_path_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/search/find_target_helper.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {

// Returning false ends the bullet, true keeps it for the next frame. The checks for its end come
// first, then the waiting states, then the movement. Changes of target and the shapes come last,
// since they work with the place that Move has reached.
bool FlyBullet::Update(FP, FP deltaTime) {
  if (HasLeftField()) return false;
  m_attrSkillRange = GetFinalAttr(ActorAttrDataType::SkillRange);
  // The scale starts from m_InitScale each time, so it doesn't build up over the frames. Bonuses
  // of 0.2, 0.1 and 0 give a factor of 1.3.
  if (!m_bulletData->m_bulletParabola.open) transform.SetScale(m_InitScale * GetBulletImpactScale());
  // After its arrival the bullet no longer moves or tests for direct hits. Only its shapes and
  // timed events go on until m_waitFreeTime has passed.
  if (m_reachDest) {
    if (Now() > m_waitFreeTime) return false;
    FireShootPoints();
    SendHitScenceEvent();
    return true;
  }
  if (m_isFlying) {
    // A flight time of zero means no such limit. This calls ReturnOnReached and not EndFlight, so
    // a bullet whose time is up doesn't turn back, even with m_needFlyBack.
    if (m_shootFlyTime != FP::Zero && Now() > m_startFlyTime + m_shootFlyTime) return ReturnOnReached();
    const FP longest =
        m_bulletData->m_dynamicLifeTime ? BattleCoreConfig::MaxDynamicBulletLife : BattleCoreConfig::MaxBulletLife;
    if (m_startFlyTime + longest < Now()) return false;
    // A pause after a hit skips the rest of the frame, shapes and events included. m_startFlyTime
    // isn't shifted, so the pause counts as flight time.
    if (m_hitStartFlyTime > Now()) return true;
  } else {
    if (Now() < m_startFlyTime) return true;
    m_isFlying = true;
    OnStartFly();
  }
  SendHitScenceEvent();

  Flight flight{.pos = transform.Position(), .vel = m_currFlyVel};
  if (m_parabolaSpeed <= FP::Zero) {
    const FP bonus = GetFinalAttr(ActorAttrDataType::BulletFlySpeed);
    const bool isChanged = bonus != FP::Zero || m_speedAtrrEffect != FP::Zero;
    // The old bonus is divided out before the new one goes in, as the stored velocity already
    // contains it. A speed of 12 with an old bonus of 0.2 and a new one of 0.5 becomes 12 * 1.5 /
    // 1.2 = 15.
    if (isChanged) flight.vel = flight.vel * (1 + bonus) / (1 + m_speedAtrrEffect);
    m_speedAtrrEffect = bonus;
  }
  const FP square = flight.vel.sqrMagnitude();
  // Bullets that circle may have no velocity of their own, because MoveAround turns their position
  // about the centre. Any other bullet would hang in place, so it ends.
  if (square < TSVector::ZeroEpsilonSq && m_flyMoveParam->m_flyBulletMoveType != FlyBulletMoveType::AroundFly) {
    Context().Report(ReportLevel::Warning, Format("fly bullet vel is zero. skillId:{0}", m_skillId));
    return false;
  }
  flight.speed = FP::Sqrt(square);
  flight.dir = square < FP::EN9 ? flight.vel : flight.vel * (FP::One / flight.speed);
  // This has to run before Move, which advances m_lastCheckPos. A change of speed by an area then
  // already counts in this frame.
  for (const BulletBeHitParam* area : m_allBulletBeHitParams) {
    CheckBulletBeHit(*area, m_lastCheckPos, flight.pos, flight.dir);
  }
  const Moved moved = Move(flight, deltaTime);
  // IsDone keeps the bullet but skips the rest of the frame. Only Ends returns false.
  if (moved != Moved::GoesOn) return moved == Moved::IsDone;

  const SkillBulletData& data = *m_bulletData;
  // With m_arriveChangeLockTarget a living target is kept until the bullet has reached it.
  const bool mayChangeTarget =
      !data.m_arriveChangeLockTarget || m_arriveLockTarget || ActorEntityHelper::IsDied(m_lockTarget);
  if (data.m_changeLockTargetInterval > FP::Zero && mayChangeTarget &&
      m_changeLockTargetTime + data.m_changeLockTargetInterval < Now()) {
    ChangeLockTarget();
  }
  if (data.m_arriveChangeLockTarget && m_lockTarget) {
    const FP radius = m_lockTarget->ConfigData.RuntimeCapusRadius;
    // Squares are compared, which saves a root: with a radius of 0.5, a distance of 0.4 counts as
    // arrival, as 0.16 <= 0.25. The flag is set anew in each such frame, so it is cleared when the
    // bullet leaves the target.
    m_arriveLockTarget = TSVector::DistanceSquare(flight.pos, m_lockTarget->Position()) <= radius * radius;
  }
  FireShootPoints();
  CheckSelfEvent(deltaTime);
  return true;
}

// Whether it has flown over the left or right edge, and no wall can turn it back any more.
bool FlyBullet::HasLeftField() const {
  if (m_bulletData->m_dontDestryOverLR) return false;
  if (GetFinalAttr(ActorAttrDataType::ChainCount) + m_bulletData->m_sceneReflectCount > m_hitSceneCount)
    return false;
  const FP x = transform.Position().x;
  // A bullet that is to come back may cross the edges, or it would be lost before it turns. The
  // others get a margin of 0.1.
  return !m_needFlyBack &&
         (x > BattleConfigData::SceneBoundaryRight + FP::EN1 || x < BattleConfigData::SceneBoundaryLeft - FP::EN1);
}

// The bullet, with its shapes, may stay for a while at the place where it has ended.
bool FlyBullet::ReturnOnReached() {
  // The mark is set even when false is returned. A stay of up to 0.001 counts as none.
  m_reachDest = true;
  if (m_bulletData->m_stopDurTime <= FP::EN3) return false;
  m_waitFreeTime = Now() + m_bulletData->m_stopDurTime;
  return true;
}

// Puts the bullet into the same state as ReturnOnReached, but with no stay: the first Update at a
// later time returns false.
void FlyBullet::MarkWaitDestroy() {
  m_reachDest = true;
  m_waitFreeTime = Now();
}

FlyBullet::Moved FlyBullet::EndFlight() {
  // Bullets that don't come back end here or start their stay. The others only set the flag, by
  // which Move chooses MoveBack from the next frame on.
  if (!m_needFlyBack) return ReturnOnReached() ? Moved::IsDone : Moved::Ends;
  m_isFlyBacking = m_isFlyDirChanged = true;
  return Moved::IsDone;
}

FlyBullet::Moved FlyBullet::Move(Flight& flight, FP deltaTime) {
  switch (m_flyMoveParam->m_flyBulletMoveType) {
    case FlyBulletMoveType::MoveBezier: return MoveBezier(flight);
    case FlyBulletMoveType::AroundFly: return MoveAround(flight, deltaTime);
    case FlyBulletMoveType::MovePath: return MovePath(flight, deltaTime);
    case FlyBulletMoveType::FixedPos: return MoveFixed(flight);
    default: break;
  }
  // A path component goes before both free flight and the way back.
  if (m_movePathCmpt) return MovePath(flight, deltaTime);
  return m_isFlyBacking ? MoveBack(flight, deltaTime) : MoveFree(flight, deltaTime);
}

// The direction comes from a formula of its own, which isn't exactly that of the curve.
FlyBullet::Moved FlyBullet::MoveBezier(Flight& flight) {
  // Runs from 0 to 1. With a start at 10 and a duration of 2, the time 10.5 gives 0.25. At 1 the
  // bullet ends at once, without the stay of ReturnOnReached.
  const FP t = (Now() - m_bezierRunTime) / m_bezierTime;
  if (t >= FP::One) return Moved::Ends;
  const TSVector &p0 = m_bezierPos, &p1 = m_firstPoint, &p2 = m_secondPoint;
  const FP forwardX = 1 - 2 * p0.x + 2 * p0.x * t + 2 * p1.x - 4 * t * p1.x + 2 * t * p2.x;
  const FP forwardZ = 1 - 2 * p0.z + 2 * p0.z * t + 2 * p1.z - 4 * t * p1.x + 2 * t * p2.z;
  // The result isn't used: a hit has its effects, but the bullet stays on its curve until the time
  // is over.
  CheckBulletHit(flight, m_isFlyBacking);
  m_lastCheckPos = flight.pos;
  // Blends the two legs and then the results, so the curve starts at p0, ends at p2 and is only
  // drawn towards p1. For x values of 0, 4 and 4 and t = 0.25 the legs give 1 and 4, and the
  // result is 1.75.
  flight.pos = TSVector::Lerp(TSVector::Lerp(p0, p1, t), TSVector::Lerp(p1, p2, t), t);
  SetPosition(flight.pos);
  m_isFlyDirChanged = true;
  ChangeFlyForward(TSVector(forwardX, 0, forwardZ).normalized());
  return Moved::GoesOn;
}

FlyBullet::Moved FlyBullet::MoveAround(const Flight& flight, FP deltaTime) {
  // Without a caster the centre stays where it was last.
  if (m_flyMoveParam->m_followCaster && m_caster) {
    m_aroundCenter = m_caster->Position() + m_bulletData->m_position.m_posOffset;
  }
  m_curAwaySpeed += m_flyMoveParam->m_awayAccel * deltaTime;
  const FP bonus = GetFinalAttr(ActorAttrDataType::BulletFlySpeed);
  const TSVector radial = transform.Position() - m_aroundCenter;
  const FP turn = m_flyMoveParam->m_fixDir * ((1 + bonus) / (1 + m_speedAtrrEffect)) * deltaTime;
  m_speedAtrrEffect = bonus;
  // The test may move or turn the flight, so it works on a copy. The circle itself isn't disturbed
  // by a hit.
  Flight swept = flight;
  CheckBulletHit(swept, m_isFlyBacking);
  m_lastCheckPos = swept.pos;
  // Only the outward part is stored as velocity. Update hands it back as flight.vel in the next
  // frame, where it widens the circle.
  m_currFlyVel = radial.normalized() * m_curAwaySpeed * (1 + m_bulletImpactSpeed);
  SetPosition(m_aroundCenter + TSQuaternionUtil::RotateYAxis(radial, turn) + flight.vel * deltaTime);
  m_isFlyDirChanged = true;
  ChangeFlyForward(m_currFlyVel);
  return Moved::GoesOn;
}

// The test for hits needs a direction, so it gets a very short way.
FlyBullet::Moved FlyBullet::MoveFixed(const Flight& flight) {
  Flight swept = flight;
  swept.pos += transform.Forward() * FP::EN4;
  CheckBulletHit(swept, m_isFlyBacking);
  // Takes the real place and not the shifted one, so the next test again has a way that isn't
  // zero. CheckBulletHit does nothing without a way.
  m_lastCheckPos = flight.pos;
  return Moved::GoesOn;
}

FlyBullet::Moved FlyBullet::MoveBack(Flight& flight, FP deltaTime) {
  // The way back uses the initial speed, not the one reached by acceleration. Areas and hit actors
  // still change it.
  const FP step = CalAfterHitActorSpeed(m_bulletData->m_initMoveSpeed) * deltaTime;
  const TSVector home = MoveUtil::GetXZForward(m_startPos, flight.pos);
  const FP distance = home.magnitude();
  // A step that would reach or pass the start ends the flight: with 0.2 left and a step of 0.3 the
  // bullet is home.
  if (distance <= step) return Moved::Ends;
  flight.dir = home / distance;
  CheckBulletHit(flight, true);
  // Keeps the place before the last one, which CheckBulltHit needs to see whether the lower edge
  // was crossed. So it must be set before m_lastCheckPos changes.
  m_viewLastPos2D = {m_lastCheckPos.x, m_lastCheckPos.z};
  m_lastCheckPos = flight.pos;
  flight.pos += flight.dir * step;
  SetPosition(flight.pos);
  ChangeFlyForward(flight.dir);
  return Moved::GoesOn;
}

// Whatever changes the speed is applied in each frame, to the speed of the last frame.
FlyBullet::Moved FlyBullet::MoveFree(Flight& flight, FP deltaTime) {
  // Taken before steering, which only changes the direction.
  const FP speed = CalAfterHitActorSpeed(flight.speed);
  Steer(flight, deltaTime);
  flight.vel = flight.dir * speed;
  m_isFlyDirChanged = true;
  if (!CheckBulletHit(flight, false)) return EndFlight();
  if (flight.hasReflect) {
    // The random goal was chosen for the old direction and would undo the turn. Later random turns
    // start from the new one.
    m_isRotateToRandomTarget = false;
    m_randBaseVelDir = flight.dir;
    flight.vel = flight.dir * speed;
    const FP friction = m_bulletData->m_gravityHitFriction;
    // Takes at most `friction` from the vertical speed and never passes zero: with a friction of
    // 1, a speed of 3 becomes 2, and 0.5 becomes 0. It acts from the next frame on, through
    // Accelerate.
    if (friction > FP::EN4) flight.vel.y -= TSMath::Clamp(flight.vel.y, -friction, friction);
  }
  m_viewLastPos2D = {m_lastCheckPos.x, m_lastCheckPos.z};
  m_lastCheckPos = flight.pos;
  if (!WaitsForTarget()) {
    flight.pos += flight.dir * speed * deltaTime;
    SetPosition(flight.pos);
    ChangeFlyForward(flight.dir);
  }
  Accelerate(flight, deltaTime);
  m_flyDistance += speed * deltaTime;
  TellScale();
  // A range of up to 0.0001 means no limit.
  if (m_shootRange > FP::EN4 && m_flyDistance >= m_shootRange) {
    if (!m_needFlyBack && m_bulletData->m_outRangeAction == SkillBulletOutRangeAction::ActionHitScene) {
      RaiseHitScene(m_shootId, flight.dir, flight.dir * -1, nullptr);
    }
    return EndFlight();
  }
  if (m_flyMoveParam->m_flyBulletMoveType == FlyBulletMoveType::MovePathAfterHitTarget) FollowLastHitActor();
  return Moved::GoesOn;
}

// Turns the bullet towards its locked target, as long as there is one.
void FlyBullet::Steer(Flight& flight, FP deltaTime) {
  const SkillBulletData& data = *m_bulletData;
  if (m_isRotateToRandomTarget) flight.dir = RotateToRandomDir(flight.dir, deltaTime);
  const bool captures =
      data.m_autoCaptureEnemieDie && data.m_lockTarget && data.m_lockTargetDegreeSpeed > FP::Zero;
  if (captures && ActorEntityHelper::IsDied(m_lockTarget)) {
    // The dead target is replaced before the check below, so the bullet can turn to the new one in
    // the same frame.
    m_lockTarget = FindNextNearActor(flight.pos, m_lockTarget);
  }
  const FP flyTime = Now() - m_startFlyTime;
  // A duration of zero locks without a limit.
  const bool isLockOver = data.m_lockTargetDuringTime != FP::Zero && flyTime >= data.m_lockTargetDuringTime;
  if (isLockOver || ActorEntityHelper::IsDied(m_lockTarget)) {
    flight.dir = TSQuaternionUtil::RotateYAxis(flight.dir, data.m_noLockTargetDegreeSpeed * deltaTime);
    return;
  }
  const TSVector target = m_lockTarget->DmPoint->GetDummyPosition(data.m_position.m_targetPoint);
  // The turning speed grows with the flight time: 90 plus 30 per second gives 150 after 2 seconds,
  // or 3 in a frame of 0.02.
  const FP turn = (data.m_lockTargetDegreeSpeed + data.m_lockTargetDegreeAddSpeed * flyTime) * deltaTime;
  // Height is left out on both sides, so a steered bullet flies level.
  flight.dir =
      TSVector::RotateTowards({flight.dir.x, 0, flight.dir.z}, MoveUtil::GetXZForward(target, flight.pos), turn);
}

bool FlyBullet::WaitsForTarget() const {
  const SkillBulletData& data = *m_bulletData;
  // Steer has already looked for a replacement under the same conditions. A dead target here means
  // that it found none, or that the hit test of this frame has killed it.
  return data.m_autoCaptureEnemieDie && data.m_lockTarget && data.m_noLockTargetDontMove &&
         data.m_lockTargetDegreeSpeed > FP::Zero && ActorEntityHelper::IsDied(m_lockTarget);
}

void FlyBullet::Accelerate(const Flight& flight, FP deltaTime) {
  TSVector acceleration = flight.dir * m_bulletData->m_acceSpeed;
  // Gravity replaces the vertical part instead of adding to it. A gravity of 10 turns a vertical
  // speed of 2 into 1.8 after 0.02 seconds. The new velocity counts from the next frame on.
  if (m_hasGravity) acceleration.y = -m_graivty;
  const bool isParabola = m_flyMoveParam->m_flyBulletMoveType == FlyBulletMoveType::Parabola;
  if (isParabola) acceleration.z = -m_flyMoveParam->m_gravity;
  m_isFlyDirChanged = m_isFlyDirChanged || m_hasGravity || isParabola;
  m_currFlyVel = flight.vel + acceleration * deltaTime;
}

// Most bullets keep the direction in which they looked at the start.
void FlyBullet::ChangeFlyForward(TSVector dir) {
  if (!m_isFlyDirChanged || !m_bulletData->m_syncRotForward) return;
  m_isFlyDirChanged = false;
  SetForward(dir);
}

void FlyBullet::TellScale() {
  if (!VisualInter.FlyBulletScaleChage) return;
  GuardView(Context().reporter, "[Exception]ShootPointBullet.DestroyAnim. skillID:{0}.", m_skillId, [this] {
    VisualInter.FlyBulletScaleChage(m_flyDistance, m_shootRange, m_InitScale * GetBulletImpactScale());
  });
}

void FlyBullet::ChangeLockTarget() {
  // Set even if nobody is found, so a failed search isn't repeated before the interval is over.
  m_changeLockTargetTime = Now();
  ActorEntity* found = SearchLockTarget();
  if (!found) return;
  m_lockTarget = found;
  m_arriveLockTarget = false;
}

// Searches for another target than the present one.
ActorEntity* FlyBullet::SearchLockTarget() const {
  const SearchTargetParam& param = m_bulletData->m_searchLockTargetParam;
  const bool isHere = param.m_centerPosType == SkillSearchTargetCenterType::BulletPos;
  Scratch<ActorEntity*> ignored(Context().pools);
  // A living target is left out of the search. If nobody else fits, ChangeLockTarget keeps it.
  if (!ActorEntityHelper::IsDied(m_lockTarget)) ignored->Add(m_lockTarget.Get());
  return SearchTarget(param, (isHere || !m_caster ? transform : m_caster->transform).Position(), *ignored, false);
}

ActorEntity* FlyBullet::FindNextNearActor(TSVector centerPos, ActorRef oldTarget) const {
  ActorEntity* nearest = nullptr;
  // As a square, 1000 limits the search to a distance of about 31.6. Of two equally near actors
  // the first in the list stays.
  FP least = 1000;  // the square of a distance
  for (ActorEntity* actor :
       Context().actorMgr->GetAllActorsBySide(ActorEntityHelper::GetEnemySides(m_casterSide))) {
    if (actor == oldTarget.Get() || actor->IsDied()) continue;
    const FP distance = TSVector::DistanceSquare(actor->Position(), centerPos);
    if (distance >= least) continue;
    least = distance;
    nearest = actor;
  }
  return nearest;
}

void FlyBullet::OnStartFly() {
  if (m_flyMoveParam->m_flyBulletMoveType == FlyBulletMoveType::MoveRandomChangeDir) StartRandomChangeDir();
}

void FlyBullet::StartRandomChangeDir() {
  FTimerMgr& timers = *Context().timerMgr;
  // At most one timer is running, although ChangeRandomDir calls this again after each change.
  timers.DestroyTimer(m_randomChangeDirTimer);
  const FP wait = Context().Next(m_flyMoveParam->m_selectMinTime, m_flyMoveParam->m_selectMaxTime);
  m_randomChangeDirTimer = timers.CreateOnceTimer("StartRandomChangeDir", TSMath::Max(wait, FP::Zero),
                                                  TimerAction::Of<&FlyBullet::ChangeRandomDir>(this));
}

void FlyBullet::ChangeRandomDir() {
  const FP angle = Context().Next(m_flyMoveParam->m_minDegree, m_flyMoveParam->m_maxDegree);
  // Without speed there is no new timer, so the random changes stop here. The angle has been drawn
  // before this in either case.
  if (m_currFlyVel.magnitude() <= FP::EN5) return;
  // The angle is counted from the base direction and not from the present one, so the turns don't
  // add up: with limits of -30 and 30 each goal stays within 30 degrees of the base.
  m_randomTargetFlyVel = TSQuaternionUtil::RotateYAxis(m_randBaseVelDir, angle);
  m_isRotateToRandomTarget = true;
  m_randomRotateSpeed = m_flyMoveParam->m_degreeChangeSpeed * TSMath::Deg2Rad;
  StartRandomChangeDir();
}

// The speed is given in radians, but used as degrees.
TSVector FlyBullet::RotateToRandomDir(TSVector dir, FP deltaTime) {
  const TSVector turned = TSVector::RotateTowards(dir, m_randomTargetFlyVel, deltaTime * m_randomRotateSpeed);
  // For directions of length 1 this is an angle of about 18 degrees. Nearer than that, the bullet
  // snaps to its goal and the turn is over.
  if (TSVector::Dot(turned, m_randomTargetFlyVel) < 95 * FP::EN2) return turned;
  m_isRotateToRandomTarget = false;
  return m_randomTargetFlyVel;
}

void FlyBullet::CheckSelfEvent(FP deltaTime) {
  if (m_bulletData->m_selfEventTriggerType != BulletSelfEventTriggerType::FlyFixedTime || !m_caster) return;
  m_selfEventParamCounter += deltaTime;
  if (m_selfEventParamCounter < m_bulletData->m_selfEventTriggerParam) return;
  m_repeatMgr->TriggerBulletSelfEvent(*this, m_bulletData->m_selfEventTriggerId);
  // Starts again from zero, and the surplus is dropped. With a parameter of 1 and frames of 0.3
  // the event comes after 1.2 seconds, then after 2.4.
  m_selfEventParamCounter = FP::Zero;
}

}  // namespace BattleCore
