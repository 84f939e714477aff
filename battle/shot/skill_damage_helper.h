// Works out what a hit does: from the attributes of both sides, the attacker's skill, perks and buffs, and a few
// draws. The steps, their order and every draw are part of the battle's result. Applying the damage is the
// target's affair (skill_entity_impact_cmpt.h).
#pragma once

#include "battle/attr/attr_impact.h"
#include "battle/config/skill.h"
#include "battle/num/ordered_list.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {

class BattleContext;
class IndependentAttrDataMgr;

class SkillDamageHelper {
 public:
  explicit SkillDamageHelper(BattleContext& context);

  // `info` stays as it is without a target or any trace of the attacker. A miss leaves the damage as it is.
  void CalWeaponDamage(const HitInfo& hitInfo, DamageInfo& info, FP ratio, const SkillAttrDamageData& damageAttr);
  // For ticks of damage over time.
  void CalcBuffDamage(const HitInfo& hitInfo, DamageInfo& info, const SkillAttrDamageData& damageAttr);
  // Adds a buff that a skill gives. The caster's own buffs of type `casterBuffFuncId` may lengthen it.
  void AddBuff(ActorRef target, ActorRef caster, int32_t buffID, uint32_t skillId, uint32_t subSkillId,
               int32_t stackCount, int32_t casterBuffFuncId);

 private:
  // One hit on its way through the steps.
  struct Hit {
    const HitInfo& hitInfo;
    DamageInfo& info;
    const SkillAttrDamageData& damageAttr;
    ActorEntity* source;  // may be destroyed: its buffs and skills still count. Null for a mere snapshot.
    ActorEntity& target;
    bool isWeapon = false;
    BigNumber damage = 0;
  };

  void DoCalcWeaponDamage(Hit& hit, FP damageRatio);
  void DoCalcAoShuDamage(Hit& hit);
  void HealSource(const Hit& hit);
  void TakeSourceAttr(const Hit& hit);
  void CalFinalSkillAttr(const Hit& hit);
  void AddMaxHpPart(Hit& hit);
  void AddElement(Hit& hit);
  void AddSkillSets(Hit& hit);
  void AddCrit(Hit& hit);
  void AddDefence(Hit& hit);
  void AddShieldBreak(Hit& hit);
  void AddTargetRatios(Hit& hit);

  bool TestRate(FP rate);
  FP GetSkillDamageRatio(const Hit& hit, IndependentAttrDataMgr& attributes);
  FP GetAttrDamageRatio(const Hit& hit, const ActorAttrData& attributes);
  BigNumber GetCritExtraDamage(const Hit& hit);
  FP GetUnitDamageRatio(const ActorEntity& target) const;
  BigNumber CheckSecondKillRatio(const Hit& hit);

  BattleContext& m_context;
  FP m_defenseMinDamageReductionRatio, m_defenseMaxDamageReductionRatio, m_shieldBreakRate;
  ActorAttrData m_source;  // the attacker's, with what counts for this skill
  ActorAttrImpactMgr m_tempImpactMgr;
  OrderedList<const ActorAttrImpactMgr*> m_listImpact;
};

}  // namespace BattleCore
