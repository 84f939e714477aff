/*
 * Deals damage along a line between a source position and the place where the ray was created. The
 * far end stays put, and Update can move the source along with the caster. In each update after
 * the start delay, the shape is fitted to the two ends before the damage function fires. The ray
 * ends when it is marked for release or when it outlives the general limit for bullets.
 */
#include "battle/bullet/ray_bullet.h"

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/config/config_set.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/num/battle_layer.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {

void RayBullet::SelfDestroy() { Context().pools.Free(this); }

bool RayBullet::Create(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param) {
  m_elemData = param.elemData;
  if (!BaseCreate(baseParam, *m_elemData, true)) return false;
  const SkillBulletData& data = m_elemData->m_bulletData;
  if (data.m_lockTarget) m_lockTarget = param.target;
  transform.SetPosition(param.initPos);
  // Both ends begin at the same place, so the ray has no length until Update moves the source.
  transform.SetSourcePosition(param.initPos);
  SetScale(data.m_bulletEffect);
  // The velocity doesn't move the ray. It supplies the directions for the scene event at the end.
  m_currFlyVel = param.initForward.normalized() * data.m_initMoveSpeed;
  InitShootPoint();
  m_isFlying = data.m_delayMove <= FP::EN2;
  // Also needed without a delay, because the limit on the ray's life counts from this time.
  m_startFlyTime = Now() + data.m_delayMove;
  m_currFlyVel *= 1 + GetFinalAttr(ActorAttrDataType::BulletFlySpeed);
  m_InitScale = transform.Scale();
  CreateVisual();
  return true;
}

void RayBullet::InitShootPoint() {
  const SkillBulletTestParam& test = m_elemData->m_bulletTestParam;
  // A copy, because the width below and the length in RefreshShootPointParam are changed for this
  // ray alone.
  m_shootTestParam = test.m_shootTestParam;
  if (m_shootTestParam.m_type == SkillShootTestType::SHOOTTEST_DYNAMIC_RAY) {
    m_shootTestParam.m_rect.m_width = m_shootTestParam.m_dynamicRay.m_width;
  }
  if (!test.m_hasShootPoint) return;
  m_shootPointFunc.Init({.repeatMgr = *m_repeatMgr,
                         .source = m_source,
                         .damageAttr = *m_damageAttr,
                         .impactData = m_elemData->m_impactData,
                         .testParam = m_shootTestParam,
                         .countParam = test.m_shootFireCount,
                         .firstBullet = m_firstBullet});
}

bool RayBullet::Update(FP nowTime, FP) {
  // Worked out from the first scale, so the bonus doesn't pile up: scale 2 with an attribute of
  // 0.5 is 3 in every update, not 3 and then 4.5.
  transform.SetScale(m_InitScale * (1 + GetFinalAttr(ActorAttrDataType::SkillRange)));
  if (m_waitFree) return false;
  if (!m_isFlying) {
    if (nowTime < m_startFlyTime) return true;
    // There is no return here, so the ray can already fire in the update that ends its delay.
    m_isFlying = true;
  } else if (m_startFlyTime + BattleCoreConfig::MaxBulletLife < nowTime) {
    Context().Report(ReportLevel::Warning, Format("bullet is fly too long, SKillID[{0}]", m_skillId));
    return false;
  }
  const bool follows =
      m_elemData->m_bulletData.m_rayBulletSourcePosMoveType == RayBulletSourcePosMoveType::MoveTypeFollowActor;
  if (follows && m_caster) transform.SetSourcePosition(m_caster->Position());
  GetFinalAttr(ActorAttrDataType::BulletFlySpeed);
  // Comes after the source has moved and before the shot, so that the shot uses this update's
  // line.
  RefreshShootPointParam();
  // A false answer ends the damage, while the ray itself lives on.
  if (!m_shootPointFunc.TryFire(nowTime, m_shootId, m_battleSide)) m_shootPointFunc.Destroy();
  return true;
}

void RayBullet::RefreshShootPointParam() {
  const TSVector start = transform.SourcePosition(), end = transform.Position();
  // With the source at x = 0 and the end at x = 8, the middle is x = 4 and the length 8.
  m_shootPointFunc.SetPosition((end + start) / 2);
  m_shootPointFunc.SetForward(end - start);
  m_shootTestParam.m_rect.m_length = (end - start).magnitude();
}

void RayBullet::OnDestroyTriggerHitSceneEvent() {
  if (!m_elemData->m_bulletData.m_destroyTriggerHitScenceEvent) return;
  m_repeatMgr->TriggerHitSceneEvent(m_skillId, m_shootId, m_currFlyVel, transform.Position(), m_currFlyVel * -1,
                                    BattleLayer::WalkerLayer, nullptr);
}

}  // namespace BattleCore
