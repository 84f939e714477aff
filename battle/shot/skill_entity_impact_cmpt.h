// Takes the hits of skills, bullets and buffs: hit points, death, and how far the actor is pushed. Whoever hits
// sends SkillImpacted (ActorEntityHelper::SendSkillImpacted).
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/frame/timer.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {

// Filled by the view once it got ACTOR_BIND_SKILLIMPACT.
struct SkillEntityImpactVisualInter {
  Delegate<void(uint32_t casterId, const DamageInfo&, const SkillImpactData&, const SkillImpactSource&)>
      OnSkillImpact;
  Delegate<void(uint32_t casterId)> OnSkillImpactMiss;
};

class SkillEntityImpactCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

 protected:
  void Awake() override;
  void OnDestroy() override;
  void OnVisualReady() override;

 private:
  void OnSkillImpact(ActorRef caster, DamageInfo& damage, const SkillImpactData& impact,
                     const SkillImpactSource& source);
  void OnSkillImpactMiss(ActorRef caster);

  void ProcessAttr();
  void ProcessDamage(ActorRef caster, DamageInfo& damage, const SkillImpactData& impact,
                     const SkillImpactSource& source);
  void LowerMaxHp(int32_t damage);
  bool SetHpAfterHit(int32_t hp);
  void RecordDamage(ActorRef caster, const DamageInfo& damage) const;
  void Die(ActorRef caster, const DamageInfo& damage, const SkillImpactData& impact,
           const SkillImpactSource& source);

  void ProcessImpactEffect(ActorRef caster, const DamageInfo& damage, const SkillImpactData& impact,
                           const SkillImpactSource& source);
  FP ExtraDistance(ActorRef caster, const SkillImpactData& impact, const SkillImpactSource& source) const;
  void OnHitBackOffEffect(const DamageInfo& damage, const SkillImpactData& impact, FP extra);
  void OnImpactHitMove(const DamageInfo& damage, const SkillImpactData& impact, FP extra);

  struct Push {
    TSVector dir;
    FP dist, durTime, accelTime;
    bool force = false;  // even while a skill moves the actor
  };
  void StartDisplayBackOffEffect(const Push& push, FP minInterval);
  void SetBackOffSpeed(const Push& push);
  void DisplayBackOff();

  SkillEntityImpactVisualInter m_visualInter;
  FP m_backOffInternalTime;  // least time to the next push by a hit
  FP m_backOffStartTime;     // of the last push by a hit
  FP m_lastBackoffTime;      // of the last push that really began
  FTimer m_backoffTimer;
  TSVector m_backDir;
  FP m_backOffEndTime;
  FP m_backOffSpeed;
  FP m_accelerate, m_deAccelerate;
  FP m_accelEndTime;
};

}  // namespace BattleCore
