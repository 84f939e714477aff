// Behaviours that change attributes for the bearer's skills, their range and cool-downs, and how long buffs last
// that they give.
#include "battle/actor/actor_data.h"
#include "battle/buff/buff_hook_func.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

// Changes numbers of skills and buffs in two ways. The hook types read their parameters once and
// then answer each question with their share, which is zero if skill, attribute or buff doesn't
// match. The others act on the caster at the start, adjust a buff's time when asked, or listen for
// kills and for changes of a skill's cool-down status, where they keep a sum that limits their
// effect. Whatever is subscribed in OnCreate must be removed in OnDestroy, as the events call back
// into the object.
struct BuffFuncAddBuffAttr : BuffHookFunc<BuffFuncAddBuffAttr, &BuffHooks::ProcessBuffAttr> {
  void ReadParams() override {
    m_buffId = Param(0);
    m_attrId = static_cast<ActorAttrDataType>(Param(1));
    m_value = TenThousandths(2);
  }
  FP Answer(int32_t buffId, ActorAttrDataType attrId) {
    return buffId == m_buffId && attrId == m_attrId ? m_value * Stacks() : FP::Zero;
  }

  int32_t m_buffId = 0;
  ActorAttrDataType m_attrId{};
  FP m_value;
};

struct BuffFuncBuildNumAddAttr : BuffHookFunc<BuffFuncBuildNumAddAttr, &BuffHooks::ProcessAdjustAttrValue> {
  void ReadParams() override {
    m_attrId = static_cast<ActorAttrDataType>(Param(0));
    m_value = TenThousandths(1);
    m_limitCnt = Param(2);
  }
  // The skill ids are ignored, so the attribute changes for any skill, and stacks don't multiply
  // it.
  FP Answer(uint32_t, uint32_t, ActorAttrDataType attrId) {
    const BattlePlayer* player = m_owner.Remains()->OwnPlayer;
    if (attrId != m_attrId || !player) return FP::Zero;
    // With 0.02 for each build and a limit of 5, seven builds give 0.1. A limit of 0 gives
    // nothing; it doesn't mean unlimited.
    return m_value * std::min(player->m_randomBuildCtrl->GetSelectedBuildIdList().Count(), m_limitCnt);
  }

  ActorAttrDataType m_attrId{};
  FP m_value;
  int32_t m_limitCnt = 0;
};

// The base of the next two: changes an attribute for some skills, for a number of uses.
template <class T>
struct SkillAttrChangeFunc : BuffHookFunc<T, &BuffHooks::ProcessAdjustAttrValue> {
  // In order: skill, chance, attribute, value, number of uses, cast type. The names need "this->"
  // because the base class depends on the template parameter.
  void ReadParams() override {
    m_skillID = this->Param(0);
    m_ratio = this->TenThousandths(1);
    m_attrId = static_cast<ActorAttrDataType>(this->Param(2));
    m_value = this->TenThousandths(3);
    m_maxCount = this->Param(4);
    m_casterSkillCastType = this->Param(5);
  }
  // Type 0 lets any skill pass. With another type, a skill without a configuration is refused.
  bool IsCastType(uint32_t skillID) const {
    if (m_casterSkillCastType == 0) return true;
    const SkillBaseConfg* skill = this->Context().cfg->Skill.GetSkillBaseConfig(skillID);
    return skill &&
           static_cast<int32_t>(static_cast<SkillCastType>(skill->SkillCastType)) == m_casterSkillCastType;
  }
  // Each time that the attribute is asked for counts as a use, not each cast.
  FP Use() {
    // A question asked just for display gets the value but mustn't use up the buff.
    if (this->m_buffMgr->IsOnlyShown()) return m_value * this->Stacks();
    ++m_curCount;
    // With a limit of 3 the third use still gets the value and asks for the end of the buff. A
    // limit of 0 or less means no limit.
    if (m_maxCount > 0 && m_curCount >= m_maxCount) this->AskToDrop(this->m_owner, this->m_buffItem->BuffID);
    return m_value * this->Stacks();
  }

  int32_t m_skillID = 0, m_maxCount = 0, m_casterSkillCastType = 0, m_curCount = 0;
  ActorAttrDataType m_attrId{};
  FP m_ratio, m_value;
};

struct BuffFuncSkillAttrChange : SkillAttrChangeFunc<BuffFuncSkillAttrChange> {
  FP Answer(uint32_t skillID, uint32_t subSkillID, ActorAttrDataType attrId) {
    // The test for at least 1 keeps special values out: 0 would otherwise match a missing
    // sub-skill, and a negative number would turn into a huge id.
    const bool isSubSkill = m_skillID >= 1 && static_cast<uint32_t>(m_skillID) == subSkillID;
    if ((!isSubSkill && !IsBearersSkill(m_skillID, skillID)) || !IsCastType(skillID)) return FP::Zero;
    // The attribute is compared before the chance is tried, so questions about other attributes
    // draw no random number and count as no use.
    return attrId == m_attrId && Succeeds() ? Use() : FP::Zero;
  }
  // For display nothing is drawn, and the value is shown only if it is certain: a chance of 10000
  // counts, 9999 doesn't.
  bool Succeeds() const { return m_buffMgr->IsOnlyShown() ? m_ratio >= FP::One : TestRate(m_ratio); }
};

// Draws only one random number, when the buff begins.
struct BuffFuncSkillAttrChange2 : SkillAttrChangeFunc<BuffFuncSkillAttrChange2> {
  // The base has to read the parameters first, as the draw needs m_ratio. The result holds until
  // they are read again.
  void ReadParams() override {
    SkillAttrChangeFunc::ReadParams();
    m_rateSucess = TestRate(m_ratio);
  }
  // Unlike the type above, this one ignores the sub-skill.
  FP Answer(uint32_t skillID, uint32_t, ActorAttrDataType attrId) {
    if (!m_rateSucess || !IsBearersSkill(m_skillID, skillID) || !IsCastType(skillID)) return FP::Zero;
    return attrId == m_attrId ? Use() : FP::Zero;
  }

  bool m_rateSucess = false;
};

struct BuffFuncSkillAttrChangeLimit
    : BuffHookFunc<BuffFuncSkillAttrChangeLimit, &BuffHooks::ProcessAdjustAttrValueFuncLimitValue> {
  void ReadParams() override {
    m_skillID = Param(0);
    m_attrId = static_cast<ActorAttrDataType>(Param(1));
    m_value = TenThousandths(2);
    m_maxValue = TenThousandths(3);
    m_shootId = Param(4);
  }
  // 0 means no skill here, and -1 all skills.
  RatioWithLimit Answer(uint32_t skillID, int32_t shootId, ActorAttrDataType attrId) {
    // Compared as 64-bit signed numbers, so that a negative special value can't equal a large
    // unsigned id.
    const bool isSkill = m_skillID == -1 || m_skillID == static_cast<int64_t>(skillID) ||
                         (m_skillID == -2 && IsBearersSkill(-2, skillID));
    const bool applies = isSkill && (m_shootId < 1 || m_shootId == shootId) && attrId == m_attrId;
    // The limit is returned even if the value is zero, so the caller must expect a limit without a
    // share.
    return {applies ? m_value * Stacks() : FP::Zero, m_maxValue};
  }

  int32_t m_skillID = 0, m_shootId = 0;
  ActorAttrDataType m_attrId{};
  FP m_value, m_maxValue;
};

struct BuffFuncAddSkillRange : BuffHookFunc<BuffFuncAddSkillRange, &BuffHooks::ProcessSkillRange> {
  void ReadParams() override {
    m_skillID = Param(0);
    m_ratio = TenThousandths(1);
    m_value = TenThousandths(2);
  }
  // The chance is tried anew with each question about a matching skill, so two questions about the
  // same skill can get different ranges.
  FP Answer(uint32_t skillID) {
    return IsBearersSkill(m_skillID, skillID) && TestRate(m_ratio) ? m_value * Stacks() : FP::Zero;
  }

  int32_t m_skillID = 0;
  FP m_ratio, m_value;
};

struct BuffFuncAtkSpeedHpLow : BuffHookFunc<BuffFuncAtkSpeedHpLow, &BuffHooks::ProcessAtkSpeedImapact> {
  void ReadParams() override {
    m_speedRatio = TenThousandths(0);
    m_maxRatio = TenThousandths(1);
  }
  // Grows with the hit points lost, up to the cap, and ignores stacks. With a ratio of 0.5 and a
  // cap of 0.3, an actor at 60% gets 0.2, and one at 20% gets 0.3 instead of 0.4.
  FP Answer(ActorRef) {
    return TSMath::Min((1 - m_owner.Remains()->Data->HpPercent()) * m_speedRatio, m_maxRatio);
  }

  FP m_speedRatio, m_maxRatio;
};

// Shortens the cool-down of a skill; 0: of all skills.
void ReduceCD(SkillCaster& caster, int32_t skillId, FP amount, bool isPercent) {
  if (skillId == 0) {
    isPercent ? caster.ReduceAllCDPercentTime(amount) : caster.ReduceAllCDTime(amount);
  } else {
    isPercent ? caster.ReduceCDPercentTime(skillId, amount) : caster.ReduceCDTime(skillId, amount);
  }
}

class BuffFuncReduceSkillCD : public BuffBaseFunc {
  void OnCreate() override {
    // A negative id is raised to 0, which ReduceCD takes as all skills. The amount is a share
    // here: 2000 means 0.2.
    if (m_owner->Caster) ReduceCD(*m_owner->Caster, std::max(0, Param(0)), TenThousandths(1), true);
  }
};

// There is a limit for each round of a skill, but the kill that exceeds it still counts in full.
class BuffFuncKillEnemyReduceCD : public BuffBaseFunc {
  void OnCreate() override {
    m_skillID = Param(0);
    m_targetSkillID = Param(1);
    m_reduceTime = TenThousandths(2);
    // Counted in the same unit as m_reduceTime, so if m_isPercent is set this limits the sum of
    // the shares, not seconds.
    m_reduceLimitTime = TenThousandths(3);
    m_isPercent = Param(4) != 0;
    m_owner->Event.KillEntity.Add<&BuffFuncKillEnemyReduceCD::OnKill>(this);
    m_owner->Event.ActorSkillCDStatusChange.Add<&BuffFuncKillEnemyReduceCD::OnCDStatus>(this);
  }
  void OnDestroy() override {
    m_owner.Remains()->Event.KillEntity.Remove<&BuffFuncKillEnemyReduceCD::OnKill>(this);
    m_owner.Remains()->Event.ActorSkillCDStatusChange.Remove<&BuffFuncKillEnemyReduceCD::OnCDStatus>(this);
  }
  void OnKill(ActorRef, uint32_t skillId, int32_t) {
    // An id below 1 accepts kills by any skill.
    if (m_skillID >= 1 && static_cast<uint32_t>(m_skillID) != skillId) return;
    // The sum is tested before the new amount is added. With 2 for each kill and a limit of 3, the
    // second kill brings it to 4, and the third is refused. A limit of 0 means none.
    if (m_reduceLimitTime > FP::Zero && m_cacheTime >= m_reduceLimitTime) return;
    m_cacheTime += m_reduceTime;
    if (m_owner && m_owner->Caster) ReduceCD(*m_owner->Caster, m_targetSkillID, m_reduceTime, m_isPercent);
  }
  void OnCDStatus(uint32_t skillId, SkillCDStatus, SkillCDStatus status) {
    // A new round begins when the skill starts playing, and the full limit is available again.
    if (skillId == static_cast<uint32_t>(m_skillID) && status == SkillCDStatus::Playing) m_cacheTime = 0;
  }

  int32_t m_skillID = 0, m_targetSkillID = 0;
  bool m_isPercent = false;
  FP m_reduceTime, m_reduceLimitTime, m_cacheTime;
};

class BuffFuncKillEnemyAddSkillDuration : public BuffBaseFunc {
  void OnCreate() override {
    m_skillID = static_cast<uint32_t>(Param(0));
    m_duration = TenThousandths(1);
    m_limitDuration = TenThousandths(2);
    m_owner->Event.ActorSkillCDStatusChange.Add<&BuffFuncKillEnemyAddSkillDuration::OnCDStatus>(this);
    m_owner->Event.KillEntity.Add<&BuffFuncKillEnemyAddSkillDuration::OnKill>(this);
  }
  void OnDestroy() override {
    m_owner.Remains()->Event.ActorSkillCDStatusChange.Remove<&BuffFuncKillEnemyAddSkillDuration::OnCDStatus>(this);
    m_owner.Remains()->Event.KillEntity.Remove<&BuffFuncKillEnemyAddSkillDuration::OnKill>(this);
  }
  // Prolongs the skill while it is running: a kill made after it has stopped playing, such as by a
  // late projectile, adds nothing.
  void OnKill(ActorRef, uint32_t skillId, int32_t) {
    if (skillId != m_skillID || !m_owner || !m_owner->Caster) return;
    auto* skill = m_owner->Caster->GetSkillCdCtrl(skillId);
    if (!skill || skill->Status() != SkillCDStatus::Playing) return;
    if (m_limitDuration > FP::Zero && m_cacheTime >= m_limitDuration) return;
    m_cacheTime += m_duration;
    // Lengthens the current status itself, so the new total is sent to the listeners afterwards.
    skill->m_totalStatusTime += m_duration;
    m_owner->Event.ActorSkillDurationChange.Send(skillId, skill->m_totalStatusTime);
  }
  void OnCDStatus(uint32_t skillId, SkillCDStatus, SkillCDStatus status) {
    // The sum is cleared when the skill leaves Playing, so the next run starts with the full
    // limit.
    if (skillId == m_skillID && status != SkillCDStatus::Playing) m_cacheTime = 0;
  }

  uint32_t m_skillID = 0;
  FP m_duration, m_limitDuration, m_cacheTime;
};

class BuffFuncAdjustTargetBuffTime : public BuffBaseFunc {
  void OnCreate() override {
    m_buffID = Param(0);
    m_time = TenThousandths(1);
  }
  // Changes the caller's time in place, whoever the target is. A negative parameter shortens the
  // buff, and stacks multiply the change.
  void ModifyTargetBuffTime(ActorRef, int32_t buffId, FP& time) override {
    if (buffId == m_buffID) time += m_time * Stacks();
  }

  int32_t m_buffID = 0;
  FP m_time;
};

}  // namespace

std::span<const BuffFuncRow> BuffSkillFuncs() {
  // A behaviour that isn't listed here can't be made from its number through this table, even if
  // its class exists.
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncAdjustTargetBuffTime, MakeFunc<BuffFuncAdjustTargetBuffTime>},
      {BuffFuncType::FuncSkillAttrChange, MakeFunc<BuffFuncSkillAttrChange>},
      {BuffFuncType::FuncKillEnemyAddSkillDuration, MakeFunc<BuffFuncKillEnemyAddSkillDuration>},
      {BuffFuncType::FuncKillEnemyReduceCD, MakeFunc<BuffFuncKillEnemyReduceCD>},
      {BuffFuncType::FuncReduceSkillCD, MakeFunc<BuffFuncReduceSkillCD>},
      {BuffFuncType::FuncSkillAttrChangeLimit, MakeFunc<BuffFuncSkillAttrChangeLimit>},
      {BuffFuncType::FuncBuildNumAddAttr, MakeFunc<BuffFuncBuildNumAddAttr>},
      {BuffFuncType::FuncAddBuffAttr, MakeFunc<BuffFuncAddBuffAttr>},
      {BuffFuncType::FuncSkillAttrChange2, MakeFunc<BuffFuncSkillAttrChange2>},
      {BuffFuncType::FuncAddSkillRange, MakeFunc<BuffFuncAddSkillRange>},
      {BuffFuncType::FuncAtkSpeedHpLow, MakeFunc<BuffFuncAtkSpeedHpLow>},
  };
  return kFuncs;
}

}  // namespace BattleCore
