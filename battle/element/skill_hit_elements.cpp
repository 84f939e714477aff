// Elements that act on targets of a hit: throw them into the air, or kill them at once.
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/buff/buff_manger.h"
#include "battle/display/act.h"
#include "battle/element/skill_repeat_visual_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_damage_helper.h"

namespace BattleCore {
namespace {

// Throws targets into the air by giving them a buff and then looking at their state to learn
// whether it worked. The view hears of a target only when its state has changed from standing to
// flying within this call.
class SkillRepeatKnockOffHandle final : public SkillRepeatTellingHandle<SkillElemKnockOff> {
 public:
  using SkillRepeatTellingHandle::SkillRepeatTellingHandle;

  // The view is told only about targets that really fly.
  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t) override {
    // The length of the whole list is passed as the limit, so the trigger count of the event has
    // no effect here.
    ForEachTarget(shoot, shoot.m_listTarget.Count(), [this](const SkillShootTargetData& each) {
      // A target that already flies is left out, or it would get the buff again and the view would
      // be told twice.
      if (!each.m_target || !CanTriggerTarget(each) || IsKnockedOff(*each.m_target)) return;
      Context().damageHelper->AddBuff(each.m_target, Caster(), m_elemData.m_knockOffBuffID, m_skillId,
                                      m_elemData.m_subSkillID, 1, 0);
      // The state is read again because adding the buff doesn't prove that it took hold. The
      // reference is tested again too, since the target may have gone while the buff was added.
      if (each.m_target && IsKnockedOff(*each.m_target)) Tell("OnShootTarget", &Visual::OnShootTarget, each);
    });
  }

 private:
  void OnInit() override { Tell("OnCreateKnockOffHandle", &Visual::OnCreateKnockOffHandle, m_elemData); }

  static bool IsKnockedOff(const ActorEntity& actor) {
    return actor.BuffMgr->IsBuffStateSet(BuffStateID::BUFF_STATE_STRIKEFLY) ||
           actor.BuffMgr->IsBuffStateSet(BuffStateID::BUFF_STATE_YABIAN_JIEI);
  }
};

// Kills by dealing damage equal to the hit points the target has at that moment. One cooldown is
// shared by all targets.
class SkillRepeatSeckillHandle final : public SkillTemplateRepeatHandle<SkillElemSeckill> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t) override {
    if (ActorEntityHelper::IsDied(Caster())) return;
    ForEachTarget(shoot, shoot.m_listTarget.Count(), [this](const SkillShootTargetData& each) {
      // This is tested per target, not per shot. With a cooldown of 5 and two targets at time 20,
      // the first kill stores 20, and the second target fails because 25 is later than 20. A
      // cooldown up to FP::EN3 counts as none, so both could die.
      const bool isReady = m_elemData.m_coolTime <= FP::EN3 || m_lastTriggerTime + m_elemData.m_coolTime <= Now();
      if (!isReady || !CheckCanSeckill(each)) return;
      // The time is stored after all checks have passed, so a target that is refused or a failed
      // roll doesn't use up the cooldown.
      m_lastTriggerTime = Now();
      DamageInfo damage;
      damage.isHeadShot = true;
      damage.damage = each.m_target->Data->Hp();
      ActorEntityHelper::SendSkillImpacted(*each.m_target, Caster(), damage, {}, {.m_skillId = m_skillId});
    });
  }

 private:
  FP Now() const { return Context().time; }

  // The random number is drawn after all other conditions were checked.
  bool CheckCanSeckill(const SkillShootTargetData& each) const {
    const ActorRef target = each.m_target;
    // Death is checked first because the lines below read from the target.
    if (each.m_isDead || ActorEntityHelper::IsDied(target)) return false;
    if (target->IsBoss() && !m_elemData.m_canSeckillBoss) return false;
    if (!IsWeakEnough(*target)) return false;
    // A value of zero or less switches its condition off. If both are set, the target needs the
    // state and the buff.
    const int32_t state = m_elemData.m_triggerNeedBuffType, buffId = m_elemData.m_triggerNeedBuffId;
    if (state > 0 && !target->BuffMgr->IsBuffStateSet(static_cast<BuffStateID>(state))) return false;
    if (buffId > 0 && !target->BuffMgr->GetBuffItem(buffId)) return false;
    // A rate of one or more draws no number at all. With a rate of 0.3, a draw of 0.25 kills and
    // 0.4 doesn't.
    return m_elemData.m_randomRate >= FP::One || Context().Next01() <= m_elemData.m_randomRate;
  }

  // The limit is compared either with the target's own share of hit points or with its hit points
  // divided by those of the owner. In the second mode, with a limit of 0.2, a target with 150
  // against an owner with 1000 gives 0.15 and passes, while 300 gives 0.3 and fails.
  bool IsWeakEnough(const ActorEntity& target) const {
    const FP most = m_elemData.m_triggerNeedTargeHpPercent;
    // Zero or less means no limit, whichever mode is set.
    if (most <= FP::Zero) return true;
    if (m_elemData.m_conditionType == SkillElemSeckillConditionType::TargetHPPercent) {
      return target.Data->HpPercent() <= most;
    }
    return FP(target.Data->Hp()) / FP(m_repeatMgr->OwnActor().Data->Hp()) <= most;
  }

  FP m_lastTriggerTime;
};

}  // namespace

SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemKnockOff& elemData) {
  return std::make_unique<SkillRepeatKnockOffHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSeckill& elemData) {
  return std::make_unique<SkillRepeatSeckillHandle>(elemData);
}

}  // namespace BattleCore
