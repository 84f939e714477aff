/*
 * Turns the hits that the battle reports for an actor into sound, effects, a small push and a
 * flash. The component switches itself off in Awake and waits for the bind event, in which it
 * hooks its handlers into the battle's record. From then on OnImpact decides for each hit how far
 * the reaction goes. Only the flash needs frames, so a hit enables the component, and Update fades
 * the flash and disables it again.
 */
#include "client/skillview/skill_impact_visual.h"

#include "battle/actor/actor_entity.h"
#include "battle/display/avatar_define.h"
#include "battle/entity/visual_records.h"
#include "battle/shot/skill_entity_impact_cmpt.h"
#include "client/actor/actor_manager.h"
#include "client/audio/audio_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "client/effect/effect_sys.h"
#include "core/time/game_time.h"

using BattleCore::DamageInfo;
using BattleCore::DummyPoint;
using BattleCore::SkillImpactType;

namespace {

constexpr float kHitEffectSeconds = 2;

// Falls back to the default rotation when the caster is already gone, as when a shot lands after
// its shooter has died.
Quat Towards(Vec3 from, uint32_t casterId) {
  const Handle<GameActor> caster = ActorManager::Instance().GetActorByID(casterId);
  return caster ? BattleCoreUtil::LookAlong(caster->GetNode()->WorldPosition() - from) : Quat();
}

}  // namespace

void SkillImpactCmptVisual::Awake() {
  Actor().On(BattleCore::EntityVisualEvent::ACTOR_BIND_SKILLIMPACT).Add<&SkillImpactCmptVisual::OnBind>(this);
  SetEnabled(false);
}

void SkillImpactCmptVisual::OnBind(const BattleCore::VisualParam& param) {
  // Taken by reference: the handlers must land in the battle's own record, as a copy would never
  // be called.
  BattleCore::SkillEntityImpactVisualInter& told =
      *param.Record<BattleCore::EntityBindSkillImpactParam>().visualInter;
  told.OnSkillImpact = decltype(told.OnSkillImpact)::Of<&SkillImpactCmptVisual::OnImpact>(this);
  told.OnSkillImpactMiss = decltype(told.OnSkillImpactMiss)::Of<&SkillImpactCmptVisual::OnMiss>(this);
}

void SkillImpactCmptVisual::OnImpact(uint32_t casterId, const DamageInfo& damage,
                                     const BattleCore::SkillImpactData& impact,
                                     const BattleCore::SkillImpactSource&) {
  // A gain of MP arrives by the same call. It ends here, before OnHit, so listeners don't take it
  // for a hit.
  if (damage.addMP > BattleCore::FP::Zero) return;
  OnHit(Actor(), damage);
  PlayHitSound(impact.m_impactAudio);
  // An earlier hit may still be flashing, so the flash is ended before the last effect. The dead
  // are neither pushed nor made to flinch.
  if (damage.isDead) {
    StopFlash();
    return ShowDeathEffect(casterId);
  }
  // A hit without damage has only its sound and OnHit. A blocked one goes on, even with zero
  // damage.
  if (damage.damage <= BattleCore::BigNumber() && !damage.isBlockDamage) return;
  ShowHitEffect(casterId);
  GiveWay(casterId);
  if (impact.m_ImpactType == SkillImpactType::HIT_NO_IMPACT) return;
  // Starting from zero lets a second hit during a flash begin it anew.
  m_flashTime = 0;
  SetEnabled(true);
  const bool flinches =
      impact.m_ImpactType == SkillImpactType::HIT_RECOVERY || impact.m_ImpactType == SkillImpactType::HIT_BACKOFF;
  // Only an idle actor flinches, so the clip doesn't break into what another state plays.
  if (flinches && Entity().CurrState() == BattleCore::ActorStateID::Idle) Actor().Model().PlayOnce("hurt1");
}

// Pushes the model away from the actor that has hit it; bosses and elite monsters less far.
void SkillImpactCmptVisual::GiveWay(uint32_t casterId) const {
  const Handle<GameActor> caster = ActorManager::Instance().GetActorByID(casterId);
  if (!caster) return;
  const Vec3 way = GetNode()->WorldPosition() - caster->GetNode()->WorldPosition();
  const float far = Entity().IsBoss() || Entity().IsElite() ? 0.04f : 0.1f;
  // Scales the way to the length wanted: (3, 0, 4) is 5 long, so with 0.1 the push is (0.06, 0,
  // 0.08). Two actors on the same spot give no direction, and a division by zero without the
  // check.
  if (way != Vec3()) Actor().Model().Push(way * (far / way.Length()));
}

// Plays a sound that depends on the materials of weapon and target.
void SkillImpactCmptVisual::PlayHitSound(const BattleCore::SkillImpactAudioData& audio) const {
  constexpr int32_t kMaterials[] = {0, 1, 4, 5, 2, 3};  // by SkillImpactAudioMatType
  const ResDef::ModelConfig* model = Actor().Model().MainModelCfg();
  if (!model || model->HitSoundMatId <= 0) return;
  const size_t type = static_cast<size_t>(audio.m_audioMatType);
  // Type 2 gives material 4, for example. Type 0 gives 0, which stays silent below. A type beyond
  // the table takes the material that the skill itself names.
  const int32_t material = type < std::size(kMaterials) ? kMaterials[type] : audio.m_customAudioMatId;
  if (material < 1) return;
  const int32_t sound = AudioConfigMgr::Instance().GetRandomHitSoundId(material, model->HitSoundMatId);
  AudioSys::GameMgr().PlayAudioEffect(sound);
}

void SkillImpactCmptVisual::OnMiss(uint32_t) {
  // A miss reaches the listeners as damage with the immunity mark; the actor itself shows nothing.
  DamageInfo missed;
  missed.isImmunity = true;
  OnHit(Actor(), missed);
}

void SkillImpactCmptVisual::ShowHitEffect(uint32_t casterId) {
  const ResDef::ModelConfig* model = Actor().Model().MainModelCfg();
  if (!model) return;
  const Vec3 breast = Actor().PointPosition(DummyPoint::DM_ACTOR_S_BREAST);
  EffectSys::Instance().CreateWorldPosEffect(
      {.Path = model->HitEffect, .Duration = kHitEffectSeconds, .Limit = EffectNumLimitType::HitEffect},
      breast + Vec3(model->HintEffectOffsetX, model->HintEffectOffsetY), Towards(breast, casterId));
}

// Shows the last effect of a monster that dies.
void SkillImpactCmptVisual::ShowDeathEffect(uint32_t casterId) {
  const ResDef::ModelConfig* model = Actor().Model().MainModelCfg();
  if (!model || Actor().ActorType() != BattleCore::ActorEntityType::eMonster) return;
  const ResDef::ModelEffectConfig& effect = model->DeathEffect;
  const Vec3 place =
      Actor().PointPosition(static_cast<DummyPoint>(BattleCore::AvatarDefine::GetDummyPointByName(effect.Dummy)));
  EffectSys::Instance().CreateWorldPosEffect({.Path = effect.Path,
                                              .Scale = Vec3(1, 1, 1) * effect.Scale,
                                              .Duration = effect.DurTime,
                                              .Limit = EffectNumLimitType::DeadEffect},
                                             place, Towards(place, casterId));
}

// The flash of a hit gets bright quickly, and fades.
void SkillImpactCmptVisual::Update() {
  const ResDef::ModelConfig* model = Actor().Model().MainModelCfg();
  m_flashTime += GameTime::deltaTime;
  if (!model || m_flashTime > model->HitFullFlashTime) return StopFlash();
  const float rises = model->HitFlashTime, fades = model->HitFullFlashTime - rises;
  // With a rise of 0.1 and a full time of 0.3, the strength is half at 0.05, full at 0.1 and half
  // again at 0.2. The second branch is reached only if the full time is longer than the rise, so
  // it never divides by zero.
  const float part = m_flashTime <= rises ? m_flashTime / rises : (model->HitFullFlashTime - m_flashTime) / fades;
  const Color color{static_cast<uint8_t>(model->HitFlashColorR), static_cast<uint8_t>(model->HitFlashColorG),
                    static_cast<uint8_t>(model->HitFlashColorB)};
  Actor().Model().EnableHighLight(color, part * model->HitFlashVal);
}

// Takes the highlight off as well, since without Update it would stay at its last strength.
void SkillImpactCmptVisual::StopFlash() {
  Actor().Model().DisableHighLight();
  SetEnabled(false);
}
