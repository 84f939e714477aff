/*
 * Fires a damage shape at intervals: each fire searches the shape, works out results for what it
 * finds, reports the shot and then sends the hits. Init binds the object to one owner and resets
 * most of its state, so place, target type and ratios have to be set after it; Destroy gives back
 * the pooled results and the snapshot. TryFire decides whether a fire is due, and TriggerFire then
 * fills m_shootData for the event and m_listDamage for ApplyDamages. Shots at bullets leave this
 * path early and become an event for the bullet manager.
 */
#include "battle/bullet/shoot_point_damage_func.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_snapshot_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_damage_helper.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/shot/skill_shoot_util.h"

namespace BattleCore {

using TargetType = SkillDispTargetType;

ShootPointDamageFunc::ShootPointDamageFunc() : m_limit(std::make_unique<SkillShootPointNumLimit>()) {}
// Defaulted here and not in the header, because the unique_ptr needs the full type of
// SkillShootPointNumLimit to delete it.
ShootPointDamageFunc::~ShootPointDamageFunc() = default;

void ShootPointDamageFunc::Init(const Setup& setup) {
  m_repeatMgr = &setup.repeatMgr;
  m_source = setup.source;
  // Only the copy loses its buff id; the source in the setup stays as it was.
  m_source.m_buffId = 0;
  m_damageAttr = &setup.damageAttr;
  m_impactData = &setup.impactData;
  m_testParam = &setup.testParam;
  m_bulletImapctDatas = setup.bulletImapctDatas;
  m_shareLimit = setup.shareLimit;
  m_damageRatio = setup.damageRatio;
  m_firstBullet = setup.firstBullet;
  m_buffImpactScale = setup.buffImpactScale;

  m_targetType = TargetType::SkillTargetEnemy;
  m_center = TSVector::zero;
  m_forward = TSVector::forward;
  m_scaleNum = FP::Zero;
  m_bulletImapctDamageRatio = m_bulleImapctScale = m_reflectDamgeRatio = FP::Zero;
  m_ignoreDamageActorEntity = {};
  m_firstHitTarget = true;

  BattleContext& context = m_repeatMgr->Context();
  // The start delay holds back the first fire alone; later ones are spaced by the interval in
  // TryFire.
  m_nextFireTime = context.time + setup.countParam.m_delayStart;
  m_fireIntervalTime = setup.countParam.m_fireInterval;
  m_currFireCount = 0;
  m_maxFireCount = setup.countParam.m_fireCount;
  m_curHitCount = 0;
  m_perActorMaxHitCount = setup.countParam.m_maxTargetImpactCnt;
  m_perActorHitCount.Clear();
  m_limit->Init(setup.countParam.m_minTargetImpactDurTime);

  const ActorEntity& caster = m_repeatMgr->OwnActor();
  m_casterSide = caster.Side;
  m_casterSnapshotId = m_impactData->m_damageWhenCasterDeath ? caster.ActorID : 0;
  // Paired with DestroyActorSnapshot in Destroy, which relies on the same id, so the id must not
  // change in between.
  if (m_casterSnapshotId != 0) context.actorSnapshotMgr->NeedActorSnapshot(m_casterSnapshotId);
  if (!caster.IsDestroyed() && caster.SkillAttr) {
    m_attrSkillHitInterVal = caster.Data->GetAttrValue(ActorAttrDataType::SkillHitInterval);
    caster.ImpactSkillAttr(ActorAttrDataType::SkillHitInterval, m_attrSkillHitInterVal, m_source.m_skillId,
                           m_source.m_subSkillld);
  }
  if (context.cfg->Skill.IgnoresAttributes(m_source.m_skillId)) m_attrSkillHitInterVal = FP::Zero;
}

// May be called twice: the null m_repeatMgr ends the second call. The list and the snapshot are
// released first because both need the context that is reached through m_repeatMgr.
void ShootPointDamageFunc::Destroy() {
  if (!m_repeatMgr) return;
  ClearDamageList();
  if (m_casterSnapshotId != 0) m_repeatMgr->Context().actorSnapshotMgr->DestroyActorSnapshot(m_casterSnapshotId);
  m_repeatMgr = nullptr;
  m_shareLimit = nullptr;
  m_limit->Destroy();
  m_bulletBeHitParam.Destroy();
}

void ShootPointDamageFunc::ClearDamageList() {
  for (ShootPointTargetData* each : m_listDamage) m_repeatMgr->Context().pools.Free(each);
  m_listDamage.Clear();
}

// Ratios add up until the next Init: two areas of 0.2 give 0.4, not 0.44. Other impact types
// change nothing here.
void ShootPointDamageFunc::SetBulletImapctData(const BulletImapctData& data) {
  if (data.m_ImpactType == BulletImpactType::ImpactDamage) m_bulletImapctDamageRatio += data.m_ratio;
  if (data.m_ImpactType == BulletImpactType::ImpactDamageScale) m_bulleImapctScale += data.m_ratio;
}

// Fires at most once per call. A true result also covers "not due yet" and "not active", so it
// doesn't tell whether a fire took place.
bool ShootPointDamageFunc::TryFire(FP nowTime, int32_t shootId, const ActorEntitySideFilter& side) {
  if (!m_repeatMgr || nowTime < m_nextFireTime) return true;
  // Counted from the present time and not from the planned one, so a late frame shifts the later
  // fires too. An attribute of -0.2 turns an interval of 0.5 into 0.5 * 0.8 = 0.4.
  m_nextFireTime = nowTime + m_fireIntervalTime * (1 + m_attrSkillHitInterVal);
  ++m_currFireCount;
  TriggerFire(nowTime, shootId, IsAtEnemies() ? side : ActorEntitySideFilter(m_casterSide, false));
  // The fire above may have led to Destroy. That leaves the counters and m_impactData untouched,
  // so they can still be read here.
  if (m_maxFireCount > 0 && m_currFireCount >= m_maxFireCount) return false;
  // The hit limit is looked at between fires and doesn't cut one short. With m_HitNum 5 and three
  // hits per fire, the first fire returns true and the second ends it with six hits. A limit of 0
  // means none.
  return m_impactData->m_hitType != HitType::HIT_NUM_KILL || m_impactData->m_HitNum == 0 ||
         m_curHitCount < m_impactData->m_HitNum;
}

void ShootPointDamageFunc::CheckFirstFireOnFree(FP nowTime, int32_t shootId, const ActorEntitySideFilter& side) {
  if (!m_repeatMgr || m_currFireCount > 0) return;
  // Moves the due time to now, or TryFire would still wait for the start delay. Its result isn't
  // needed, since the owner is ending anyway.
  m_nextFireTime = nowTime;
  TryFire(nowTime, shootId, side);
}

ShootPointDamageFunc::Shooter ShootPointDamageFunc::FindShooter() const {
  ActorEntity& caster = m_repeatMgr->OwnActor();
  Shooter shooter{caster, nullptr, caster.Position(), m_impactData->m_ImpactType, FP::Zero};
  if (ActorEntityHelper::IsDied(caster)) {
    if (m_casterSnapshotId == 0) {
      shooter.impactType = SkillImpactType::IMPACT_NONE;  // it only looks for targets
    } else {
      shooter.snapshot = caster.Context().actorSnapshotMgr->GetActorSnapshot(m_casterSnapshotId);
    }
  }
  // Tests the snapshot and not the caster's death: without a snapshot, position and range are
  // those of the actor itself, even when he is dead.
  if (shooter.snapshot) {
    shooter.position = shooter.snapshot->currPos;
    shooter.skillRange = shooter.snapshot->attrData.SkillRange;
  } else {
    shooter.skillRange = ActorAttrHelper::GetFinalAttr(caster, ActorAttrDataType::SkillRange, m_source.m_skillId,
                                                       m_source.m_subSkillld);
  }
  return shooter;
}

void ShootPointDamageFunc::TriggerFire(FP nowTime, int32_t shootId, const ActorEntitySideFilter& side) {
  BattleContext& context = m_repeatMgr->Context();
  m_shootData.Reset(shootId);
  const Shooter shooter = FindShooter();
  // These are additions to the shape's size. The growth over time, m_scaleNum, is added only in
  // the search for actors below, so shots at bullets don't get it.
  const FP range = shooter.skillRange + m_bulleImapctScale + m_buffImpactScale;
  if (m_targetType == TargetType::SkillTargeMateBullet) return ChangeBullets(side, range);

  Scratch<ActorEntity*> found(context.pools);
  context.shootUtil->CheckShootPointTarget(m_center, m_forward, *m_testParam, side, *found, range + m_scaleNum,
                                           m_targetType);
  // Results stay in the list after a fire and go back to the pool here or in Destroy.
  ClearDamageList();
  for (ActorEntity* each : *found) {
    if (CheckActorInvalid(*each, nowTime)) continue;
    if (ActorEntity* target = TargetFor(*each, shooter.caster)) AddTarget(*target, shooter, shootId);
  }
  // Without a target no event is sent, HitActors keeps its former content and the next fire can
  // still count as the first hit.
  if (m_shootData.m_listTarget.Empty()) return;
  m_curHitAllActorEntities.Clear();
  m_shootData.m_isFromFlyObjHit = true;
  m_shootData.m_damageHitPos = m_center;
  m_shootData.FirstBullet = m_firstBullet;
  // The exchange passes true for the first fire with targets since Init and false afterwards. The
  // event goes out before the damage is applied, but already carries the calculated miss, crit and
  // death flags.
  m_repeatMgr->TriggerShootEvent(m_source.m_skillId, m_shootData, std::exchange(m_firstHitTarget, false));
  ApplyDamages(shooter.caster);
}

void ShootPointDamageFunc::ChangeBullets(const ActorEntitySideFilter& side, FP range) {
  if (!m_bulletImapctDatas) return;
  BattleContext& context = m_repeatMgr->Context();
  m_bulletBeHitParam.Init(context, m_center, m_forward, *m_testParam, side, range, *m_bulletImapctDatas);
  context.bulletMgr->SendCheckHiBulletEvent(m_bulletBeHitParam);
}

// CheckHitRecord also counts the hit, so the shared limit is asked first.
bool ShootPointDamageFunc::CheckActorInvalid(const ActorEntity& actor, FP nowTime) {
  // Dead actors are turned away before either limit can count them. An actor refused by the shared
  // limit isn't counted by the own one either.
  if (actor.IsDied() || (m_shareLimit && !m_shareLimit->CheckHitRecord(nowTime, actor))) return true;
  if (!m_limit->CheckHitRecord(nowTime, actor)) return true;
  return m_ignoreDamageActorEntity.Get() == &actor;
}

// The actor that is hit for `found`: for shots at friends that may be another one. Null when there is none.
ActorEntity* ShootPointDamageFunc::TargetFor(ActorEntity& found, ActorRef caster) const {
  const ActorEntity* own = caster.Remains();
  const auto areBoth = [&](ActorEntityType type) { return found.ActorType() == type && own->ActorType() == type; };
  bool isMeant = false;
  switch (m_targetType) {
    case TargetType::SkillTargetEnemy:
    case TargetType::SkillTargetPetOwner: isMeant = true; break;
    // The found actor only sets it off; the hit goes to the caster, wherever he stands.
    case TargetType::SkillTargetSelf: return caster.Get();
    case TargetType::SkillTargetMate:
      // Compares owners and not actors, so two entities with the same OwnActorID aren't mates.
      isMeant = areBoth(ActorEntityType::eGamePlayer) && found.OwnActorID != own->OwnActorID;
      break;
    case TargetType::SkillTargetMonsterMate:
      isMeant = areBoth(ActorEntityType::eMonster) && found.ActorID != own->ActorID;
      break;
    case TargetType::SkillTargetPlayer: isMeant = ActorEntityHelper::IsPlayerActor(found) && &found != own; break;
    case TargetType::SkillTargetPlant: {
      const auto* plant = dynamic_cast<const PlantEntity*>(&found);
      // The plant must not be the caster or on a hostile side. SKILL_MAGIC_NONE accepts plants of
      // any magic type.
      isMeant = plant && plant != own && !ActorEntityHelper::IsEnemySide(own->Side, plant->Side) &&
                (m_targetMagicType == DamageSkillMagicType::SKILL_MAGIC_NONE ||
                 plant->GetPlantMagicType() == static_cast<uint32_t>(m_targetMagicType));
      break;
    }
    // TriggerFire returns before it gets here with this type.
    case TargetType::SkillTargeMateBullet: break;
  }
  return isMeant ? &found : nullptr;
}

void ShootPointDamageFunc::AddTarget(ActorEntity& target, const Shooter& shooter, int32_t shootId) {
  TSVector hitPos = m_center;
  // Has to run before hitPos is used, because for a rectangle it moves hitPos away from the
  // centre.
  const TSVector dir = ImpactDir(target, shooter, hitPos);
  SkillShootTargetData shot{.m_inDir = dir, .m_target = target, .m_damageRatio = m_damageRatio};
  if (shooter.impactType != SkillImpactType::IMPACT_NONE) {
    // Refers to the entry already in m_listDamage, so the values written below are those that
    // ApplyDamages sends. With IMPACT_NONE there is no entry: the target appears in the event but
    // takes no hit.
    DamageInfo& damage = CalcDamage(target, shooter, shootId).m_damageInfo;
    damage.m_hitPos = hitPos;
    damage.impactDir = dir;
    const bool moves = shooter.impactType == SkillImpactType::HIT_MOVE ||
                       shooter.impactType == SkillImpactType::HIT_MOVE_NO_IMPACT;
    if (moves && IsAtEnemies()) damage.damageToCenterDist = TSVector::Distance(target.Position(), hitPos);
    shot.m_isMiss = damage.isMiss;
    shot.m_isDead = damage.isDead;
    shot.m_isCrit = damage.isCrit;
    shot.m_magicType = damage.magicType;
  }
  m_shootData.m_listTarget.Add(shot);
}

// The direction of the hit, on the ground and not normalized.
TSVector ShootPointDamageFunc::ImpactDir(const ActorEntity& target, const Shooter& shooter,
                                         TSVector& hitPos) const {
  TSVector dir;
  const HitBackDir from = IsAtEnemies() ? m_impactData->m_backDir : HitBackDir::HIT_BACK_IMPACT_POINT;
  switch (from) {
    case HitBackDir::HIT_BACK_CASTER: dir = m_center - shooter.position; break;
    case HitBackDir::HIT_BACK_IMPACT_POINT: dir = target.Position() - m_center; break;
    case HitBackDir::HIT_BACK_TARGET: dir = TSVector::forward; break;
    case HitBackDir::HIT_BACK_IMPACT_POINT_RECT: {
      const TSVector line = m_forward.normalized();
      // Projects the target onto the middle line, so that it is pushed sideways out of the
      // rectangle. With the centre at the origin, a forward of (0, 0, 2) and a target at (3, 0,
      // 4), the line is (0, 0, 1), hitPos (0, 0, 4) and dir (3, 0, 0). Without normalizing, the
      // dot product would be too large.
      hitPos = m_center + line * TSVector::Dot(target.Position() - m_center, line);
      dir = target.Position() - hitPos;
      break;
    }
  }
  dir.y = FP::Zero;
  // A target right at the hit position gives almost no direction, so the world's forward stands in
  // for it.
  return dir.sqrMagnitude() > FP::EN6 ? dir : TSVector::forward;
}

ShootPointTargetData& ShootPointDamageFunc::CalcDamage(ActorEntity& target, const Shooter& shooter,
                                                       int32_t shootId) {
  BattleContext& context = m_repeatMgr->Context();
  ShootPointTargetData& made = *context.pools.Alloc<ShootPointTargetData>();
  made.m_target = target;
  made.m_damageInfo = DamageInfo();
  made.m_damageInfo.sourceType = DamageSourceType::SourceShootPoint;
  m_listDamage.Add(&made);
  // Such a hit skips the calculation and keeps the default values, but it stays in the list and is
  // sent like the others.
  if (IsAtEnemies() && shooter.impactType == SkillImpactType::HIT_MOVE_NO_IMPACT) return made;
  const HitInfo hitInfo{.skillID = m_source.m_skillId,
                        .subSkillID = m_source.m_subSkillld,
                        .sourceActor = shooter.caster,
                        .sourceActorSnapshot = shooter.snapshot,
                        .targetActor = target,
                        .hitType = m_impactData->m_damageType,
                        .shootID = static_cast<uint32_t>(shootId)};
  context.damageHelper->CalWeaponDamage(hitInfo, made.m_damageInfo, DamageRatioFor(target),
                                        (*m_damageAttr)[m_impactData->m_damageIndex]);
  return made;
}

FP ShootPointDamageFunc::DamageRatioFor(const ActorEntity& target) const {
  const FP ratio = m_damageRatio + m_bulletImapctDamageRatio + m_reflectDamgeRatio;
  if (m_impactData->m_multipDamageRatio <= FP::EN3) return ratio;
  // Hits are counted in ApplyDamages, after this, so only earlier ones raise the ratio. With a
  // ratio of 1, a step of 0.1 and two former hits it is 1.2.
  return ratio + m_perActorHitCount.Get(target.ActorID) * m_impactData->m_multipDamageRatio;
}

// A hit may destroy anybody, also the owner of this shape: then the list is empty.
void ShootPointDamageFunc::ApplyDamages(ActorRef caster) {
  // Taken before the loop, because the list can shrink to nothing during it. It includes targets
  // that the hit limit will refuse.
  const int32_t count = m_listDamage.Count();
  for (int32_t i = 0; i < m_listDamage.Count(); ++i) {
    ShootPointTargetData& each = *m_listDamage[i];
    int32_t hitCount = 0;
    // An earlier hit of this fire may have removed the target; then nothing is counted for it.
    if (!each.m_target || !CheckCanActorHitCount(*each.m_target, hitCount)) continue;
    ++m_curHitCount;
    const int32_t maxMoves = m_impactData->m_perTargetMaxMoveCount;
    each.m_damageInfo.m_ignoreSkillMove = maxMoves >= 1 && hitCount >= maxMoves;
    if (caster) {
      caster->BuffMgr->ProcessSingleHitCountExtraDamagFunc(count, m_impactData->m_damageIndex, each.m_damageInfo);
    }
    // Taken out of the entry before the hit is sent: if that leads to Destroy, the entry is back
    // in the pool and must not be read afterwards.
    ActorEntity& target = *each.m_target;
    ActorEntityHelper::SendSkillImpacted(target, caster, each.m_damageInfo, *m_impactData, m_source);
    m_curHitAllActorEntities.Add(&target);
  }
}

// Checks and counts in one step, so call it once per hit. hitCount is the number this hit has or
// would have: with a maximum of 2 the third try gives 3 and false, and the stored count stays 2. A
// maximum of 0 sets no limit.
bool ShootPointDamageFunc::CheckCanActorHitCount(const ActorEntity& target, int32_t& hitCount) {
  int32_t& hits = m_perActorHitCount[target.ActorID];
  hitCount = hits + 1;
  if (m_perActorMaxHitCount > 0 && hits >= m_perActorMaxHitCount) return false;
  hits = hitCount;
  return true;
}

}  // namespace BattleCore
