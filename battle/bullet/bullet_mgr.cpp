#include "battle/bullet/bullet_mgr.h"

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/bullet_be_hit_param.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

CreateBulletBaseParam BulletMgr::CreateBaseParam(ActorRef caster, uint32_t skillId,
                                                 const SkillDamageAttr& damageAttr, SkillPlayData* cast) {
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

ShootPointBullet* BulletMgr::CreateShootPointBullet(const CreateBulletBaseParam& baseParam,
                                                    CreateShootPointBulletParam param, FP damageRatio) {
  ShootPointBullet* bullet = Take<ShootPointBullet>(baseParam);
  if (!bullet) return nullptr;
  bullet->SetDamageRatio(damageRatio);
  const SkillShootPointPosition& place = param.elemData->m_position;
  const ActorRef caster = baseParam.caster;
  TSVector offset = place.m_posOffset;
  if (place.m_bMonsterLeftFlip && caster && caster->IsMoveToLeft) offset.x = -offset.x;
  if (place.m_type == SkillElemPositionType::FromCaster && caster) {
    param.initPos = caster->DmPoint->GetDummyPosition(place.m_shootPoint, offset, place.m_isGlobalPos);
  } else if (place.m_type == SkillElemPositionType::FromScreenCenter) {
    param.initPos = offset;
    param.initForward = TSVector::forward;
  }
  if (!bullet->Create(baseParam, param)) {
    bullet->SelfDestroy();
    return nullptr;
  }
  AddBulletList(*bullet);
  return bullet;
}

void BulletMgr::AddBulletList(Bullet& bullet) {
  m_listBullet.Add(&bullet);
  if (bullet.GetTypeId() == EntityTypeDefine::EntityFlyBullet) m_allFlyBullet.Add(&bullet);
  if (bullet.Caster()) bullet.Caster()->Caster->RepeatMgr().TriggerBulletCreateEvent(bullet.ShootId());
}

void BulletMgr::FixedUpdate() {
  for (int32_t i = 0; i < m_listBullet.Count();) {
    Bullet* bullet = m_listBullet[i];
    const PoolRef<Bullet> present(bullet);
    const bool goesOn = bullet->Update(Context().time, Context().deltaTime);
    if (!present) continue;  // its own hit had all bullets cleared
    if (goesOn) {
      ++i;
      continue;
    }
    bullet->OnDestroyTriggerHitSceneEvent();
    if (!present) continue;
    m_listBullet.RemoveAt(i);
    DoDestroyBullet(*bullet);
  }
  FlushVisualEvent();
}

void BulletMgr::FlushVisualEvent() {
  for (Bullet* bullet : m_listBullet) bullet->FlushVisualEvent();
}

void BulletMgr::DoDestroyBullet(Bullet& bullet) {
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

void BulletMgr::ClearBullet() {
  for (Bullet* bullet : m_listBullet) bullet->SelfDestroy();
  m_listBullet.Clear();
  for (Bullet* bullet : m_listDelayDestroy) bullet->SelfDestroy();
  m_listDelayDestroy.Clear();
  m_allFlyBullet.Clear();
}

void BulletMgr::ClearFlyBulletBySide(ActorEntitySide side) {
  for (Bullet* bullet : m_listBullet) {
    if (bullet->TargetSide().IsMatch(side)) bullet->MarkWaitDestroy();
  }
}

void BulletMgr::SendCheckHiBulletEvent(const BulletBeHitParam& area) {
  for (Bullet* bullet : m_allFlyBullet) bullet->SendCheckHiBulletEvent(area);
}

}  // namespace BattleCore
