/*
 * Gives bullets their shared start, attribute reads, direct hits and end. BaseCreate copies the
 * cast's data into the bullet and counts it with the caster's SkillRepeatMgr; Destroy gives that
 * count back and clears the fields for the next use. In between, the cast checks compare what they
 * touch with m_listInHitActor to report newcomers, and Strike turns a hit into damage, a shoot
 * event and an impact message. All of these rely on what BaseCreate has set, so it has to succeed
 * first.
 */
#include "battle/bullet/bullet.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_layer.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/search/actor_physics.h"
#include "battle/search/find_target_helper.h"
#include "battle/shot/skill_damage_helper.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

Bullet::~Bullet() = default;

bool Bullet::BaseCreate(const CreateBulletBaseParam& param) {
  // Nothing is stored or counted on this way out, so m_repeatMgr stays null and Destroy has no
  // count to give back.
  if (!param.caster) return false;
  m_caster = param.caster;
  m_damageAttr = param.attrData;
  m_source.m_skillId = param.skillId;
  // Kept apart from m_caster, so that Destroy can lower the count even when the caster reference
  // has become empty.
  m_repeatMgr = &m_caster->Caster->RepeatMgr();
  m_repeatMgr->AddBulletCnt();
  m_casterSide = m_caster->Side;
  m_skillId = param.skillId;
  m_shootId = param.shootId;
  m_battleSide = param.side;
  m_sceneLayerMask = param.sceneColliderLayerMask;
  m_sceneExceptTag = param.sceenColliderExceptTag;
  m_firstBullet = param.FirstBullet;
  m_curSkillNotEffectByAttr = Context().cfg->Skill.IgnoresAttributes(m_skillId);
  return true;
}

bool Bullet::BaseCreate(CreateBulletBaseParam param, const SkillElemBullet& elemData, bool hitsEnemies) {
  if (!param.caster) return false;
  // The side filter reads the caster, hence the null check above. The scene layers are then
  // derived from the filter, so it has to be filled first.
  param.side = {param.caster->Side, hitsEnemies};
  const auto layers = ActorEntityLayer::GetBulletSceneColliderLayer(param.side, elemData.m_layerMask);
  param.sceneColliderLayerMask = layers.mask;
  param.sceenColliderExceptTag = layers.exceptTag;
  param.shootId = elemData.m_impactData.m_shootId;
  if (!BaseCreate(param)) return false;
  m_source.m_subSkillld = elemData.m_subSkillID;
  return true;
}

FP Bullet::Now() const { return Context().time; }

FP Bullet::GetFinalAttr(ActorAttrDataType type) const {
  // An empty caster or a skill that ignores attributes gives zero before ImpactSkillAttr is
  // reached, so such a call draws nothing.
  if (!m_caster || m_curSkillNotEffectByAttr) return FP::Zero;
  FP value = m_caster->Data->GetAttrValue(type);
  m_caster->ImpactSkillAttr(type, value, m_skillId, m_source.m_subSkillld);
  return value;
}

// The caster has to be there. The value is worked out in full and dropped only at the end, so
// ImpactSkillAttr runs in either case.
FP Bullet::GetAttrUpdateVal(ActorAttrDataType type) const {
  FP value = m_caster->Data->GetAttrValue(type);
  m_caster->ImpactSkillAttr(type, value, m_skillId, m_source.m_subSkillld);
  return m_curSkillNotEffectByAttr ? FP::Zero : value;
}

ActorEntity* Bullet::SearchTarget(const SearchTargetParam& param, TSVector center,
                                  const OrderedList<ActorEntity*>& ignored, bool forSkillTarget) const {
  if (!m_caster) return nullptr;
  Scratch<ActorEntity*> found(Context().pools);
  Context().actorMgr->FindTarget().FindTargetBySeleEnemyParam({.caster = *m_caster,
                                                               .centerPos = center,
                                                               .param = param,
                                                               .skillId = m_skillId,
                                                               .subSkillId = m_source.m_subSkillld,
                                                               .ignoreList = &ignored,
                                                               .forSkillTarget = forSkillTarget},
                                                              *found);
  return found->Empty() ? nullptr : (*found)[0];
}

void Bullet::CalcDamage(ActorEntity& target, const SkillImpactData& impact, FP ratio, DamageInfo& damage) const {
  const HitInfo hitInfo{.skillID = m_skillId,
                        .subSkillID = m_source.m_subSkillld,
                        .sourceActor = m_caster,
                        .targetActor = target,
                        .hitType = impact.m_damageType,
                        .shootID = static_cast<uint32_t>(m_shootId)};
  Context().damageHelper->CalWeaponDamage(hitInfo, damage, ratio, (*m_damageAttr)[impact.m_damageIndex]);
}

void Bullet::Strike(ActorEntity& target, TSVector dir, const SkillImpactData& impact, DamageSourceType sourceType,
                    SkillTriggleShootData& shoot) {
  // A dead target leaves before m_firstHitTarget is used up, so the next living one still counts
  // as the first hit.
  if (target.IsDied()) return;
  const bool hurts = impact.m_ImpactType != SkillImpactType::IMPACT_NONE;
  DamageInfo damage;
  damage.sourceType = sourceType;
  damage.m_hitPos = transform.Position();
  if (hurts) CalcDamage(target, impact, 1, damage);
  // Damage is worked out before the event, so that it can be passed on with the hit. With
  // IMPACT_NONE null is passed, yet the event is still sent and the first hit is used up.
  shoot.Set(target, m_shootId, dir, hurts ? &damage : nullptr);
  m_repeatMgr->TriggerShootEvent(m_skillId, shoot, std::exchange(m_firstHitTarget, false));
  if (!hurts) return;
  damage.impactDir = dir;
  ActorEntityHelper::SendSkillImpacted(target, m_caster, damage, impact, m_source);
}

void Bullet::SetScale(const SkillBulletEffect& effect) {
  const bool isWhole = effect.m_scaleType == ScaleType::SCALE_WHOLE;
  transform.SetScale(isWhole ? TSVector::one * effect.m_scale
                             : TSVector(effect.m_scaleX, effect.m_scaleY, effect.m_scaleZ));
}

void Bullet::InitFromPool() { Reset(); }

// The caster may be gone, but elements of his skills still wait for the end of this bullet.
void Bullet::Destroy() {
  // Stopped first, so that the timer can't call a bullet that already rests in the pool.
  Context().timerMgr->DestroyTimer(m_delayTimer);
  // Runs while m_caster is still set: FlyBullet needs it to take its handler off the caster's
  // event, and Reset would have emptied it.
  OnDestroy();
  if (m_repeatMgr) m_repeatMgr->DecBulletCnt();
  ClearWhenInPool();
  Reset();
}

void Bullet::Reset() {
  m_waitFree = false;
  m_skillId = 0;
  m_shootId = 0;
  m_casterSide = ActorEntitySide::SideNone;
  m_battleSide = {};
  m_sceneLayerMask = m_sceneExceptTag = 0;
  m_caster = m_lockTarget = {};
  m_arriveLockTarget = false;
  m_repeatMgr = nullptr;
  m_damageAttr = nullptr;
  m_curSkillNotEffectByAttr = false;
  m_source = {};
  m_needDelayDestroyTime = FP::Zero;
  m_firstHitTarget = true;
  m_firstBullet = false;
  m_listInHitActor.Clear();
}

void Bullet::StartDelayDestroy(FP delay) {
  m_delayTimer =
      Context().timerMgr->CreateOnceTimer("bullet", delay, TimerAction::Of<&Bullet::OnDelayDestroy>(this));
  OnDelayDestroyStart();
}

void Bullet::OnDelayDestroy() { Context().bulletMgr->OnDelayDestroy(*this); }

ActorEntity* Bullet::UpdateNewHitActor(OrderedList<ActorEntity*>& current) {
  // With {A, B} remembered and {B, C, D} touched, C is returned, A is forgotten and the list
  // becomes {B, C}. D isn't remembered, so a later call can still return it. Actors that the
  // filter takes out count as not touched, and are forgotten too.
  FilterListActor(current);
  ActorEntity* entered = nullptr;
  for (ActorEntity* each : current) {
    if (m_listInHitActor.Contains(each)) continue;
    entered = each;
    break;
  }
  for (int32_t i = 0; i < m_listInHitActor.Count();) {
    if (current.Contains(m_listInHitActor[i])) {
      ++i;
    } else {
      // The last entry moves into this place, so i stays where it is to test that one as well.
      m_listInHitActor.RemoveAt(i);
    }
  }
  if (entered) m_listInHitActor.Add(entered);
  return entered;
}

bool Bullet::IsAnybodyNear(TSVector pos, FP reach, SkillDispTargetType targetType) const {
  return Context().actorMgr->Physics().IsAnybodyNear(pos, reach, m_casterSide, targetType);
}

ActorEntity* Bullet::CheckRaycastTarget(TSVector pos, TSVector forward, FP dist, SkillDispTargetType targetType) {
  Scratch<ActorEntity*> touched(Context().pools);
  Context().actorMgr->Physics().RaycastActor(pos, forward, dist, *touched, m_casterSide, targetType, m_caster);
  return UpdateNewHitActor(*touched);
}

ActorEntity* Bullet::CheckSphereCastActor(TSVector pos, FP radius, TSVector forward, FP dist,
                                          SkillDispTargetType targetType) {
  Scratch<ActorEntity*> touched(Context().pools);
  Context().actorMgr->Physics().SphereCastActor(pos, radius, forward, dist, *touched, m_casterSide, targetType,
                                                m_caster, true);
  return UpdateNewHitActor(*touched);
}

}  // namespace BattleCore
