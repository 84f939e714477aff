// Whom and what a fly bullet hits, and what follows.
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/core/battle_config_data.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/move/move_cmpt_param.h"
#include "battle/num/battle_layer.h"
#include "battle/num/ts_math.h"
#include "battle/search/actor_physics.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {

// Tests for hits on the way since the last test. False when the bullet has to end.
bool FlyBullet::CheckBulletHit(Flight& flight, bool isFlyBacking) {
  flight.hasReflect = false;
  // Bullets without direct damage leave here, so the walls below don't turn or end them either.
  if (!m_elemData->m_bulletTestParam.m_hasBulletDamage) return true;
  const TSVector way = flight.pos - m_lastCheckPos;
  if (way.IsZero()) return true;
  // At most one actor is handled per test, even if the way crosses several.
  if (ActorEntity* actor = FindHitActor(way)) {
    const HitResult result = ProcessHitActor(flight, *actor, isFlyBacking);
    if (result == HitResult::Ends) return false;
    // Also reached when ProcessHitActor has let the actor pass without a hit, for example in the
    // pause between two hits. The slowing therefore lasts while the bullet still finds him.
    TriggleHitDelayFly();
    SetHitActorImpact(*actor);
    if (result == HitResult::Turns) {
      // Reflect may put the bullet back on the place tested last. Then no turn is reported, and
      // the walls aren't tested in this frame.
      if ((flight.pos - m_lastCheckPos).magnitude() <= FP::Zero) return true;
      flight.hasReflect = true;
    }
  }
  TSVector ignored;
  // Here touching a wall ends the bullet, so the new direction isn't needed. The check comes
  // before ProcessHitScene, which could turn the bullet instead.
  if (m_bulletData->m_bCheckHitScene && CheckBulltHit(flight.dir, flight.pos, ignored)) {
    RaiseHitScene(m_shootId, flight.dir, flight.dir, this);
    return false;
  }
  if (!isFlyBacking && ProcessHitScene(flight)) flight.hasReflect = true;
  return true;
}

ActorEntity* FlyBullet::FindHitActor(TSVector way) {
  const SkillBulletTestParam& test = m_elemData->m_bulletTestParam;
  if (test.m_type == SkillBulletTestType::None || !m_elemData->m_layerMask.m_maskActor) return nullptr;
  // Reflect has found this actor within reach already. The exchange clears him, so he is returned
  // without a test only once.
  if (m_nextReflectHitActor) return std::exchange(m_nextReflectHitActor, {}).Get();
  const bool isRay = test.m_type == SkillBulletTestType::LineRay;
  const FP radius = test.m_radius * GetBulletImpactScale();
  constexpr auto kEnemy = SkillDispTargetType::SkillTargetEnemy;
  const bool isLevel = way.y == FP::Zero;  // or the shapes may be turned oddly
  // The sum of both parts is never shorter than the way, so a circle of this size around its start
  // covers it all: a way of 3 and 4 is 5 long and gives 7, plus room for the radius. This cheap
  // check saves the exact one when nobody is near.
  const FP reach = FP::Abs(way.x) + FP::Abs(way.z) + 2 * radius;
  if (!m_bulletData->m_onlyHurtTarget && isLevel && !IsAnybodyNear(m_lastCheckPos, reach, kEnemy)) {
    CheckNobody();
    m_lastHitInfo = {};
    return nullptr;
  }
  const FP distance = way.magnitude();
  const TSVector dir = way / distance;
  // Such a bullet tests nobody but its locked target and flies through all others. Without a
  // target it hits nobody.
  if (m_bulletData->m_onlyHurtTarget) {
    if (!m_lockTarget) return nullptr;
    const bool isHit =
        isRay ? CheckOverlap(ActorRaycastInput(m_lastCheckPos, dir, distance), *m_lockTarget)
              : CheckOverlap(ActorSpherecastInput(m_lastCheckPos, radius, dir, distance, true), *m_lockTarget);
    return isHit ? m_lockTarget.Get() : nullptr;
  }
  ActorEntity* found = isRay ? CheckRaycastTarget(m_lastCheckPos, dir, distance, kEnemy)
                             : CheckSphereCastActor(m_lastCheckPos, radius, dir, distance, kEnemy);
  m_lastHitInfo = found;
  return found;
}

void FlyBullet::FilterListActor(OrderedList<ActorEntity*>& list) {
  if (m_elemData->m_targetType != SkillDispTargetType::SkillTargetPlayer) return;
  // Goes from the last to the first, so that removing an entry doesn't shift those still to be
  // visited. Players other than the caster remain.
  list.ForEachFromLast([&](ActorEntity* each) {
    if (!ActorEntityHelper::IsPlayerActor(each) || each == m_caster.Get()) list.Remove(each);
  });
}

FlyBullet::HitResult FlyBullet::ProcessHitActor(Flight& flight, ActorEntity& actor, bool isFlyBacking) {
  if (ActorEntityHelper::IsDied(actor)) return HitResult::GoesThrough;
  // Spent on the first contact; the next one with the same actor counts.
  if (m_firstIgnorActor.Get() == &actor) {
    m_firstIgnorActor = {};
    return HitResult::GoesThrough;
  }
  const FP pause = m_elemData->m_impactData.m_impcatMinInteravl;
  // Only the last actor is remembered, so the pause ends early if another one is hit in between.
  // With a pause of 0.5, an actor hit at 10 can be hit again from 10.5 on.
  if (m_lastHitActor.Get() == &actor && m_lastHitActorTime + pause > Now()) return HitResult::GoesThrough;
  m_lastHitActor = actor;
  m_lastHitActorTime = Now();
  // The result isn't used, so the limit of the shape can't hold back this direct hit.
  if (m_shootPointFunc.IsActive()) m_shootPointFunc.Limit().CheckHitRecord(Now(), actor);
  if (m_remote) Context().Next(FP::Zero, FP::One);  // the result isn't used, but later draws depend on it
  OnHitTarget(flight.dir, actor);
  ++m_perActorHitCount[actor.ActorID];
  // Counted before AfterHit, whose limits therefore include the present hit.
  ++m_hitActorCount;
  // On the way back the bullet goes through everybody, whatever its hit type says.
  const HitResult result = isFlyBacking ? HitResult::GoesThrough : AfterHit(flight, actor);
  // Applies from the next hit on, as OnHitTarget has already run. A ratio of 0.8 gives 1, 0.8 and
  // 0.64 for three hits.
  if (result != HitResult::Ends) m_damageRatio *= m_bulletData->m_hitActorDamageRatio;
  return result;
}

FlyBullet::HitResult FlyBullet::AfterHit(Flight& flight, ActorEntity& actor) {
  switch (m_bulletData->m_hitActorType) {
    case SkillBulletHitActorType::HitNormal: return HitResult::Ends;
    case SkillBulletHitActorType::HitThrough: return GoThrough(actor);
    case SkillBulletHitActorType::HitReflect: return Reflect(flight, actor);
    case SkillBulletHitActorType::HitRebound: break;
  }
  // With a count of 2 the first two hits turn the bullet and the third ends it.
  if (m_bulletData->m_randomReboundCount < m_hitActorCount) return HitResult::Ends;
  Rebound(flight, actor);
  return HitResult::Turns;
}

// Some targets count as more than one.
FlyBullet::HitResult FlyBullet::GoThrough(ActorEntity& actor) {
  // -1 stands for no limit.
  if (m_bulletData->m_hitThroughCount == -1) return HitResult::GoesThrough;
  // Added on top of the one that ProcessHitActor has counted. With a limit of 2 and no resistance
  // the third hit ends the bullet; with a resistance of 1 each hit counts as two, and the second
  // one ends it.
  m_hitActorCount += ActorAttrHelper::GetFinalAttr(actor, ActorAttrDataType::BulletThroughResistance).AsInt();
  const int32_t most = (m_bulletData->m_hitThroughCount + m_bulletThrough).AsInt();
  return most < m_hitActorCount ? HitResult::Ends : HitResult::GoesThrough;
}

// The bullet jumps to the middle of the actor that it has hit, and flies on to the next one.
FlyBullet::HitResult FlyBullet::Reflect(Flight& flight, const ActorEntity& actor) {
  // A limit of 3 allows three jumps, and the fourth hit ends the bullet. An attempt that finds no
  // next actor uses up a jump too.
  if (m_reflectActorCount >=
      m_bulletData->m_reflectEnemyCount + GetFinalAttr(ActorAttrDataType::ReflectEnemyCount)) {
    return HitResult::Ends;
  }
  ++m_reflectActorCount;
  ActorEntity* next = FindNextNearEnemyActor(actor);
  if (!next) return m_bulletData->m_reflectNoTargetSave ? HitResult::GoesThrough : HitResult::Ends;
  // Only x and z are taken over; the bullet keeps its height.
  flight.pos = MoveUtil::SetXZ(flight.pos, actor.Position());
  const TSVector toNext = MoveUtil::GetXZForward(next->Position(), flight.pos);
  FP reach = next->ConfigData.RuntimeCapusRadius;
  const SkillBulletTestParam& test = m_elemData->m_bulletTestParam;
  // A round bullet touches the next actor from further away, by its own scaled radius. A ray has
  // no width to add.
  if (test.m_type == SkillBulletTestType::SphereRay) reach += test.m_radius * GetBulletImpactScale();
  // With radii of 0.5 and 0.2 the reach is 0.7. An actor at 0.6 is already touched, as 0.36 <=
  // 0.49, so he is remembered for the next test and the direction stays.
  if (toNext.sqrMagnitude() > reach * reach) {
    flight.dir = toNext.normalized();
  } else {
    m_nextReflectHitActor = next;
  }
  // Otherwise Steer would pull the bullet back to the actor it has just left.
  if (m_bulletData->m_lockTarget) m_lockTarget = next;
  return HitResult::Turns;
}

// Of two candidates the later one in the list wins if it is nearer, or if it was hit less often.
ActorEntity* FlyBullet::FindNextNearEnemyActor(const ActorEntity& center) const {
  // A distance of zero or less, and a hit limit below 1, mean no limit.
  const FP farthest = m_bulletData->m_reflectEnemyDistance;
  const int32_t mostHits = m_bulletData->m_reflectCntLimit;
  ActorEntity* chosen = nullptr;
  int32_t leastHits = 0;
  FP least;
  // Searches the side of the actor that was hit, whatever the side of the caster.
  for (ActorEntity* actor : Context().actorMgr->GetAllActorsBySide(center.Side)) {
    if (actor == &center || actor->IsDied()) continue;
    const FP distance = TSVector::DistanceSquare(actor->Position(), center.Position());
    if (farthest > FP::Zero && distance > farthest * farthest) continue;
    const int32_t hits = m_perActorHitCount.Get(actor->ActorID);
    if (mostHits >= 1 && hits >= mostHits) continue;
    // The order of the list matters. After an actor with no hits at a square distance of 9, one
    // with 1 hit at 4 wins by distance, and then one with no hits at 16 wins by its count.
    if (chosen && hits >= leastHits && distance >= least) continue;
    chosen = actor;
    leastHits = hits;
    least = distance;
  }
  return chosen;
}

// Turns the bullet as if it had hit a round body. The angle doesn't depend on the side from which it came.
void FlyBullet::Rebound(Flight& flight, const ActorEntity& actor) {
  const TSVector center = actor.Position();
  const FP slope = (m_lastCheckPos.z - center.z) / (m_lastCheckPos.x - center.x);
  // The factors for degrees and radians cancel out, so the angle stays in radians.
  const FP radians = TSMath::Atan(slope) * TSMath::Rad2Deg * TSMath::Pi / 180;
  const FP radius = actor.ConfigData.RuntimeCapusRadius;
  const TSVector touched(center.x + radius * TSMath::Cos(radians), 0, center.z + radius * TSMath::Sin(radians));
  // Atan can't tell opposite sides of the actor apart. That does no harm, as a reflection is the
  // same for a normal and its opposite.
  flight.dir = TSVector::Reflect(flight.dir, (center - touched).normalized()).normalized();
  m_isFlyDirChanged = true;
}

void FlyBullet::OnHitTarget(TSVector flyDir, ActorEntity& actor) {
  // When the limit refuses, there is neither damage nor an event. ProcessHitActor still counts the
  // hit, and the bullet goes on or ends as after any other.
  if (m_shareLimit && !m_shareLimit->CheckHitRecord(Now(), actor)) return;
  const SkillImpactData& impact = m_elemData->m_impactData;
  DamageInfo damage;
  damage.sourceType = DamageSourceType::SourceBullet;
  // Without an impact type the damage keeps its defaults, but the event and the impact below are
  // still sent.
  if (impact.m_ImpactType != SkillImpactType::IMPACT_NONE) FillDamage(actor, damage);
  damage.m_damageRatio = m_damageRatio;
  damage.m_hitPos = transform.Position();

  m_shootData.Set(actor, m_shootId, flyDir, &damage);
  m_shootData.m_bulletHitPos = actor.DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_BREAST);
  m_shootData.m_damageHitPos = transform.Position();
  m_shootData.m_isFromFlyObjHit = true;
  m_shootData.FirstBullet = m_firstBullet;
  // Comes before impactDir is set, so the event doesn't see that direction yet. The flag for the
  // first hit is handed over once and cleared.
  m_repeatMgr->TriggerShootEvent(m_skillId, m_shootData, std::exchange(m_firstHitTarget, false));

  switch (impact.m_backDir) {
    case HitBackDir::HIT_BACK_CASTER:
      damage.impactDir = actor.Position() - m_repeatMgr->OwnActor().Position();
      break;
    case HitBackDir::HIT_BACK_IMPACT_POINT: damage.impactDir = flyDir; break;
    case HitBackDir::HIT_BACK_TARGET: damage.impactDir = TSVector::forward; break;
    // Leaves impactDir at its default.
    case HitBackDir::HIT_BACK_IMPACT_POINT_RECT: break;
  }
  ActorEntityHelper::SendSkillImpacted(actor, m_caster, damage, impact, m_source);
}

void FlyBullet::FillDamage(ActorEntity& actor, DamageInfo& damage) const {
  const SkillImpactData& impact = m_elemData->m_impactData;
  damage.magicType = static_cast<int32_t>((*m_damageAttr)[impact.m_damageIndex].MagicType);
  damage.bulletFlyDis = TSVector::Distance(actor.Position(), m_repeatMgr->OwnActor().Position());
  // HIT_MOVE_NO_IMPACT skips the damage calculation, while both moving types get the distance to
  // the bullet.
  const bool hurts = impact.m_ImpactType != SkillImpactType::HIT_MOVE_NO_IMPACT;
  // The bonus from areas is added to the ratio and not multiplied: 0.8 and 0.2 give 1.
  if (hurts) CalcDamage(actor, impact, m_damageRatio + m_bulletImpactDamageRatio, damage);
  if (!hurts || impact.m_ImpactType == SkillImpactType::HIT_MOVE) {
    damage.damageToCenterDist = TSVector::Distance(actor.Position(), transform.Position());
  }
}

// Each actor that was hit slows the bullet for a while.
void FlyBullet::SetHitActorImpact(const ActorEntity& actor) {
  if (!m_bulletData->m_hitSlowSpeed) return;
  const FP end = Now() + m_bulletData->m_perHitSlowSpeedRatioDuration;
  // A further hit on the same actor only renews his time, so he counts once however often he is
  // hit.
  for (BulletHitActorImpact& each : m_listAllBulletHitActorImpacts) {
    if (each.m_actorGid != actor.ActorID) continue;
    each.m_destroyImpactTime = end;
    return;
  }
  m_listAllBulletHitActorImpacts.Add({actor.ActorID, end});
}

FP FlyBullet::CalAfterHitActorSpeed(FP speed) const {
  speed *= 1 + m_bulletImpactSpeed;
  if (!m_bulletData->m_hitSlowSpeed) return speed;
  FP resist;
  for (const BulletHitActorImpact& each : m_listAllBulletHitActorImpacts) {
    // Entries that have run out stay in the list and are passed over here.
    if (each.m_destroyImpactTime > Now()) resist += 1;
  }
  // The loss is an amount of speed, capped by a share of it. With a speed of 10, two actors, a
  // resistance of 4 and a cap of 0.3 it is the smaller of 0.5 and 3, which leaves 9.5.
  return speed - TSMath::Min(resist / m_bulletData->m_resistanceBulletFlyResistance,
                             m_bulletData->m_maxHitSlowSpeedRatio * speed);
}

void FlyBullet::TriggleHitDelayFly() {
  // The interval counts from the start of the last stop. With a duration of 0.1 and an interval of
  // 0.5, a hit at 10 stops the bullet until 10.1, and no other hit stops it up to 10.5.
  if (!m_bulletData->m_stopFly || Now() <= m_nextTriggleDelayFlyTime) return;
  m_hitStartFlyTime = Now() + m_bulletData->m_stopFlyDuration;
  m_nextTriggleDelayFlyTime = Now() + m_bulletData->m_stopFlyInterval;
}

void FlyBullet::FireShootPoints() {
  FireShootPoint(m_centerShootPointFunc, m_elemData->m_centerImpactData.m_shootId);
  FireShootPoint(m_shootPointFunc, m_shootId);
}

// Hits of the shape slow the bullet only if they hit a single actor.
void FlyBullet::FireShootPoint(ShootPointDamageFunc& func, int32_t shootId) {
  if (!func.IsActive()) return;
  const uint32_t hitsBefore = func.HitCount();
  // When the shape can't fire any more it is shut down, and later calls return at the check above.
  if (!func.TryFire(Now(), shootId, m_battleSide)) return func.Destroy();
  // The count is compared with the one before firing, so only a single new hit goes on. A bullet
  // that has arrived has no flight left to slow.
  if (m_reachDest || func.HitCount() != hitsBefore + 1) return;
  TriggleHitDelayFly();
  SetHitActorImpact(*func.HitActors()[0]);
}

void FlyBullet::SendCheckHiBulletEvent(const BulletBeHitParam& area) {
  if (area.m_sideFilter.IsMatch(m_casterSide) && !m_allBulletBeHitParams.Contains(&area)) {
    // Keeps the address, not a copy, so the area must exist as long as Update goes through the
    // list.
    m_allBulletBeHitParams.Add(&area);
  }
}

// Each area changes the bullet only once.
void FlyBullet::CheckBulletBeHit(const BulletBeHitParam& area, TSVector lastPos, TSVector curPos, TSVector dir) {
  const auto gid = static_cast<uint64_t>(area.m_gid);
  const FP length = (curPos - lastPos).magnitude();
  // Without a way there is nothing to sweep. The id is only added after an overlap, so an area
  // that was missed is tested again in the next frame.
  if (!area.m_init || m_allBulletBeHitParamsState.Contains(gid) || length <= FP::Zero) return;
  const SkillBulletTestParam& test = m_elemData->m_bulletTestParam;
  FP width;
  if (test.m_hasBulletDamage) {
    width = test.m_radius;
  } else {
    switch (test.m_shootTestParam.m_type) {
      case SkillShootTestType::SHOOTTEST_RADIUS: width = test.m_shootTestParam.m_range.m_radiusOut; break;
      case SkillShootTestType::SHOOTTEST_RECT:
      case SkillShootTestType::SHOOTTEST_DYNAMIC_RAY: width = test.m_shootTestParam.m_rect.m_length; break;
      // Other shapes give no width, so areas don't change such bullets.
      default: return;
    }
  }
  // The box lies around the middle of the way and is as long as the way: from 2 to 4 its centre is
  // 3 and its length 2.
  const BoxVer swept = MakeBoxVer((lastPos + curPos) * (5 * FP::EN1), width * GetBulletImpactScale(), length, dir);
  if (!CheckBoxOverlapAABBBox(swept, area.m_center, area.m_size)) return;
  AddBulletImapct(area.m_bulletImapctDatasdatas.m_bulletImapctData1);
  AddBulletImapct(area.m_bulletImapctDatasdatas.m_bulletImapctData2);
  AddBulletImapct(area.m_bulletImapctDatasdatas.m_bulletImapctData3);
  m_allBulletBeHitParamsState.Add(gid);
}

void FlyBullet::AddBulletImapct(const BulletImapctData& data) {
  switch (data.m_ImpactType) {
    // The ratios of several areas add up: 0.2 and -0.1 make the speed factor 1.1.
    case BulletImpactType::ImpactSpeed: m_bulletImpactSpeed += data.m_ratio; break;
    case BulletImpactType::ImpactDamage: m_bulletImpactDamageRatio += data.m_ratio; break;
    case BulletImpactType::ImpactDamageScale: m_bulletImpactScale += data.m_ratio; break;
    case BulletImpactType::ImpactNone: break;
  }
  // The shapes keep no link to the sums above, so each change is passed on to both of them.
  m_centerShootPointFunc.SetBulletImapctData(data);
  m_shootPointFunc.SetBulletImapctData(data);
}

// In a corner the upper or lower wall counts.
bool FlyBullet::CheckBulltHit(TSVector dir, TSVector pos, TSVector& newDir) const {
  using Field = BattleConfigData;
  newDir = dir;
  bool isTouched = false;
  // The bullet must also be flying outwards. One that has been turned but is still beyond the edge
  // isn't turned a second time.
  if ((pos.x > Field::SceneBoundaryRight && dir.x > FP::Zero) ||
      (pos.x < Field::SceneBoundaryLeft && dir.x < FP::Zero)) {
    newDir = {-dir.x, dir.y, dir.z};
    isTouched = true;
  }
  const FP lastZ = m_viewLastPos2D.y;
  // The field has two lower edges, and the last place decides which one counts. With the wall at 2
  // and the scene edge at 0, a bullet last seen at 3 meets the wall, while one at 1 is already
  // past it and flies on to 0.
  const FP bottom = lastZ >= Field::WallBoundaryBottom ? Field::WallBoundaryBottom : Field::SceneBoundaryBottom;
  const bool isBelow = lastZ >= bottom && pos.z < bottom;
  if ((pos.z > Field::SceneBoundaryTop && dir.z > FP::Zero) || (isBelow && dir.z < FP::Zero)) {
    // Built from `dir` and not from `newDir`, which drops a turn by the side wall.
    newDir = {dir.x, dir.y, -dir.z};
    isTouched = true;
  }
  return isTouched;
}

// A bullet that can be turned by walls raises this event in every frame in which no wall has turned it.
bool FlyBullet::ProcessHitScene(Flight& flight) {
  const FP most = GetFinalAttr(ActorAttrDataType::ChainCount) + m_bulletData->m_sceneReflectCount;
  if (most <= FP::Zero) return false;
  TSVector newDir;
  // Each contact raises the count, even beyond the limit. With a limit of 2 the third contact
  // makes it 3, so the bullet isn't turned and the event is raised instead.
  if (CheckBulltHit(flight.dir, flight.pos, newDir) && most >= ++m_hitSceneCount) {
    m_isFlyDirChanged = true;
    m_damageRatio *= m_bulletData->m_hitSceneDamageRatio;
    flight.dir = newDir;
    return true;
  }
  RaiseHitScene(m_shootId, flight.dir, flight.dir, this);
  return false;
}

void FlyBullet::SendHitScenceEvent() {
  if (m_bulletData->m_sendHitScenceEvent) {
    SendHitScenceEvent(m_bulletData->m_hitScenceEventParam, m_hitSceneTimer);
  }
  if (m_bulletData->m_sendHitScenceEvent2) {
    SendHitScenceEvent(m_bulletData->m_hitScenceEventParam2, m_hitSceneTimer2);
  }
}

void FlyBullet::SendHitScenceEvent(const SkillBulletHitSceneParam& param, HitSceneTimer& timer) {
  // A count below 1 means no limit.
  if (param.m_count >= 1 && timer.totalSendCount >= param.m_count) return;
  // The delay only matters for the first event; after that the interval from the last one decides.
  // With a start at 10 and a delay of 0.5, nothing is sent up to 10.5.
  if (Now() <= m_startFlyTime + param.m_delay || timer.lastSendTime + param.m_interVal > Now()) return;
  timer.lastSendTime = Now();
  ++timer.totalSendCount;
  RaiseHitScene(param.m_shootId, m_randBaseVelDir, m_randBaseVelDir * -1, this);
}

void FlyBullet::OnDestroyTriggerHitSceneEvent() {
  if (m_bulletData->m_destroyTriggerHitScenceEvent) {
    // Passes no bullet, unlike the timed events, as this one is going away.
    RaiseHitScene(m_shootId, m_randBaseVelDir, m_randBaseVelDir * -1, nullptr);
  }
}

void FlyBullet::RaiseHitScene(int32_t shootId, TSVector inDir, TSVector normal, Bullet* bullet) {
  // The place is that of the transform, so a jump made by Reflect in this frame doesn't show in it
  // yet.
  m_repeatMgr->TriggerHitSceneEvent(m_skillId, shootId, inDir, transform.Position(), normal,
                                    BattleLayer::WalkerLayer, bullet);
}

}  // namespace BattleCore
