// Shows hits on an actor: sparks, a flash, a flinch, and a last effect if it dies.
#pragma once

#include "battle/shot/damage_info.h"
#include "client/actor/game_actor.h"

class SkillImpactCmptVisual : public ActorCmpt {
 public:
  // Raised for each hit: for the numbers over the board, and for others that count hits.
  static inline Event<GameActor&, const BattleCore::DamageInfo&> OnHit;

  void Awake() override;
  void Update() override;

 private:
  void OnBind(const BattleCore::VisualParam& param);
  void OnImpact(uint32_t casterId, const BattleCore::DamageInfo& damage, const BattleCore::SkillImpactData& impact,
                const BattleCore::SkillImpactSource&);
  void PlayHitSound(const BattleCore::SkillImpactAudioData& audio) const;
  void GiveWay(uint32_t casterId) const;
  void OnMiss(uint32_t casterId);
  void ShowHitEffect(uint32_t casterId);
  void ShowDeathEffect(uint32_t casterId);
  void StopFlash();

  float m_flashTime = 0;
};
