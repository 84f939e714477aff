/*
 * Sets up a bullet that flies, and cuts its ties at the end. After BaseCreate, BeginHits clears
 * the hit records, and BeginFlight works out range, life time, velocity, hit shapes and the start
 * for the chosen move type. m_currFlyVel is built in steps on that way: later ones scale, add to
 * or replace what earlier ones have set, so their order matters. SetPosition and SetForward keep
 * the hit shapes together with the transform.
 */
#include "battle/bullet/fly_bullet.h"

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/entity_move_path_cmpt.h"

namespace BattleCore {
namespace {

// A bullet that starts near the ground starts on it.
TSVector Grounded(TSVector pos, bool isNear) { return {pos.x, isNear ? FP::Zero : pos.y, pos.z}; }

}  // namespace

FlyBullet::FlyBullet() = default;
FlyBullet::~FlyBullet() = default;

void FlyBullet::SelfDestroy() { Context().pools.Free(this); }

void FlyBullet::SetPosition(TSVector pos) {
  m_centerShootPointFunc.SetPosition(pos);
  m_shootPointFunc.SetPosition(pos);
  transform.SetPosition(pos);
}

void FlyBullet::SetForward(TSVector forward) {
  m_centerShootPointFunc.SetForward(forward);
  m_shootPointFunc.SetForward(forward);
  if (forward != m_forward) {
    m_forward = forward;
    m_forwardNormal = TSVecterNormalizeUtil::TSVectorNormalized(forward);
  }
  transform.SetForwardNormal(m_forwardNormal);
}

// These steps may draw random numbers, so their order is part of the battle's result.
bool FlyBullet::Create(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param) {
  m_elemData = param.elemData;
  m_bulletData = &m_elemData->m_bulletData;
  m_flyMoveParam = &m_bulletData->m_flyBulletMoveMode;
  const bool hitsEnemies = m_elemData->m_targetType == SkillDispTargetType::SkillTargetEnemy;
  if (!BaseCreate(baseParam, *m_elemData, hitsEnemies)) return false;
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(m_skillId);
  m_remote = skill && skill->SkillRangeType == 1;

  // BeginHits comes first, since the shapes made by BeginFlight take m_damageRatio from it.
  // m_InitScale has to wait for BeginFlight, which sets the scale.
  BeginHits(param);
  BeginFlight(param);
  m_InitScale = transform.Scale();
  CreateVisual();
  return true;
}

void FlyBullet::BeginHits(const CreatFlyBulletParam& param) {
  m_firstIgnorActor = m_lastHitActor = param.firstIgnorActor;
  m_lastHitActorTime = Now();
  m_nextReflectHitActor = {};
  m_hitActorCount = m_hitSceneCount = 0;
  m_reflectActorCount = param.firstIgnorActor ? 1 : 0;
  // The actor to ignore counts as already hit once. BeginHits doesn't empty this map; it relies on
  // OnDestroy having done so after the last flight.
  if (param.firstIgnorActor) m_perActorHitCount[param.firstIgnorActor->ActorID] = 1;
  m_damageRatio = param.damageRatio;
  m_shareLimit = param.m_shardLimit;
  m_hitStartFlyTime = m_nextTriggleDelayFlyTime = FP::Zero;
  m_hitSceneTimer = m_hitSceneTimer2 = {};
  m_selfEventParamCounter = FP::Zero;
  m_bulletImpactSpeed = m_bulletImpactScale = m_bulletImpactDamageRatio = FP::Zero;
  m_allBulletBeHitParams.Clear();
  m_allBulletBeHitParamsState.Clear();
}

void FlyBullet::BeginFlight(const CreatFlyBulletParam& param) {
  const SkillBulletData& data = *m_bulletData;
  m_reachDest = m_isFlyBacking = m_isRotateToRandomTarget = false;
  m_needFlyBack = data.m_flyBack;
  m_flyDistance = m_waitFreeTime = m_attrSkillRange = FP::Zero;
  m_shootRange = data.m_shootRange * param.rangeRatio;
  // Replaces the configured range, rangeRatio included: a range of 10 at ratio 1.5 would be 15,
  // but a target 6 away gives 6.
  if (data.m_lockPosAsRange && param.target) {
    m_shootRange = TSVector::Distance(param.initPos, param.target->Position());
  }
  const FP parabolaTime = data.m_bulletParabola.m_flyTime;
  // A range of 12 with a flight time of 2 gives a speed of 6. Zero stands for no parabola, and the
  // test also prevents a division by zero.
  m_parabolaSpeed = parabolaTime > FP::Zero ? m_shootRange / parabolaTime : FP::Zero;
  m_shootFlyTime = (1 + GetFinalAttr(ActorAttrDataType::SkillDuration)) * data.m_shootFlyTime;
  if (data.m_lockTarget) {
    m_lockTarget = param.target;
    m_changeLockTargetTime = Now();
  }

  m_lastCheckPos = Grounded(param.initPos, param.initPos.y <= FP::EN1);
  m_startPos = Grounded(param.initPos, param.initPos.y < FP::EN1);
  const TSVector dir = param.initForward.normalized();
  SetForward(dir);
  SetScale(data.m_bulletEffect);
  m_currFlyVel = dir * data.m_initMoveSpeed;
  m_randBaseVelDir = dir;
  // Needed before InitShootPoints, which hands it to the shapes. SetGravity has to follow the
  // first setting of m_currFlyVel, because it adds its upward speed to it.
  m_buffImpactScale = m_caster->BuffMgr->ProcessSkillRange(m_skillId);
  SetGravity(param);
  InitShootPoints(param);
  SetPosition(m_startPos);  // also sets that of its shapes, because some bullets never move

  m_isFlying = data.m_delayMove <= FP::EN2;
  m_startFlyTime = Now() + data.m_delayMove;
  if (m_isFlying) OnStartFly();
  m_viewLastPos2D = {};
  if (data.m_bulletScopeType != BulletScopeType::TouchNone) m_viewLastPos2D = {param.initPos.x, param.initPos.z};
  const FlyBulletMoveType type = m_flyMoveParam->m_flyBulletMoveType;
  if (type == FlyBulletMoveType::MoveBezier) BeginBezier();
  if (type == FlyBulletMoveType::MoveDiagonal) BeginDiagonal();
  if (type == FlyBulletMoveType::MovePath) BeginPath();

  m_speedAtrrEffect = GetFinalAttr(ActorAttrDataType::BulletFlySpeed);
  // BeginDiagonal sets m_currFlyVel anew, so it has to run before this gain. A parabola then
  // replaces the velocity, gain included, and BeginAround does so once more at the end.
  m_currFlyVel *= 1 + m_speedAtrrEffect;
  if (m_parabolaSpeed > FP::Zero) m_currFlyVel = dir * m_parabolaSpeed;
  m_bulletThrough = GetAttrUpdateVal(ActorAttrDataType::BulletThrough);
  if (type == FlyBulletMoveType::AroundFly) BeginAround(param);
  if (data.m_dynamicLifeTime) m_caster->Event.ActorSkillDurationChange.Add<&FlyBullet::ChangeDuration>(this);
}

// Only a bullet that flies high above everybody falls in an arc, which ends on the ground at its destination.
void FlyBullet::SetGravity(const CreatFlyBulletParam& param) {
  const SkillBulletData& data = *m_bulletData;
  m_hasGravity = false;
  m_graivty = FP::Zero;
  const bool hasDistance = data.m_gravityHitDistance > FP::EN4;
  if (!data.m_hasGravity || data.m_gravity <= FP::EN4 || (!param.destPos && !hasDistance)) return;
  // A configured distance wins over destPos, which may be null then. Height is left out of the
  // measured distance.
  const FP distance =
      hasDistance ? data.m_gravityHitDistance : MoveUtil::GetXZForward(*param.destPos, param.initPos).magnitude();
  if (distance <= FP::EN2) return;
  m_graivty = data.m_gravity;
  if (m_graivty <= FP::EN2) return;
  const FP speed = data.m_initMoveSpeed, acceleration = data.m_acceSpeed;
  // Solves distance = speed * time + acceleration * time squared / 2. Distance 16, speed 4 and
  // acceleration 4 give 32 / (4 + 12) = 2.
  const FP time = acceleration > FP::EN2
                      ? distance * 2 / (speed + FP::Sqrt(2 * acceleration * distance + speed * speed))
                      : distance / speed;
  if (time <= FP::EN1) return;
  m_hasGravity = true;
  FP upSpeed;
  const FP height = param.initPos.y;
  // These bullets get no pull and no upward speed, though m_hasGravity stays true.
  if (m_elemData->m_layerMask.m_maskActor || height <= FP::EN3) {
    m_graivty = FP::Zero;
  } else {
    // Chosen so that the height reaches zero just when the time is over. Gravity 10, time 2 and
    // height 5 give (20 - 5) / 2 = 7.5; from a height of 30 it is -5, a start downwards.
    upSpeed = (m_graivty * FP::Half * time * time - height) / time;
  }
  m_currFlyVel.y += upSpeed;
}

void FlyBullet::InitShootPoints(const CreatFlyBulletParam& param) {
  const SkillBulletTestParam& test = m_elemData->m_bulletTestParam;
  if (!test.m_hasShootPoint) return;
  InitShootPoint(m_shootPointFunc, m_elemData->m_impactData, test.m_shootTestParam, nullptr);
  SkillShootPointNumLimit& limit = m_shootPointFunc.Limit();
  if (param.firstIgnorActor) limit.CheckHitRecord(Now(), *param.firstIgnorActor);
  if (!m_elemData->m_needCenterDamage) return;
  // Gets the limit of the first shape instead of null, so that shape has to be set up before.
  // Without m_hasShootPoint there is no centre shape either.
  InitShootPoint(m_centerShootPointFunc, m_elemData->m_centerImpactData, m_elemData->m_centerShootTestParam,
                 &limit);
}

void FlyBullet::InitShootPoint(ShootPointDamageFunc& func, const SkillImpactData& impact,
                               const SkillShootTestParam& shape, SkillShootPointNumLimit* limit) {
  func.Init({.repeatMgr = *m_repeatMgr,
             .source = m_source,
             .damageAttr = *m_damageAttr,
             .impactData = impact,
             .testParam = shape,
             .countParam = m_elemData->m_bulletTestParam.m_shootFireCount,
             .shareLimit = limit,
             .damageRatio = m_damageRatio,
             .firstBullet = m_firstBullet,
             .buffImpactScale = m_buffImpactScale});
  func.SetTargetType(m_elemData->m_targetType);
  func.SetMagicType(m_elemData->m_targetMagicType);
}

void FlyBullet::BeginBezier() {
  m_bezierPos = m_caster->Position();
  const SkillFlyBulletMoveMode& mode = *m_flyMoveParam;
  FP firstX = mode.m_firstX, firstZ = mode.m_firstY, secondX = mode.m_secondX, secondZ = mode.m_secondY;
  if (mode.m_bezierGetPosType == MoveBezierGetPosType::RangeOfRandom) {
    // Four draws in the order x, z, x, z, made only in this mode. The Y values of the config serve
    // as z.
    firstX = Context().Next(mode.m_firstXRange.x, mode.m_firstXRange.y);
    firstZ = Context().Next(mode.m_firstYRange.x, mode.m_firstYRange.y);
    secondX = Context().Next(mode.m_secondXRange.x, mode.m_secondXRange.y);
    secondZ = Context().Next(mode.m_secondYRange.x, mode.m_secondYRange.y);
  }
  m_firstPoint = {firstX, 0, firstZ};
  m_secondPoint = {secondX, 0, secondZ};
  if (mode.m_axisLockType == FlyBulletAxisLockType::FollowPlayerMoveDir) {
    const TSQuaternion rotation = TSQuaternion::LookRotation(m_caster->Forward());
    // Turned while they are still offsets, so they swing around the caster; after the shift below
    // they would swing around the world's origin.
    m_firstPoint = rotation * m_firstPoint;
    m_secondPoint = rotation * m_secondPoint;
  }
  m_firstPoint += m_bezierPos;
  m_secondPoint += m_bezierPos;
  // The speed attribute shortens the time: 2 at 0.25 becomes 1.5. BeginFlight asks for the same
  // attribute again later, in a call of its own.
  m_bezierTime = mode.m_runTime * (1 - GetFinalAttr(ActorAttrDataType::BulletFlySpeed));
  m_bezierRunTime = Now();
}

// The bullet begins at the edge of the field, in modes that have one. m_startPos isn't changed.
void FlyBullet::BeginDiagonal() {
  const TSVector2 range = Context().logic->GetRangeConfig();
  TSVector pos = m_caster->Position(), dir = m_caster->Forward();
  // With a range of (5, 8) and the caster at x 0, z 0, InitBottomRight starts at x 5, z -8. A zero
  // range keeps the caster's place and direction.
  if (range != TSVector2::zeroVector) {
    if (m_flyMoveParam->m_initPosType == InitPosType::InitBottomRight) pos.x += range.x;
    if (m_flyMoveParam->m_initPosType == InitPosType::InitBottomLeft) pos.x -= range.x;
    pos.z -= range.y;
    const FP angle = m_flyMoveParam->m_Angle;
    dir = angle == FP(90) ? TSVector::forward : TSQuaternionUtil::RotateYAxis(TSVector::forward, angle);
  }
  SetForward(dir);
  m_currFlyVel = dir.normalized() * m_bulletData->m_initMoveSpeed;
  SetPosition(pos);
}

void FlyBullet::BeginAround(const CreatFlyBulletParam& param) {
  const TSVector center = m_flyMoveParam->m_followCaster ? m_caster->Position() : param.initPos;
  m_aroundCenter = center + m_bulletData->m_position.m_posOffset;
  // The bullet starts beside the centre and not at initPos: an m_AroundInitDis of 3 puts it 3 away
  // along initForward.
  m_lastCheckPos = m_aroundCenter + param.initForward.normalized() * m_flyMoveParam->m_AroundInitDis;
  m_curAwaySpeed = m_curSkillNotEffectByAttr ? FP::Zero : m_flyMoveParam->m_awayInitSpeed;
  m_currFlyVel = param.initForward * m_curAwaySpeed;
  SetForward(m_currFlyVel);
  SetPosition(m_lastCheckPos);
}

void FlyBullet::ChangeDuration(uint32_t skillID, FP durationTime) {
  // Changes of the caster's other skills are skipped. The new time replaces the old one and isn't
  // added to it.
  if (skillID == m_skillId) m_shootFlyTime = durationTime;
}

void FlyBullet::OnDestroy() {
  Context().timerMgr->DestroyTimer(m_randomChangeDirTimer);
  m_shootPointFunc.Destroy();
  m_centerShootPointFunc.Destroy();
  m_shareLimit = nullptr;
  // m_caster is also empty when BaseCreate has failed, and then no handler was added. A handler
  // left in place would call a bullet that rests in the pool or flies for another cast.
  if (m_caster && m_bulletData->m_dynamicLifeTime) {
    m_caster->Event.ActorSkillDurationChange.Remove<&FlyBullet::ChangeDuration>(this);
  }
  m_listAllBulletHitActorImpacts.Clear();
  VisualInter = {};
  Context().pools.Free(std::exchange(m_movePathCmpt, nullptr));
  m_lastHitInfo = m_lastHitActor = {};
  m_perActorHitCount.Clear();
}

}  // namespace BattleCore
