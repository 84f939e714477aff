/*
 * Creates bullets, steps them and puts them back into their pools. A Create call goes through
 * Take, which checks the caster's SkillRepeatMgr, and Release, which sets the bullet up and lists
 * it. FixedUpdate steps the list; a bullet whose Update answers false goes back at once or waits
 * in m_listDelayDestroy for its timer. m_stepped marks the bullet being updated, and ClearBullet
 * sets it to null to tell FixedUpdate that the list has been emptied meanwhile.
 */
#include "battle/bullet/bullet_mgr.h"

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/bullet_be_hit_param.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/bullet/focus_laser_bullet.h"
#include "battle/bullet/light_chain_bullet.h"
#include "battle/bullet/ray_bullet.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

CreateBulletBaseParam BulletMgr::CreateBaseParam(ActorRef caster, uint32_t skillId,
                                                 const SkillDamageAttr& damageAttr, SkillPlayData* cast) {
  // The flag in cast is set by the first call, so only that one gets true, even if its bullet
  // can't be created afterwards.
  const bool isFirst = cast && !std::exchange(cast->FirstBulletCreated, true);
  return {.caster = caster, .skillId = skillId, .attrData = &damageAttr, .FirstBullet = isFirst};
}

template <class T>
T* BulletMgr::Take(const CreateBulletBaseParam& baseParam) {
  const ActorEntity* caster = baseParam.caster.Remains();
  if (!caster || !caster->Caster || caster->Caster->RepeatMgr().IsDestroyed()) {
    Context().Report(ReportLevel::Warning, Format("SkillId[{0}] repeat mgr is destroy", baseParam.skillId));
    return nullptr;
  }
  T* bullet = Context().pools.Alloc<T>();
  bullet->InitEntity(Context());
  return bullet;
}

template <class T, class Param>
T* BulletMgr::Release(T* bullet, const CreateBulletBaseParam& baseParam, const Param& param) {
  if (!bullet) return nullptr;
  if (!bullet->Create(baseParam, param)) {
    // The bullet is in no list yet, so it only has to go back to its pool.
    bullet->SelfDestroy();
    return nullptr;
  }
  AddBulletList(*bullet);
  return bullet;
}

FlyBullet* BulletMgr::CreateFlyBullet(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param) {
  return Release(Take<FlyBullet>(baseParam), baseParam, param);
}

RayBullet* BulletMgr::CreateRayBullet(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param) {
  return Release(Take<RayBullet>(baseParam), baseParam, param);
}

LightChainBullet* BulletMgr::CreateLightChainBullet(const CreateBulletBaseParam& baseParam,
                                                    const CreatLightChainBulletParam& param) {
  return Release(Take<LightChainBullet>(baseParam), baseParam, param);
}

FocusLaserBullet* BulletMgr::CreateFoucusLaserBullet(const CreateBulletBaseParam& baseParam,
                                                     const CreateFocusLaserBulletParam& param) {
  return Release(Take<FocusLaserBullet>(baseParam), baseParam, param);
}

ShootPointBullet* BulletMgr::CreateShootPointBullet(const CreateBulletBaseParam& baseParam,
                                                    CreateShootPointBulletParam param, FP damageRatio) {
  ShootPointBullet* bullet = Take<ShootPointBullet>(baseParam);
  if (!bullet) return nullptr;
  bullet->SetDamageRatio(damageRatio);
  const SkillShootPointPosition& place = param.elemData->m_position;
  const ActorRef caster = baseParam.caster;
  TSVector offset = place.m_posOffset;
  if (place.m_bMonsterLeftFlip && caster && caster->IsMoveToLeft) offset.x = -offset.x;
  // With another type, or with FromCaster but no caster, initPos stays as the caller has set it.
  if (place.m_type == SkillElemPositionType::FromCaster && caster) {
    param.initPos = caster->DmPoint->GetDummyPosition(place.m_shootPoint, offset, place.m_isGlobalPos);
  } else if (place.m_type == SkillElemPositionType::FromScreenCenter) {
    param.initPos = Context().logic->GetScreenCenter() + offset;
    param.initForward = TSVector::forward;
  }
  return Release(bullet, baseParam, param);
}

void BulletMgr::AddBulletList(Bullet& bullet) {
  m_listBullet.Add(&bullet);
  if (bullet.GetTypeId() == EntityTypeDefine::EntityFlyBullet) m_allFlyBullet.Add(&bullet);
  if (bullet.Caster()) bullet.Caster()->Caster->RepeatMgr().TriggerBulletCreateEvent(bullet.ShootId());
}

void BulletMgr::FixedUpdate() {
  // Count is read anew in each round, so bullets added during a step can still be stepped in this
  // frame. If A of [A, B, C] ends, C takes its place and is stepped before B.
  for (int32_t i = 0; i < m_listBullet.Count();) {
    Bullet* bullet = m_stepped = m_listBullet[i];
    const bool goesOn = bullet->Update(Context().time, Context().deltaTime);
    if (!goesOn && m_stepped) bullet->OnDestroyTriggerHitSceneEvent();
    // Null here means that ClearBullet ran during this step. The list no longer holds the bullet,
    // so nothing is removed; it was spared until now because its own code was still running.
    if (!std::exchange(m_stepped, nullptr)) {
      bullet->SelfDestroy();
    } else if (goesOn) {
      ++i;
    } else {
      m_listBullet.RemoveAt(i);
      DoDestroyBullet(*bullet);
    }
  }
  FlushVisualEvent();
}

void BulletMgr::FlushVisualEvent() {
  for (Bullet* bullet : m_listBullet) bullet->FlushVisualEvent();
}

void BulletMgr::DoDestroyBullet(Bullet& bullet) {
  // With a delay the bullet stays in m_allFlyBullet, so areas still reach it. Without one it has
  // to leave that list before the pool can hand it out again.
  if (bullet.DelayDestroyTime() > FP::Zero) {
    m_listDelayDestroy.Add(&bullet);
    bullet.StartDelayDestroy(bullet.DelayDestroyTime());
  } else {
    m_allFlyBullet.Remove(&bullet);
    bullet.SelfDestroy();
  }
}

void BulletMgr::OnDelayDestroy(Bullet& bullet) {
  m_listDelayDestroy.Remove(&bullet);
  m_allFlyBullet.Remove(&bullet);
  bullet.SelfDestroy();
}

// A hit may call this while its bullet is being updated: that bullet ends by itself after its step.
void BulletMgr::ClearBullet() {
  for (Bullet* bullet : m_listBullet) {
    if (bullet != m_stepped) bullet->SelfDestroy();
  }
  m_stepped = nullptr;
  m_listBullet.Clear();
  // Going back to the pool also stops the delay timer, so OnDelayDestroy won't be called for
  // these.
  for (Bullet* bullet : m_listDelayDestroy) bullet->SelfDestroy();
  m_listDelayDestroy.Clear();
  m_allFlyBullet.Clear();
}

void BulletMgr::ClearFlyBulletBySide(ActorEntitySide side) {
  for (Bullet* bullet : m_listBullet) {
    // Bullets are marked and not removed, so the loop can go on over the same list.
    // MarkWaitDestroy does nothing in kinds that don't override it.
    if (bullet->TargetSide().IsMatch(side)) bullet->MarkWaitDestroy();
  }
}

void BulletMgr::SendCheckHiBulletEvent(const BulletBeHitParam& area) {
  for (Bullet* bullet : m_allFlyBullet) bullet->SendCheckHiBulletEvent(area);
}

}  // namespace BattleCore
