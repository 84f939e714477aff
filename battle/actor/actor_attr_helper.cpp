/*
 * Reads an actor's attributes and picks the one that fits a buff state, an element or a kind of
 * damage. GetFinalAttr adds what the actor's skills contribute through ImpactSkillAttr, while the
 * two Shown methods ask SkillAttr for its shown value instead. The two buff methods each give one
 * side's part of a changed duration, and both start from the rule of the buff's state: without a
 * rule they give 0. No state is kept here between calls.
 */
#include "battle/actor/actor_attr_helper.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_math.h"

namespace BattleCore {
namespace {

using Type = ActorAttrDataType;

// Ties a buff state to the caster's attribute that lengthens it, the bearer's that shortens it,
// and the bearer's flat amount for `extra`.
struct StateAttributes {
  BuffStateID state;
  Type casterAdds;
  Type targetResists;
  Type targetExtra;
};

// A state that isn't listed has no attributes of its own, but still gets the general negative ones
// if its rule has NegativeTag. The search stops at the first match, so a second row for a state
// would have no effect.
constexpr StateAttributes kStates[] = {
    {BuffStateID::BUFF_STATE_STUN, Type::StunAddRatio, Type::StunResistRatio, Type::StunExtra},
    {BuffStateID::BUFF_STATE_PARALYSIS, Type::ParalysisAddRatio, Type::ParalysisResistRatio, Type::ParalysisExtra},
    {BuffStateID::BUFF_STATE_FREEZE, Type::FrozenAddRatio, Type::FrozenResistRatio, Type::FrozenExtra},
    {BuffStateID::BUFF_STATE_CHAOS, Type::ChaosAddRatio, Type::ChaosResistRatio, Type::ChaosExtra},
    {BuffStateID::BUFF_STATE_SLOWDOWN, Type::SlowdownAddRatio, Type::SlowdownResistRatio, Type::SlowdownExtra},
    {BuffStateID::BUFF_STATE_STRIKEFLY, Type::StrikeflyAddRatio, Type::StrikeflyResistRatio, Type::StrikeflyExtra},
    {BuffStateID::BUFF_STATE_BURN, Type::BurnAddRatio, Type::BurnResistRatio, Type::BurnExtra},
    {BuffStateID::BUFF_STATE_POISONING, Type::PoisoningAddRatio, Type::PoisoningResistRatio, Type::PoisoningExtra},
    {BuffStateID::BUFF_STATE_ELECTRIFIED, Type::ElectrifiedAddRatio, Type::ElectrifiedResistRatio,
     Type::ElectrifiedExtra},
    {BuffStateID::BUFF_STATE_BLEED, Type::BleedAddRatio, Type::BleedResistRatio, Type::BleedExtra},
};

const StateAttributes* AttributesOf(BuffStateID state) {
  for (const StateAttributes& each : kStates) {
    if (each.state == state) return &each;
  }
  return nullptr;
}

// The attribute for an element: there are six in a row, in the order physical, poison, water, fire, soil, thunder.
FP OfElement(const ActorAttrData& attributes, Type physical, SkillMagicType magicType) {
  // Elements count from 1, so fire as 4 gives `physical` + 3. The six values must stay adjacent in
  // ActorAttrDataType, because the sum is cast back without looking at names.
  const int32_t element = static_cast<int32_t>(magicType);
  // Outside 1 to 6 the sum would land on an unrelated attribute.
  if (element < 1 || element > 6) return FP::Zero;
  return attributes.GetAttr(static_cast<Type>(static_cast<int32_t>(physical) + element - 1));
}

// Null for a buff without a state. Both callers take null to mean that the duration isn't
// adjusted.
const BuffStateForbidRule* RuleOf(ActorRef actor, const BuffConfig& buff) {
  const BuffStateID state = buff.State.StateID;
  return state == BuffStateID::BUFF_STATE_NONE
             ? nullptr
             : actor->Context().cfg->Buff.GetBuffForbidRule(static_cast<int>(state));
}

bool IgnoresAttributes(const ActorEntity& actor, uint32_t skillID) {
  return actor.Context().cfg->Skill.IgnoresAttributes(skillID);
}

}  // namespace

FP ActorAttrHelper::GetFinalAttr(ActorRef actor, Type type, uint32_t skillID, uint32_t subSkillID) {
  if (!actor || IgnoresAttributes(*actor, skillID)) return FP::Zero;
  FP value = actor->Data->GetAttrValue(type);
  // Changes `value` in place, and leaves it alone when the actor has no SkillAttr.
  actor->ImpactSkillAttr(type, value, skillID, subSkillID);
  return value;
}

FP ActorAttrHelper::GetShownSkillAttr(ActorRef actor, Type type, uint32_t skillID, uint32_t subSkillID) {
  if (!actor || !actor->SkillAttr || IgnoresAttributes(*actor, skillID)) return FP::Zero;
  return actor->SkillAttr->GetShownSkillAttr(type, skillID, subSkillID);
}
FP ActorAttrHelper::GetShownAttr(ActorRef actor, Type type, uint32_t skillID, uint32_t subSkillID) {
  if (!actor || IgnoresAttributes(*actor, skillID)) return FP::Zero;
  // Without SkillAttr the second part is 0, so the plain attribute remains.
  return actor->Data->GetAttrValue(type) + GetShownSkillAttr(actor, type, skillID, subSkillID);
}

FP ActorAttrHelper::GetMagicRatio(const ActorAttrData& caster, SkillMagicType magicType) {
  return OfElement(caster, Type::PhysicalAtkAddition, magicType);
}
FP ActorAttrHelper::GetTargeMagicResist(const ActorAttrData& target, SkillMagicType magicType) {
  return OfElement(target, Type::PhysicalDamageResist, magicType);
}
FP ActorAttrHelper::GetTargetMagicTypeDeepenRatio(const ActorAttrData& target, SkillMagicType magicType) {
  return OfElement(target, Type::TargetPhysicalDamageDeepen, magicType);
}

FP ActorAttrHelper::GetDamageTypeRatio(const ActorAttrData& caster, SkillDamageType damageType) {
  switch (damageType) {
    case SkillDamageType::SKILL_DAMAGE_BULLET: return caster.BulletDamageAddition;
    case SkillDamageType::SKILL_DAMAGE_BOOM: return caster.BoomDamageAddition;
    case SkillDamageType::SKILL_DAMAGE_GROUND: return caster.GroundDamageAddition;
    default: return FP::Zero;
  }
}

FP ActorAttrHelper::CalCasterAttrAdjustTime(ActorRef caster, const BuffConfig& buff) {
  // A caster without SkillAttr adds nothing, not even its plain attributes.
  const BuffStateForbidRule* rule = caster && caster->SkillAttr ? RuleOf(caster, buff) : nullptr;
  if (!rule) return FP::Zero;
  FP ratio;
  if (const StateAttributes* attributes = AttributesOf(buff.State.StateID)) {
    ratio = GetFinalAttr(caster, attributes->casterAdds);
  }
  // The cap holds for the freeze part alone, because the negative bonus is added after it: with a
  // cap of 0.5, a freeze ratio of 0.8 and a negative bonus of 0.1 the result is 0.6.
  if (buff.State.StateID == BuffStateID::BUFF_STATE_FREEZE) {
    ratio = TSMath::Min(caster->Context().cfg->Param.GetFloatParam(FuncIdDef::FreezeBonusMaxCoefficient), ratio);
  }
  return rule->NegativeTag ? ratio + GetFinalAttr(caster, Type::NegativeBonusRatio) : ratio;
}

// Reads the bearer's values straight from AttrData, without skill additions. For a player, a
// missing target or a missing rule the result is 0 and `extra` stays as the caller set it.
FP ActorAttrHelper::CalSelfAttrAdjustTime(ActorRef target, const BuffConfig& buff, FP& extra) {
  const BuffStateForbidRule* rule =
      target && !ActorEntityHelper::IsPlayerActor(target) ? RuleOf(target, buff) : nullptr;
  if (!rule) return FP::Zero;
  const ActorAttrData& own = target->Data->AttrData();
  FP ratio;
  if (const StateAttributes* attributes = AttributesOf(buff.State.StateID)) {
    ratio = own.GetAttr(attributes->targetResists);
    // This replaces the caller's value, whereas NegativeExtra is added to it. For a state outside
    // kStates the sum starts from what was passed in, so `extra` must be initialised before the
    // call.
    extra = own.GetAttr(attributes->targetExtra);
  }
  // With NegativeTag, a resist of 0.2 and an extra of 1 on a bearer with NegativeResistRatio 0.1
  // and NegativeExtra 0.5 give 0.3 and 1.5.
  if (!rule->NegativeTag) return ratio;
  extra += own.NegativeExtra;
  return ratio + own.NegativeResistRatio;
}

}  // namespace BattleCore
