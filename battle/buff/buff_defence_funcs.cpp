// Behaviours that swallow or reflect hits, push attackers away, or shield or heal the bearer.
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/buff/buff_hook_func.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/num/ts_math.h"
#include "battle/shot/skill_damage_helper.h"

namespace BattleCore {
namespace {

// The records for a hit that is sent back to the attacker.
struct ReboundHit {
  void Prepare(int32_t buffId) {
    impact.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
    source.m_buffId = buffId;
    damage.sourceType = DamageSourceType::SourceBullet;
    attrDamage.AttrType = 1;
  }
  void Send(ActorRef owner, ActorRef attacker) {
    if (returns >= kMostReturns) return;
    ++returns;
    ActorEntityHelper::SendSkillImpacted(*attacker.Remains(), owner, damage, impact, source);
    --returns;
  }

  // The limit for two actors that send each other's hits back, which would never end.
  static constexpr int32_t kMostReturns = 100;
  int32_t returns = 0;  // how often the present hit was sent back

  DamageInfo damage;
  SkillAttrDamageData attrDamage;
  SkillImpactData impact;
  SkillImpactSource source;
};

// Also works when the attacker is gone, because he was destroyed while his bullet flew.
bool IsFromOtherSide(ActorRef attacker, ActorRef owner) {
  return attacker.Remains() && attacker.Remains()->Side != owner.Remains()->Side;
}

// Swallows a number of hits, or all hits while the buff lasts. The number belongs to the actor: several buffs add
// to it, and what is left of it stays when they end.
class BuffFuncIgnoreDamage : public BuffBaseFunc {
  void OnCreate() override {
    m_rebound.Prepare(m_buffItem->BuffID);
    m_owner->Event.ProcessDamage.Add<&BuffFuncIgnoreDamage::OnProcessDamage>(this);
    OnStackChanged();
  }
  void OnStackChanged() override {
    if (Param(0) < 1) {
      m_durationEffct = true;
    } else {
      ChangeCount(Param(0));
    }
    m_needReboundDmg = Param(1) != 0;
    if (m_needReboundDmg) m_rebound.attrDamage.Param1 = TenThousandths(2);
  }
  void OnDestroy() override {
    m_durationEffct = false;
    m_owner.Remains()->Event.ProcessDamage.Remove<&BuffFuncIgnoreDamage::OnProcessDamage>(this);
  }

  void OnProcessDamage(ActorRef attacker, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
    if (ActorEntityHelper::IsDied(m_owner) || m_owner->Data->Hp() < 1) return;
    if (damage.damage <= 0 || damage.m_banIgnoreDamageCount) return;
    if (!m_durationEffct && m_owner->Data->IgnoreDamageCount() < 1) return;
    damage.damage = 0;
    if (!m_durationEffct) ChangeCount(-1);
    damage.isBlockDamage = true;
    m_buffItem->TriggerEffect();
    if (m_needReboundDmg) {
      // After a hit from the own side this returns, so a used-up buff stays until its time is over.
      if (!IsFromOtherSide(attacker, m_owner)) return;
      Rebound(attacker);
    }
    if (!m_durationEffct && m_owner && m_owner->Data->IgnoreDamageCount() < 1) {
      AskToDrop(m_owner, m_buffItem->BuffID);
    }
  }
  void Rebound(ActorRef attacker) {
    HitInfo hit;
    hit.sourceActor = m_owner;
    hit.targetActor = attacker;
    m_rebound.damage = {};
    m_rebound.damage.sourceType = DamageSourceType::SourceBullet;
    Context().damageHelper->CalWeaponDamage(hit, m_rebound.damage, 1, m_rebound.attrDamage);
    m_rebound.Send(m_owner, attacker);
  }
  void ChangeCount(int32_t change) {
    m_owner->Data->SetIgnoreDamageCount(m_owner->Data->IgnoreDamageCount() + change);
  }

  bool m_durationEffct = false, m_needReboundDmg = false;
  ReboundHit m_rebound;
};

// Swallows hits by chance. Draws nothing while hits are swallowed by number.
struct BuffFuncBeHitIgnoreDamage : BuffListenFunc<BuffFuncBeHitIgnoreDamage, &BearerNews::ProcessDamage> {
  void ReadParams() override { m_rate = TenThousandths(0); }
  void Heard(ActorRef, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
    if (ActorEntityHelper::IsDied(m_owner) || m_owner->Data->IgnoreDamageCount() > 0) return;
    if (!TestRate(m_rate) || m_owner->Data->Hp() < 1 || damage.damage <= 0) return;
    damage.damage = 0;
    damage.isBlockDamage = true;
    m_buffItem->TriggerEffect();
  }

  FP m_rate;
};

struct BuffFuncBeHitReboundDmg : BuffListenFunc<BuffFuncBeHitReboundDmg, &BearerNews::SkillImpacted> {
  void ReadParams() override {
    m_rate = TenThousandths(0);
    m_damgeRatio = TenThousandths(1);
    m_skillRangedamageType = Param(2);
    m_rebound.Prepare(m_buffItem->BuffID);
  }
  void Heard(ActorRef attacker, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource& source) {
    if (damage.damage < 0 || !IsFromOtherSide(attacker, m_owner) || ActorEntityHelper::IsDied(m_owner)) return;
    if (!IsRangeType(source.m_skillId) || !TestRate(m_rate)) return;
    const FP atk = ActorAttrHelper::GetFinalAttr(m_owner, ActorAttrDataType::Atk);
    m_rebound.damage.m_casterAtk = atk;
    m_rebound.damage.damage = (atk * m_damgeRatio).AsInt();
    m_rebound.Send(m_owner, attacker);
  }
  bool IsRangeType(uint32_t skillId) const {
    if (m_skillRangedamageType < 0) return true;
    const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
    return skill && skill->SkillRangeType == m_skillRangedamageType;
  }

  FP m_rate, m_damgeRatio;
  int32_t m_skillRangedamageType = 0;
  ReboundHit m_rebound;
};

// Pushes the attacker up the field, wherever he looks.
struct BuffFuncBeHitMoveAttack : BuffListenFunc<BuffFuncBeHitMoveAttack, &BearerNews::SkillImpacted> {
  void ReadParams() override {
    m_rate = TenThousandths(0);
    m_dis = TenThousandths(1);
  }
  void Heard(ActorRef attacker, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
    if (damage.damage < 0 || !IsFromOtherSide(attacker, m_owner) || ActorEntityHelper::IsDied(m_owner)) return;
    if (TestRate(m_rate) && attacker)
      attacker->transform.SetPosition(attacker->Position() + TSVector(0, 0, m_dis));
  }

  FP m_rate, m_dis;
};

// The hit points are lost already: only listeners that are called later see the lower damage.
struct BuffFuncBeCritDamageReduce : BuffListenFunc<BuffFuncBeCritDamageReduce, &BearerNews::SkillImpacted> {
  void ReadParams() override { m_reduceDamageRatio = TenThousandths(0); }
  void Heard(ActorRef, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
    if (damage.isCrit) damage.damage = std::max(damage.damage * (1 - m_reduceDamageRatio), BigNumber(0));
  }

  FP m_reduceDamageRatio;
};

class BuffFuncAddShield : public BuffBaseFunc {
  enum BuffDotShieldKeyType { NONE = 0, CASTER_MAXHP = 1, TARGET_MAXHP = 2, CASTER_ATK = 3, CASTER_HP = 4 };

  void OnCreate() override { m_buffItem->Shield = m_buffItem->MaxShield = Base() * TenThousandths(1) + Param(2); }
  BigNumber Base() const {
    const ActorEntity* actor = Param(0) == TARGET_MAXHP ? m_owner.Remains() : m_caster.Remains();
    if (!actor) return 0;
    const ActorData& data = *actor->Data;
    const int64_t maxHp = data.MaxHp();
    switch (Param(0)) {
      case CASTER_MAXHP:
      case TARGET_MAXHP: return maxHp * std::max(1, data.AttrData().HpCount);
      case CASTER_ATK: return data.AttrData().Atk;
      // All bars are counted as full, also the current one, whose rest is added once more.
      case CASTER_HP: return (data.HpCount() > 1 ? maxHp * data.HpCount() : 0) + data.Hp();
      default: return 0;
    }
  }
};

struct BuffFuncShieldChangeRemoveBuff
    : BuffListenFunc<BuffFuncShieldChangeRemoveBuff, &BearerNews::ActorShiledChanged> {
  void ReadParams() override { m_removeBuffId = Param(0); }
  void Heard(BigNumber, BigNumber shield) {
    if (shield <= 0 && !ActorEntityHelper::IsDied(m_owner)) AskToDrop(m_owner, m_removeBuffId);
  }

  int32_t m_removeBuffId = 0;
};

class BuffFuncHealBasedOnDamage : public BuffBaseFunc {
  void OnCreate() override {
    m_damageIndex = Param(0);
    m_damagRate = TenThousandths(1);
    m_recoverHpRate = TenThousandths(2);
    m_triggerCdTime = Param(3);
    m_owner->Event.SkillImpact.Add<&BuffFuncHealBasedOnDamage::OnHit>(this);
  }
  void OnDestroy() override {
    m_owner.Remains()->Event.SkillImpact.Remove<&BuffFuncHealBasedOnDamage::OnHit>(this);
    StopTimer(m_timer);
  }
  void OnHit(ActorRef, DamageInfo& damage, const SkillImpactData& impact, const SkillImpactSource&) {
    if (damage.damage < 0 || !m_owner) return;
    if (m_damageIndex != -1 && (m_damageIndex < 0 || m_damageIndex != impact.m_damageIndex)) return;
    ActorData& data = *m_owner->Data;
    const int32_t most = (FP(data.MaxHp()) * m_recoverHpRate).AsInt();
    const int32_t heal = std::min({(damage.damage * m_damagRate).AsInt(), most, data.MaxHp() - data.Hp()});
    if (heal <= 0) return;
    if (!FTimer::IsNull(m_timer)) {
      Context().Report(ReportLevel::Warning, "BuffFuncType.FuncHealBasedOnDamage = 78, is in Trigger CD Time!");
      return;
    }
    StartOnceTimer<&BuffFuncHealBasedOnDamage::OnCdOver>(this, m_timer, "heal based on damage", m_triggerCdTime);
    data.AddHp(heal);
  }
  void OnCdOver() {}  // when the timer is over, it reads as null

  int32_t m_damageIndex = 0;
  FP m_damagRate, m_recoverHpRate, m_triggerCdTime;
  FTimer m_timer;
};

}  // namespace

std::span<const BuffFuncRow> BuffDefenceFuncs() {
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncIgnoreDamage, MakeFunc<BuffFuncIgnoreDamage>},
      {BuffFuncType::FuncBeHitReboundDmg, MakeFunc<BuffFuncBeHitReboundDmg>},
      {BuffFuncType::FuncBeHitIgnoreDamage, MakeFunc<BuffFuncBeHitIgnoreDamage>},
      {BuffFuncType::FuncBeHitMoveAttack, MakeFunc<BuffFuncBeHitMoveAttack>},
      {BuffFuncType::FuncShieldChangeRemoveBuff, MakeFunc<BuffFuncShieldChangeRemoveBuff>},
      {BuffFuncType::FuncBeCritDamageReduce, MakeFunc<BuffFuncBeCritDamageReduce>},
      {BuffFuncType::FuncAddShield, MakeFunc<BuffFuncAddShield>},
      {BuffFuncType::FuncHealBasedOnDamage, MakeFunc<BuffFuncHealBasedOnDamage>},
  };
  return kFuncs;
}

}  // namespace BattleCore
