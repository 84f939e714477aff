// What a skill costs, and how long it plays and cools down.
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/ts_math.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

// The first cast of a skill makes its controller, which is then found by id in m_skillCdCtrls and
// walked over in m_listAllCdCtrls. Later casts only give the same one new times.
void SkillCaster::CostMpAndAddCD(const SkillBaseConfg& skill) {
  const int32_t cost = m_actor.GetSkillCostMp(static_cast<int32_t>(skill.CostMP));
  if (cost > 0) m_actor.Data->SetMP(m_actor.Data->MP() - cost);
  SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skill.SkillID);
  const bool isNew = !cdCtrl;
  if (isNew) {
    cdCtrl = Context().pools.Alloc<SkillCDCtrl>();
    cdCtrl->Init(m_actor, skill.SkillID);
    m_skillCdCtrls[skill.SkillID] = cdCtrl;
    m_listAllCdCtrls.Add(cdCtrl);
  }
  UpdateSkillCD(skill, *cdCtrl, isNew && !Context().logic->IsDuel());
}

// Sub-skills play for as long as the longest of them, and some for a while more; the skill's own time counts only
// without any.
FP SkillCaster::PlayingTime(const SkillBaseConfg& skill) const {
  // An attribute of 0.5 makes 2 seconds last 3. Sub-skill id 0 asks for the skill as a whole.
  const auto lengthened = [&](FP time, uint32_t subSkillId) {
    return time * (1 + ActorAttrHelper::GetFinalAttr(m_actor, ActorAttrDataType::SkillDuration, skill.SkillID,
                                                     subSkillId));
  };
  const OrderedList<SubSkillData>* subSkills = SubSkills.GetAllSubSkillDatas(skill.SkillID);
  if (!subSkills || subSkills->Empty()) return lengthened(skill.SkillDurationTime, 0);
  constexpr int32_t kLongest = 1, kAdded = 2;
  FP longest, added;
  // Sub-skills of 2 and 3 seconds in mode 1 and one of 1 second in mode 2 give 3 + 1 = 4. One with
  // another mode adds nothing, yet still keeps the skill's own time from being used.
  for (const SubSkillData& each : *subSkills) {
    const SubSkillConfg* subSkill = Context().cfg->Skill.GetSubSkillConfig(each.m_subSkillId);
    if (!subSkill) continue;
    const FP time = lengthened(subSkill->SkillDurationTime, each.m_subSkillId);
    if (subSkill->SkillDurationMode == kLongest) longest = TSMath::Max(longest, time);
    if (subSkill->SkillDurationMode == kAdded) added += time;
  }
  return longest + added;
}

// Asking for attributes may draw: the order counts.
void SkillCaster::UpdateSkillCD(const SkillBaseConfg& skill, SkillCDCtrl& cdCtrl, bool isFirst) {
  using Type = ActorAttrDataType;
  const FP playing = PlayingTime(skill);
  FP speed = ActorAttrHelper::GetFinalAttr(m_actor, Type::AtkSpeed);
  speed += m_actor.Data->AttrData().AtkSpeed;
  speed += m_actor.BuffMgr->ProcessAtkSpeedImapact(m_actor);
  const FP slower = ActorAttrHelper::GetFinalAttr(m_actor, Type::SkillCD, skill.SkillID);
  // Negative speed counts as zero, so the divisor never falls below 1 and slow attacks don't
  // lengthen the cool-down. With SkillCD 6, speed 0.5 and slower 0.25 this is 6 / 1.5 * 1.25 = 5.
  const FP coolDown = skill.SkillCD / (1 + TSMath::Max(FP::Zero, speed)) * (1 + slower);
  cdCtrl.SetBaseTimes(coolDown, playing, skill.SkillCDMode);
  // A new controller is Active, so without this the skill would be ready from the start.
  if (isFirst && skill.SkillCDMode == SkillCDMode::CD_MODE_IGNORE_DURATION)
    cdCtrl.SetStatus(SkillCDStatus::CoolDown);
}

// The order lets a skill without any cool-down go from Playing to Active in one call. Each change
// starts its clock at the present time, so time overrun is not carried on.
void SkillCaster::CheckSkillCDStatus() {
  for (SkillCDCtrl* cdCtrl : m_listAllCdCtrls) {
    const auto isOver = [&](SkillCDStatus status) {
      return cdCtrl->Status() == status && cdCtrl->StatusLeftTime() <= FP::Zero;
    };
    if (isOver(SkillCDStatus::Playing)) cdCtrl->SetStatus(SkillCDStatus::CoolDown);
    if (isOver(SkillCDStatus::CoolDown)) cdCtrl->SetStatus(SkillCDStatus::Active);
  }
}

// A skill without a controller is ready. One that still plays is not.
bool SkillCaster::IsSkillInCD(uint32_t skillId) const {
  const SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  return cdCtrl && cdCtrl->Status() != SkillCDStatus::Active;
}

// This is the whole length after reductions, not what is left of it.
FP SkillCaster::GetSkillCD(uint32_t skillId) const {
  const SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  return cdCtrl && cdCtrl->Status() == SkillCDStatus::CoolDown ? cdCtrl->m_totalStatusTime : FP::Zero;
}

// With 1 of 4 seconds gone this is 0.75. Taking a second off makes it 2 / 3, since the whole
// shrinks too.
FP SkillCaster::GetSkillCDPercent(uint32_t skillId) const {
  const SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  return cdCtrl && cdCtrl->Status() == SkillCDStatus::CoolDown ? cdCtrl->StatusLeftPercent() : FP::Zero;
}

// DoTriggleEvent takes zero as the end of the duration, so it has to be zero in every status but
// Playing.
FP SkillCaster::GetSkillDurationTime(uint32_t skillId) const {
  const SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  return cdCtrl && cdCtrl->Status() == SkillCDStatus::Playing ? cdCtrl->m_totalStatusTime : FP::Zero;
}

void SkillCaster::SwitchSkillCDStatus(uint32_t skillId, SkillCDStatus status) {
  SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  if (!cdCtrl) return;
  // Such a skill cools down from the moment of its cast.
  if (status == SkillCDStatus::Playing && cdCtrl->CDMode() == SkillCDMode::CD_MODE_IGNORE_DURATION) {
    status = SkillCDStatus::CoolDown;
  }
  // This must come before SetStatus, which overwrites the old status. Zero tells listeners that
  // the duration is over early.
  if (status == SkillCDStatus::CoolDown && cdCtrl->Status() == SkillCDStatus::Playing) {
    m_actor.Event.ActorSkillDurationChange.Send(skillId, FP::Zero);
  }
  cdCtrl->SetStatus(status);
}

void SkillCaster::ResetCD(uint32_t skillId) {
  if (SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId)) cdCtrl->ResetCD();
}

// DynamicCD of zero fixes the cool-down. A skill without a config may be shortened.
bool SkillCaster::CanShortenCD(uint32_t skillId) const {
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
  return !skill || skill->DynamicCD != 0;
}

void SkillCaster::ReduceCDTime(uint32_t skillId, FP reduceTime) {
  SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  if (!cdCtrl || !CanShortenCD(skillId)) return;
  if (cdCtrl->Status() == SkillCDStatus::Playing) cdCtrl->AddCacheReduceCDTime(reduceTime);
  // The length may fall to zero or below. StatusLeftTime then gives zero, and the next
  // CheckSkillCDStatus makes the skill Active.
  if (cdCtrl->Status() == SkillCDStatus::CoolDown) cdCtrl->m_totalStatusTime -= reduceTime;
}

void SkillCaster::ReduceCDPercentTime(uint32_t skillId, FP percent) {
  SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skillId);
  if (!cdCtrl || !CanShortenCD(skillId) || cdCtrl->Status() != SkillCDStatus::CoolDown) return;
  // The share is of the whole length, not of the rest: half of 10 seconds with 6 gone leaves a
  // length of 5, which is already over.
  cdCtrl->m_totalStatusTime -= percent * cdCtrl->m_totalStatusTime;
}

// Skills that still play lose nothing here.
void SkillCaster::ReduceAllCDTime(FP reduceTime) {
  for (SkillCDCtrl* cdCtrl : m_listAllCdCtrls) {
    // Without this check ReduceCDTime would store the time for skills that still play.
    if (cdCtrl->Status() == SkillCDStatus::CoolDown) ReduceCDTime(cdCtrl->SkillID(), reduceTime);
  }
}

void SkillCaster::ReduceAllCDPercentTime(FP percent) {
  // No check is needed here, as ReduceCDPercentTime skips whatever is not cooling down.
  for (SkillCDCtrl* cdCtrl : m_listAllCdCtrls) ReduceCDPercentTime(cdCtrl->SkillID(), percent);
}

}  // namespace BattleCore
