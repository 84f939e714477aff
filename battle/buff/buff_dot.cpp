/*
 * Deals the periodic damage or healing of one buff to its bearer. Init takes the values from the
 * buff's row through RefreshAttr, ticks at once if the row asks for it, and starts a loop timer
 * that calls Dot. Dot works out the amount, lets the caster's buffs scale it and sends it to the
 * bearer as a hit, with healing as negative damage. Such a hit can end the buff and return this
 * object to its pool in the middle of a call, so the methods check for that before they go on.
 */
#include "battle/buff/buff_dot.h"

#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/buff/buff_manger.h"
#include "battle/num/ts_math.h"
#include "battle/shot/skill_damage_helper.h"

namespace BattleCore {

void BuffDot::Reset() {
  m_dotVal = 0;
  m_caster = m_target = {};
  m_hitInfo = {};
  m_damageInfo = m_damageInfoBase = {};
  m_impactData = {};
  m_source = {};
  m_buff = {};
  m_removeAfterDot = false;
  m_damageConfig = nullptr;
  m_buffStackNum = 1;
}

void BuffDot::Destroy() {
  // The timer has to go before Reset, which empties m_target, the way to the timer manager.
  // Remains also finds a bearer who has already gone.
  if (ActorEntity* target = m_target.Remains()) target->Context().timerMgr->DestroyTimer(m_dotTimer);
  Reset();
}

void BuffDot::Init(BufferItem& buff, ActorEntity& target) {
  const PoolRef<BuffDot> self = this;
  const BuffAttrConfig& row = *buff.m_attrConfig;
  m_buff = &buff;
  m_caster = buff.CasterEntity;
  m_target = target;
  m_source.m_buffId = buff.BuffID;
  if (!RefreshAttr(row.DotDamageData, row.DotTickConfig, 1)) return;
  // The element is set only here: after a change of stacks ticks have none.
  m_damageInfoBase.magicType = static_cast<int32_t>(row.DotDamageData.MagicType);
  // m_dotVal is zero except for healing, so a tick by hit points that has no caster keeps this
  // zero and does nothing.
  m_damageInfoBase.damage = m_dotVal;
  if (row.DotTickConfig.TickWhenAdd) Dot();
  // The first tick may have ended the buff; a timer started now would tick for an object that is
  // back in the pool.
  if (!self) return;
  target.Context().timerMgr->CreateLoopTimer(m_dotTimer, "BuffDot", row.DotTickConfig.TickTime,
                                             TimerAction::Of<&BuffDot::Dot>(this));
}

bool BuffDot::RefreshAttr(const SkillAttrDamageData& damage, const BuffDotTickConfig& tick, int32_t stackNum) {
  m_buffStackNum = stackNum;
  m_damageConfig = &damage;
  m_removeAfterDot = tick.RemoveAfterDot == 1;
  m_damageInfoBase = {};
  m_damageInfoBase.sourceType = DamageSourceType::SourceBuffer;
  m_impactData.m_ImpactType = SkillImpactType::IMPACT_NONE;
  m_dotVal = 0;
  if (!IsNeedDot(damage)) return false;
  const bool heals = damage.AttrType == kHeal;
  m_impactData.m_ImpactType = heals ? SkillImpactType::ADD_HP : SkillImpactType::HIT_NO_IMPACT;
  // Healing is fixed here, from the caster's attributes at this moment, while damage is worked out
  // anew in each tick. With 60 per tick and two stacks the value is -120; without a caster it
  // stays zero.
  if (heals && m_caster) m_dotVal = -HealPerTick() * FP(stackNum);
  return true;
}

BigNumber BuffDot::HealPerTick() const {
  const SkillAttrDamageData& damage = *m_damageConfig;
  const FP allBars = FP(m_caster->Data->MaxHp()) * m_caster->Data->HpCount();
  const BigNumber value(allBars * damage.Param1 + damage.Param2);
  if (damage.Param3 <= FP::Zero) return value;
  return std::min(value,
                  BigNumber(ActorAttrHelper::GetFinalAttr(m_caster, ActorAttrDataType::Atk)) * damage.Param3);
}

BigNumber BuffDot::OwnerMaxHpDamage() const {
  const SkillAttrDamageData& damage = *m_damageConfig;
  const BigNumber value = BigNumber(m_target->Data->MaxHp()) * damage.Param1 + BigNumber(damage.Param2);
  // A Param3 of zero means no cap. For 2000 hit points, a share of 0.1 and 50 on top, the damage
  // is 250; an attack of 100 with a Param3 of 2 caps it at 200.
  if (damage.Param3 == FP::Zero) return value;
  return std::min(value,
                  BigNumber(ActorAttrHelper::GetFinalAttr(m_caster, ActorAttrDataType::Atk)) * damage.Param3);
}

void BuffDot::FormulaDamage() {
  m_hitInfo.targetActor = m_target;
  m_hitInfo.hitType = SkillHitDamageType::BuffDot;
  m_hitInfo.sourceActor = m_caster;
  m_hitInfo.skillID = m_buff->SourceSkillId;
  m_hitInfo.subSkillID = m_buff->SourceSubSkillId;
  m_hitInfo.shootID = 0;
  m_target->Context().damageHelper->CalcBuffDamage(m_hitInfo, m_damageInfo, *m_damageConfig);
  m_damageInfo.damage = m_damageInfo.damage * FP(m_buffStackNum);
}

// False when nothing happens in this tick; then it also can't end the buff.
bool BuffDot::WorkOutTick() {
  // Starts from the base each time, so that the scaling and the shield damage of the last tick
  // don't add up.
  m_damageInfo = m_damageInfoBase;
  if (m_damageConfig->AttrType == kHeal) {
    if (m_caster && m_caster->CheckSetBuffStateId(BuffStateID::BUFF_STATE_BAN_ADD_HP)) return false;
    m_damageInfo.damage = m_dotVal;
  } else if (m_damageConfig->AttrType == kOwnerMaxHp) {
    if (m_caster) m_damageInfo.damage = OwnerMaxHpDamage();
  } else {
    FormulaDamage();
  }
  // Healing is negative and passes this check, so a bearer who can't be damaged can still be
  // healed.
  if (m_damageInfo.damage > 0 && !m_target->BuffMgr->CanBeDamaged()) return false;
  return m_damageInfo.damage != 0 || m_damageInfo.m_hitShield != 0;
}

void BuffDot::Dot() {
  const PoolRef<BuffDot> self = this;
  if (!m_buff) return;
  if (m_caster && m_caster->IsDied() && m_buff->m_attrConfig->DeathStillEffect == 0) return;
  if (!ActorEntityHelper::IsDied(m_target)) {
    if (!WorkOutTick()) return;
    Tick();
    // The tick may have killed the bearer, which ends the buff.
    if (!self || !m_buff) return;
  }
  if (m_removeAfterDot) m_buff->MarkToFree();
}

void BuffDot::Tick() {
  if (m_caster) {
    const FP ratio = m_caster->BuffMgr->ProcessDotDamageRatio(m_buff->BuffID, m_target, m_damageInfo);
    m_damageInfo.damage = m_damageInfo.damage * (1 + ratio);
  }
  // The caster's behaviours that were just asked for a ratio may have ended this buff, and then
  // the members are empty and there is nothing to send.
  if (!m_buff) return;
  if (m_buff->m_attrConfig->DotBanIgnoreDamageCount) m_damageInfo.m_banIgnoreDamageCount = true;
  ActorEntityHelper::SendSkillImpacted(*m_target, m_caster, m_damageInfo, m_impactData, m_source);
}

}  // namespace BattleCore
