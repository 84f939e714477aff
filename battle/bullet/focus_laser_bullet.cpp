/*
 * Joins a fixed starting place to a locked target with a beam, and deals damage at the target,
 * along the beam, or both. Create picks the target and lays the beam. After that, Update moves the
 * far end, replaces a dead target and fires. SetPosition keeps the far end and the damage shape's
 * middle, direction and length in step, so the end has to be moved through it. The direct strike
 * and the beam share m_limit, which makes their order in Update matter.
 */
#include "battle/bullet/focus_laser_bullet.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/display/shoot_point.h"
#include "battle/frame/battle_context.h"
#include "battle/num/battle_layer.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

FocusLaserBullet::FocusLaserBullet() : m_limit(std::make_unique<SkillShootPointNumLimit>()) {}
FocusLaserBullet::~FocusLaserBullet() = default;

void FocusLaserBullet::SelfDestroy() { Context().pools.Free(this); }

// baseParam is a copy, so the side and shoot id can be filled in before BaseCreate gets them,
// without changing the caller's.
bool FocusLaserBullet::Create(CreateBulletBaseParam baseParam, const CreateFocusLaserBulletParam& param) {
  m_elemData = param.elemData;
  const SkillElemFocusLaser& elem = *m_elemData;
  if (baseParam.caster) baseParam.side = ActorEntityHelper::GetEnemySide(*baseParam.caster);
  baseParam.shootId = (elem.m_targetAnotherHit ? elem.m_targetImpactData : elem.m_laserImpactData).m_shootId;
  if (!BaseCreate(baseParam)) return false;
  m_source.m_subSkillld = elem.m_subSkillID;
  GetFinalAttr(ActorAttrDataType::SkillHitCount);
  const FP hitInterval = 1 + GetFinalAttr(ActorAttrDataType::SkillHitInterval);
  // A lifetime of 4 with a duration attribute of 0.5 gives 4 * 1.5 = 6.
  m_shootDurationTime = elem.m_lifeTime * (1 + GetFinalAttr(ActorAttrDataType::SkillDuration));
  m_lockTarget = param.target;
  if (!m_lockTarget && CheckFindTargetInterval() && !FindNewTarget()) return false;
  m_lastFindTargetTime = Now();
  // Has to come before SetPosition below, which measures the beam from this place. InitShootPoint
  // must also run before that call, because it overwrites the whole shape, length included.
  transform.SetSourcePosition(param.initPos);
  if (elem.m_targetAnotherHit) m_limit->Init(elem.m_targetImpactData.m_impcatMinInteravl * hitInterval);
  InitShootPoint(param.IgnoreDamageActorEntity);
  SetPosition(GetLockTargetPos());
  // The first target counts as reached at once. Only a later change of target makes the end
  // travel.
  m_reachTarget = true;
  m_startTime = Now();
  if (elem.m_dynamicLifeTime) {
    m_caster->Event.ActorSkillDurationChange.Add<&FocusLaserBullet::ChangeDuration>(this);
  }
  CreateVisual();
  return true;
}

void FocusLaserBullet::InitShootPoint(ActorRef ignored) {
  m_shootTestParam = m_elemData->m_laserShootTestParam;
  m_laserShootPointFunc.Init({.repeatMgr = *m_repeatMgr,
                              .source = m_source,
                              .damageAttr = *m_damageAttr,
                              .impactData = m_elemData->m_laserImpactData,
                              .testParam = m_shootTestParam,
                              .countParam = m_elemData->m_laserShootFireCount,
                              .shareLimit = m_limit.get(),
                              .firstBullet = m_firstBullet});
  m_laserShootPointFunc.SetIgnoreDamageActor(ignored);
}

void FocusLaserBullet::ChangeDuration(uint32_t skillID, FP durationTime) {
  // The new time replaces the whole duration and still counts from m_startTime. A beam begun at 10
  // with 6 ends at 16, and a new value of 8 moves that to 18.
  if (skillID == m_skillId) m_shootDurationTime = durationTime;
}

void FocusLaserBullet::SetPosition(TSVector pos) {
  transform.SetPosition(pos);
  const TSVector start = transform.SourcePosition();
  // From x = 2 to x = 10, the shape is centred on x = 6 and 8 long.
  m_laserShootPointFunc.SetPosition((pos + start) / 2);
  m_laserShootPointFunc.SetForward(pos - start);
  m_shootTestParam.m_rect.m_length = (pos - start).magnitude();
}

TSVector FocusLaserBullet::GetLockTargetPos() const {
  return m_lockTarget ? m_lockTarget->DmPoint->GetDummyPosition(m_elemData->m_focusLaserData.m_linePoint)
                      : TSVector::zero;
}

// Searches at most once in a frame. The interval in the element's data has no effect.
bool FocusLaserBullet::CheckFindTargetInterval() {
  if (Now() <= m_lastFindTargetTime) return false;
  // Noted before the search runs, so a search that finds nobody also uses up this frame's try.
  m_lastFindTargetTime = Now();
  return true;
}

bool FocusLaserBullet::FindNewTarget() {
  const SearchTargetParam& param = m_elemData->m_focusLaserData.m_searchTargetParam;
  // The old target's place can be the centre only while the reference to it is still set.
  // Otherwise the search is centred on the caster.
  const bool isAtTarget = param.m_centerPosType == SkillSearchTargetCenterType::BulletPos && m_lockTarget;
  ActorEntity* found = SearchTarget(param, (isAtTarget ? m_lockTarget : m_caster)->Position(), {});
  if (found) m_lockTarget = found;
  return found;
}

bool FocusLaserBullet::Update(FP nowTime, FP deltaTime) {
  if (!m_caster || nowTime >= m_startTime + m_shootDurationTime) return false;
  if (ActorEntityHelper::IsDied(m_lockTarget) && CheckFindTargetInterval()) {
    // With nobody left to aim at, the damage stops, the skill is switched to cooldown and the beam
    // ends before its time.
    if (!FindNewTarget()) {
      m_laserShootPointFunc.Destroy();
      m_caster->Caster->SwitchSkillCDStatus(m_skillId, SkillCDStatus::CoolDown);
      return false;
    }
    // The end sets out from where the old target was, and both attacks wait until it arrives.
    m_reachTarget = false;
  }
  if (!m_reachTarget) {
    MoveToTarget(deltaTime);
  } else if (m_lockTarget) {
    SetPosition(GetLockTargetPos());
  }
  // The target is struck first. The limit then keeps the beam from hitting it again for a while.
  const auto isOnTarget = [this] { return m_reachTarget && !ActorEntityHelper::IsDied(m_lockTarget); };
  if (m_elemData->m_targetAnotherHit && isOnTarget() && m_limit->CheckHitRecord(nowTime, *m_lockTarget)) {
    StrikeTarget();
  }
  if (isOnTarget() &&
      !m_laserShootPointFunc.TryFire(nowTime, m_elemData->m_laserImpactData.m_shootId, m_battleSide)) {
    m_laserShootPointFunc.Destroy();
  }
  return true;
}

void FocusLaserBullet::MoveToTarget(FP deltaTime) {
  if (ActorEntityHelper::IsDied(m_lockTarget)) return;
  const SkillFocusLaserData& data = m_elemData->m_focusLaserData;
  const TSVector goal = GetLockTargetPos(), way = goal - transform.Position();
  // Speed 10, attribute 0.2 and m_acceSpeed 3 give 10 * 1.2 + 3 = 15, which is a step of 1.5 in a
  // deltaTime of 0.1.
  const FP speed = data.m_initMoveSpeed * (1 + GetFinalAttr(ActorAttrDataType::BulletFlySpeed)) + data.m_acceSpeed;
  const TSVector step = way.normalized() * (speed * deltaTime);
  // If less than one step is left, the end is put exactly on the goal, so it can't overshoot.
  // Comparing squares saves the roots.
  m_reachTarget = way.sqrMagnitude() < step.sqrMagnitude();
  SetPosition(m_reachTarget ? goal : transform.Position() + step);
}

void FocusLaserBullet::StrikeTarget() {
  // Relies on Update having checked both the target and the caster. The blow's direction runs from
  // the caster, not from the beam's start.
  ActorEntity& target = *m_lockTarget;
  m_shootData.m_bulletHitPos = target.Position();
  m_shootData.FirstBullet = m_firstBullet;
  Strike(target, target.Position() - m_caster->Position(), m_elemData->m_targetImpactData,
         DamageSourceType::SourceNone, m_shootData);
}

void FocusLaserBullet::OnDestroyTriggerHitSceneEvent() {
  if (!m_elemData->m_destroyTrrigleHitSceneEvent) return;
  const TSVector start = transform.SourcePosition(), end = transform.Position();
  const bool atStart = m_elemData->m_sceneEventHitPoint == LaserTrrigleHitSceneEventPositionType::StartPoint;
  m_repeatMgr->TriggerHitSceneEvent(m_skillId, m_shootId, end - start, atStart ? start : end, start - end,
                                    BattleLayer::WalkerLayer, nullptr);
}

void FocusLaserBullet::OnDestroy() {
  m_laserShootPointFunc.Destroy();
  m_limit->Destroy();
  // Undoes the subscription made in Create under the same flag. The object goes back to a pool,
  // and must not keep hearing a former caster's events.
  if (m_caster && m_elemData->m_dynamicLifeTime) {
    m_caster->Event.ActorSkillDurationChange.Remove<&FocusLaserBullet::ChangeDuration>(this);
  }
}

}  // namespace BattleCore
