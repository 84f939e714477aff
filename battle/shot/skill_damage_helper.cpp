/*
 * Works out the damage of a hit and, for some records, heals the attacker on the spot. A weapon
 * hit copies the attacker's attributes into m_source, draws whether it lands, and then passes a
 * running value through additions and factors whose order decides the result. That value stays in
 * Hit::damage until the end, when it is cut to the target's hit points and written to the
 * DamageInfo. m_source and the impact lists are shared by all hits, so they have to be filled anew
 * for each calculation before a step reads them.
 */
#include "battle/shot/skill_damage_helper.h"

#include "base/format.h"
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_snapshot_mgr.h"
#include "battle/actor/player_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

using Type = ActorAttrDataType;

// Values of a damage record's AttrType. All other values do nothing.
constexpr int32_t kWeaponDamage = 1, kHealSource = 4, kAoShuDamage = 22;

// Keeps a sum of bonuses and resistances from turning damage into healing: 1 - 1.5 becomes 0
// instead of -0.5.
FP NotNegative(FP factor) { return TSMath::Max(FP::Zero, factor); }

// The upper limit is what the current bar holds, so 5000 against 1000 points becomes 1000; a
// negative result becomes 0.
BigNumber Clamp(BigNumber damage, int32_t hp) { return std::max(BigNumber(0), std::min(damage, BigNumber(hp))); }

// The attack that belongs to a magic type. Poison uses the physical one.
Type GetSkillMagicTypeAttr(int32_t magicType) {
  switch (magicType) {
    case 1:
    case 2: return Type::PhysicalAtk;
    case 3: return Type::WaterAtk;
    case 4: return Type::FireAtk;
    case 5: return Type::SoilAtk;
    case 6: return Type::ThunderAtk;
    default: return Type::None;
  }
}

// Counts on the three attributes standing next to each other in ActorAttrDataType, in the order of
// the damage types: 1 gives BulletDamageAddition, 3 the second one after it. Moving them there
// breaks this silently.
Type GetSkillDamageTypeAttr(int32_t damageType) {
  if (damageType < 1 || damageType > 3) return Type::None;
  return static_cast<Type>(static_cast<int32_t>(Type::BulletDamageAddition) + damageType - 1);
}

// Has to run before the calculation, since GetSkillDamageRatio reads both types from `info` and
// not from the record.
void TakeTypes(const SkillAttrDamageData& damageAttr, DamageInfo& info) {
  info.magicType = static_cast<int32_t>(damageAttr.MagicType);
  info.damageType = static_cast<int32_t>(damageAttr.DamageType);
}

}  // namespace

// The parameters are read once, so a change to the configuration after this has no effect on the
// helper.
SkillDamageHelper::SkillDamageHelper(BattleContext& context)
    : m_context(context),
      m_defenseMinDamageReductionRatio(
          context.cfg->Param.GetFloatParam(FuncIdDef::DefenseMinDamageReductionRatio)),
      m_defenseMaxDamageReductionRatio(
          context.cfg->Param.GetFloatParam(FuncIdDef::DefenseMaxDamageReductionRatio)),
      m_shieldBreakRate(context.cfg->Param.GetFloatParam(FuncIdDef::ShieldBreakRate)) {}

// Accepts an attacker that is gone if a snapshot stands in for it. In that case hit.source may
// still point to what remains of the actor, while hitInfo.sourceActor is empty; the steps below
// test one or the other, depending on whether remains are enough for them.
void SkillDamageHelper::CalWeaponDamage(const HitInfo& hitInfo, DamageInfo& info, FP ratio,
                                        const SkillAttrDamageData& damageAttr) {
  if (!hitInfo.targetActor || (!hitInfo.sourceActor && !hitInfo.sourceActorSnapshot)) return;
  TakeTypes(damageAttr, info);
  // A mark for the reader of the result. It doesn't stop the calculation; CanBeDamaged does that.
  info.isImmunity = hitInfo.targetActor->CheckSetBuffStateId(BuffStateID::BUFF_STATE_INVINCIBLE);
  Hit hit{hitInfo, info, damageAttr, hitInfo.sourceActor.Remains(), *hitInfo.targetActor};
  switch (damageAttr.AttrType) {
    case kWeaponDamage: DoCalcWeaponDamage(hit, ratio); break;
    case kHealSource: HealSource(hit); break;
    case kAoShuDamage: DoCalcAoShuDamage(hit); break;
  }
  // The attacker's general attack, without the impacts that CalFinalSkillAttr adds to m_source for
  // one skill.
  if (hit.source) info.m_casterAtk = hit.source->Data->AttrData().Atk;
}

// Needs an attacker that still exists, as snapshots don't count here. Records other than weapon
// damage leave the damage as it is, but the types and the attack are filled in all the same.
void SkillDamageHelper::CalcBuffDamage(const HitInfo& hitInfo, DamageInfo& info,
                                       const SkillAttrDamageData& damageAttr) {
  if (!hitInfo.sourceActor || !hitInfo.targetActor) return;
  TakeTypes(damageAttr, info);
  Hit hit{hitInfo, info, damageAttr, hitInfo.sourceActor.Get(), *hitInfo.targetActor};
  if (damageAttr.AttrType == kWeaponDamage) DoCalcWeaponDamage(hit, 1);
  info.m_casterAtk = hit.source->Data->AttrData().Atk;
}

// Draws even if the rate is 0 or above 1. Skipping the draw for a sure outcome would shift the
// later ones.
bool SkillDamageHelper::TestRate(FP rate) { return m_context.Next(FP::Zero, FP::One) < rate; }

// Parts added early are scaled by all factors that follow, so moving a step changes the result. An
// attack of 100 with a Param1 of 1 and a critical bonus of 1 gives 200, and a defence that takes
// half brings it back to 100.
void SkillDamageHelper::DoCalcWeaponDamage(Hit& hit, FP damageRatio) {
  // Comes before the first draw, so a target that can't be damaged costs none.
  if (!hit.target.BuffMgr->CanBeDamaged()) {
    hit.info.damage = 0;
    return;
  }
  TakeSourceAttr(hit);
  const ActorAttrData& target = hit.target.Data->AttrData();
  // Without a HitRatio, a DodgeRatio of 0.2 leaves a chance of 0.8.
  if (!TestRate(1 + m_source.HitRatio - target.DodgeRatio)) {
    hit.info.isMiss = true;
    return;
  }
  const uint32_t skill = hit.hitInfo.skillID;
  // The test for 0 keeps a hit without a skill from matching an actor whose WeaponSkillId is 0.
  hit.isWeapon = skill != 0 && hit.source && skill == hit.source->WeaponSkillId;
  hit.damage = BigNumber(FP(m_source.Atk) * hit.damageAttr.Param1 + hit.damageAttr.Param2);
  AddMaxHpPart(hit);
  AddElement(hit);
  AddSkillSets(hit);
  hit.damage = hit.damage * damageRatio;
  if (hit.source) {
    // At this point info.damage still holds what the caller put there, not the running value.
    const FP ratio = hit.source->BuffMgr->ProcessSkillDamageRatio(hit.target, hit.hitInfo, hit.info);
    hit.damage = hit.damage * (1 + ratio);
  }
  AddCrit(hit);
  AddDefence(hit);
  AddShieldBreak(hit);
  hit.damage = hit.damage * (1 + GetUnitDamageRatio(hit.target));
  AddTargetRatios(hit);
  // Added after the defence and the target's ratios, so they can't weaken a kill at one blow; just
  // the PVP factor below still applies.
  hit.damage += CheckSecondKillRatio(hit);
  hit.damage = hit.damage * (1 + target.PVPDamageFix);
  // The cut also means that the damage worked out here doesn't reach into the next bar: 30 against
  // 10 points is written as 10.
  hit.info.damage = Clamp(hit.damage, hit.target.Data->Hp());
}

// Fills m_source with a copy, so that the impacts of one skill can be worked into it without
// changing the actor's own attributes.
void SkillDamageHelper::TakeSourceAttr(const Hit& hit) {
  if (!hit.hitInfo.sourceActor) {
    // An attacker that is gone counts with its snapshot, even where hit.source still points to its
    // remains.
    m_source = hit.hitInfo.sourceActorSnapshot ? hit.hitInfo.sourceActorSnapshot->attrData : ActorAttrData();
    return;
  }
  m_source = hit.source->Data->AttrData();
  const ActorEntityType type = hit.source->ActorType();
  if (type == ActorEntityType::ePlant || type == ActorEntityType::eGamePlayer) CalFinalSkillAttr(hit);
}

// Merges the impacts that belong to this skill and sub-skill and applies them to m_source in one
// go. Both containers are kept between hits, so without clearing them the bonuses of the previous
// skill would count again.
void SkillDamageHelper::CalFinalSkillAttr(const Hit& hit) {
  m_listImpact.Clear();
  if (const SkillAttrCmpt* skillAttr = hit.source->SkillAttr) {
    skillAttr->GetSkillAttrImpactMgrList(hit.hitInfo.skillID, hit.hitInfo.subSkillID, m_listImpact);
  }
  m_tempImpactMgr.ClearImpact();
  for (const ActorAttrImpactMgr* impacts : m_listImpact) m_tempImpactMgr.Merge(*impacts);
  m_tempImpactMgr.RefreshFinalAttr(m_source);
}

// Adds a share of the target's Hp attribute, not of the points it has left: 1000 with a Param3 of
// 0.05 and a buff ratio of 1 adds 50. A Param3 up to FP::EN3 counts as none.
void SkillDamageHelper::AddMaxHpPart(Hit& hit) {
  if (hit.damageAttr.Param3 <= FP::EN3 || !hit.source) return;
  const FP ratio = hit.source->BuffMgr->ProcessMaxHPDamageRatioImapact();
  hit.damage += BigNumber(hit.target.Data->AttrData().Hp) * ratio * hit.damageAttr.Param3;
}

void SkillDamageHelper::AddElement(Hit& hit) {
  if (!hit.hitInfo.sourceActor || !hit.source->SkillAttr) return;
  const ActorAttrData& target = hit.target.Data->AttrData();
  const SkillMagicType element = hit.damageAttr.MagicType;
  const FP gun = hit.isWeapon ? m_source.GunAtkAddition : FP::Zero;
  const FP gunResist = hit.isWeapon ? target.GunDamageResist : FP::Zero;
  const FP gunDeepen = hit.isWeapon ? target.TargetGunDamageDeepen : FP::Zero;
  hit.damage = hit.damage * (1 + gun + ActorAttrHelper::GetMagicRatio(m_source, element) - gunResist -
                             ActorAttrHelper::GetTargeMagicResist(target, element) +
                             ActorAttrHelper::GetTargetMagicTypeDeepenRatio(target, element) + gunDeepen);
}

void SkillDamageHelper::AddSkillSets(Hit& hit) {
  SkillAttrCmpt* skillAttr = hit.source ? hit.source->SkillAttr : nullptr;
  if (!skillAttr) return;
  // The two sets are separate factors: ratios of 0.2 and 0.5 give 1.2 * 1.5 = 1.8.
  for (IndependentAttrDataMgr* set : {&skillAttr->BuildAttr, &skillAttr->GPAttr}) {
    hit.damage = hit.damage * NotNegative(1 + GetSkillDamageRatio(hit, *set));
  }
}

void SkillDamageHelper::AddCrit(Hit& hit) {
  const ActorAttrData& target = hit.target.Data->AttrData();
  FP critRatio = m_source.CritRatio;
  if (hit.hitInfo.sourceActor && hit.source->SkillAttr) {
    critRatio += hit.source->BuffMgr->ProcessCritRatio(hit.target);
    if (hit.isWeapon) critRatio += m_source.FirearmExtraCritRate;
  }
  if (TestRate(critRatio)) {
    const FP gun = hit.isWeapon ? m_source.FirearmExtraCritMultiplier : FP::Zero;
    // The buffs get the full rate, including what lies above 1.
    const FP extra = hit.source ? hit.source->BuffMgr->ProcessCritExtraDamageRatio(critRatio) : FP::Zero;
    hit.damage = hit.damage * NotNegative(1 + m_source.CritMulti - target.ResistCritMulti + gun + extra);
    hit.info.isCrit = true;
  }
  // Looks at the mark and not at the draw, so a hit that came in marked as critical gets this part
  // too. Added after the critical factor, it isn't multiplied by it, but defence still reduces it.
  if (hit.info.isCrit) hit.damage += GetCritExtraDamage(hit);
}

// The share taken is defence / (defence + factor), held between the two configured limits. A
// Shield of 300 less a Penetrate of 100 against a factor of 100 takes 200 / 300, or two thirds.
void SkillDamageHelper::AddDefence(Hit& hit) {
  const FP factor = hit.target.Data->DefenseFactor;
  const FP defence = hit.target.Data->AttrData().Shield - m_source.Penetrate;
  if (factor <= FP::Zero || defence == FP::Zero) return;
  hit.damage = hit.damage * (1 - TSMath::Clamp(defence / (defence + factor), m_defenseMinDamageReductionRatio,
                                               m_defenseMaxDamageReductionRatio));
}

// Data->Shield() is the shield the target has up now, not the Shield attribute that AddDefence
// uses as defence. With a configured rate of 1000, a ShieldBreak of 500 multiplies the damage by
// 1.5.
void SkillDamageHelper::AddShieldBreak(Hit& hit) {
  if (hit.target.Data->Shield() <= 0 || m_source.ShieldBreak <= 0) return;
  const FP factor = 1 + FP(m_source.ShieldBreak) / m_shieldBreakRate;
  if (factor == FP::Zero) return;
  hit.damage = hit.damage * factor;
  hit.info.IsShieldBreak = true;
}

void SkillDamageHelper::AddTargetRatios(Hit& hit) {
  const uint32_t skill = hit.hitInfo.skillID, subSkill = hit.hitInfo.subSkillID;
  const SkillAttrCmpt* skillAttr = hit.target.SkillAttr;
  // Looks in the target's own skill attributes, but under the attacker's skill and sub-skill.
  const FP own = skillAttr ? skillAttr->GetBuffValue(Type::TargetDamageRatio, skill, subSkill) : FP::Zero;
  hit.damage = hit.damage * NotNegative(1 + hit.target.Data->AttrData().TargetDamageRatio + own);
  hit.damage =
      hit.damage * NotNegative(1 + ActorAttrHelper::GetDamageTypeRatio(m_source, hit.damageAttr.DamageType));
  hit.damage = hit.damage * NotNegative(1 + m_source.SkillDamageAddition);
  const FP buffs = hit.target.BuffMgr->ProcessAdjustAttrValue(skill, subSkill, Type::TargetDamageRatio);
  hit.damage = hit.damage * (1 + buffs);
}

// Sums the plant bonus of one set and what the attacker's buffs add for skills in general, for the
// magic type and for the damage type.
FP SkillDamageHelper::GetSkillDamageRatio(const Hit& hit, IndependentAttrDataMgr& attributes) {
  const uint32_t skill = hit.hitInfo.skillID, subSkill = hit.hitInfo.subSkillID;
  FP ratio = GetAttrDamageRatio(hit, attributes.AttrData());
  for (Type type : {Type::SkillDamageAddition, GetSkillMagicTypeAttr(hit.info.magicType),
                    GetSkillDamageTypeAttr(hit.info.damageType)}) {
    ratio += hit.source->BuffMgr->ProcessAdjustAttrValue(skill, subSkill, type);
  }
  return ratio;
}

// Five plants at 0.02 each give 0.1.
FP SkillDamageHelper::GetAttrDamageRatio(const Hit& hit, const ActorAttrData& attributes) {
  const BattlePlayer* player = hit.source->OwnPlayer;
  if (!player || attributes.EachPlantIncreasesDamage <= FP::Zero) return FP::Zero;
  return player->m_plantMgr->GetPlantEntityCnt() * attributes.EachPlantIncreasesDamage;
}

// A share of all bars left, counted as full, but limited by the attack. Three bars of 1000 at a
// ratio of 0.1 would give 300; an attack of 100 with a limit of 2 allows 200.
BigNumber SkillDamageHelper::GetCritExtraDamage(const Hit& hit) {
  if (!hit.source) return 0;
  const RatioWithLimit extra = hit.source->BuffMgr->ProcessAdjustCritEtraDamageFunc(hit.hitInfo.skillID);
  const BigNumber allBars = BigNumber(hit.target.Data->MaxHp()) * FP(hit.target.Data->HpCount());
  return std::min(allBars * extra.ratio, BigNumber(m_source.Atk) * extra.maxLimit);
}

// A hero gets the part for common monsters too.
FP SkillDamageHelper::GetUnitDamageRatio(const ActorEntity& target) const {
  FP ratio;
  if (!target.IsElite() && !target.IsBoss() && !target.IsWorldBoss()) ratio += m_source.MonsterDamageAddition;
  if (target.IsElite()) ratio += m_source.EliteDamageAddition;
  if (target.IsBoss()) ratio += m_source.BossDamageAddition;
  if (target.IsWorldBoss()) ratio += m_source.WorldBossDamageAddition;
  if (target.IsPlayer()) ratio += m_source.PlayerDamageAddition;
  return ratio;
}

BigNumber SkillDamageHelper::CheckSecondKillRatio(const Hit& hit) {
  if (hit.target.IsElite() || hit.target.IsBoss() || hit.target.IsWorldBoss()) return 0;
  if (!hit.hitInfo.sourceActor || !hit.source->SkillAttr) return 0;
  FP rate;
  hit.source->ImpactSkillAttr(Type::SecondKillRatio, rate, 0, 0);
  // One point more than the target has; the cut at the end of DoCalcWeaponDamage takes it off
  // again.
  const BigNumber extra = TestRate(rate) ? BigNumber(hit.target.Data->Hp()) + 1 : BigNumber(0);
  return extra + hit.source->BuffMgr->ProcessSecondKillDamage(hit.target);
}

// Changes the attacker's hit points directly and leaves info.damage alone. With 1000 points at
// most, a Param1 of 0.1 and a Param2 of 20 give 120, and a merge bonus of 0.5 makes that 180.
void SkillDamageHelper::HealSource(const Hit& hit) {
  if (!hit.source) return;
  FP merge, skill;
  if (hit.hitInfo.sourceActor && hit.source->SkillAttr) {
    const SkillAttrCmpt& skillAttr = *hit.source->SkillAttr;
    merge = skillAttr.GetBuffValue(Type::MergeDamageAddition, hit.hitInfo.skillID, hit.hitInfo.subSkillID);
    skill = skillAttr.GetBuffValue(Type::SkillDamageAddition, hit.hitInfo.skillID, hit.hitInfo.subSkillID);
  }
  const FP heal = (FP(hit.source->Data->MaxHp()) * hit.damageAttr.Param1 + hit.damageAttr.Param2) *
                  NotNegative(1 + merge) * NotNegative(1 + skill);
  hit.source->Data->AddHp(heal.AsInt());
}

// The damage of a spell comes from the attack of the whole team; nothing else counts, and nothing is drawn.
void SkillDamageHelper::DoCalcAoShuDamage(Hit& hit) {
  const BattlePlayer* player = hit.source ? hit.source->OwnPlayer : nullptr;
  if (!hit.target.BuffMgr->CanBeDamaged() || !player) {
    hit.info.damage = 0;
    return;
  }
  const ActorRef hero = player->MainPlayerEntity();
  const int32_t atk = hero ? hero->Data->AttrData().Atk : 0;
  const FP perks = player->m_GPSkillTempData->m_aoshuDamageRatio;
  // The perk value is a whole factor, not an addition to 1: 1.2 means 120 %, and 0 or less means
  // that there is none.
  const FP ratio = perks > FP::Zero ? perks : FP::One;
  hit.damage = BigNumber(player->TeamAverageAtk) * (hit.damageAttr.Param1 * ratio) +
               BigNumber(atk) * (hit.damageAttr.Param2 * ratio) + BigNumber(hit.damageAttr.Param3 * ratio);
  hit.info.damage = Clamp(hit.damage, hit.target.Data->Hp());
}

void SkillDamageHelper::AddBuff(ActorRef target, ActorRef caster, int32_t buffID, uint32_t skillId,
                                uint32_t subSkillId, int32_t stackCount, int32_t casterBuffFuncId) {
  if (buffID == 0) {
    m_context.Report(ReportLevel::Warning, Format("find buff failed, SKillID: {0}", skillId));
    return;
  }
  if (!target) return;
  BuffManger& buffs = *target->BuffMgr;
  if (!buffs.AddBuff(buffID, {caster, BuffSource::None, skillId, subSkillId}, stackCount)) return;
  if (casterBuffFuncId <= 0 || !caster || !buffs.GetBuffItem(buffID)) return;
  FP time;
  caster->BuffMgr->ProcessTargetBuffTime(target, casterBuffFuncId, buffID, time);
  // Looked up again instead of kept from the test above, because the call in between runs the
  // caster's buffs with this target and the old pointer might not outlive it.
  if (BufferItem* item = buffs.GetBuffItem(buffID)) item->AdjustDurtime(time);
}

}  // namespace BattleCore
