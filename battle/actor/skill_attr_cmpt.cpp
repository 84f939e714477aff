/*
 * Adds up attribute bonuses that count for skills alone, from separate sets on one actor. A change
 * marks a record dirty, and the next question for its values rebuilds them from the stored
 * impacts. A sum takes the part for all skills, then the skill's, then the sub-skill's, with buffs
 * asked last. GunAttr stays out of these sums and takes effect through the list of impact
 * managers.
 */
#include "battle/actor/skill_attr_cmpt.h"

#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"

namespace BattleCore {

const ActorAttrData& IndependentAttrData::AttrData() {
  if (m_attrDirty) {
    m_finalAttrData.ClearAttr();
    m_baseImpactMgr.RefreshFinalAttr(m_finalAttrData);
    m_attrDirty = false;
  }
  return m_finalAttrData;
}

// A negative id, such as kAllSkills, means the part for all skills. Other ids get a record on
// first use; the vector holds it by unique_ptr, so the map's raw pointers survive when the vector
// grows.
IndependentAttrData& IndependentAttrDataMgr::SetOf(int32_t skillID) {
  m_isUsed = true;
  if (skillID < 0) return m_attrData;
  IndependentAttrData*& set = m_dicSkillAttrData[skillID];
  if (!set) set = m_listSkillAttrData.emplace_back(std::make_unique<IndependentAttrData>()).get();
  return *set;
}

// Empties the records but keeps them, so the pointers in the map stay valid.
void IndependentAttrDataMgr::ClearAttrImpact() {
  m_attrData.Change().ClearImpact();
  for (const auto& set : m_listSkillAttrData) set->Change().ClearImpact();
}

IndependentAttrData* IndependentAttrDataMgr::GetSkillAttrData(uint32_t skillID) const {
  return skillID == 0 ? nullptr : m_dicSkillAttrData.Get(skillID);
}

// With 5 for all skills, 3 for the skill and 2 for the sub-skill the result is 10. An id of 0 adds
// nothing.
FP IndependentAttrDataMgr::GetAttrFinalVal(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID) {
  if (!m_isUsed) return FP::Zero;
  FP value = m_attrData.AttrData().GetAttr(type);
  if (IndependentAttrData* skill = GetSkillAttrData(skillID)) value += skill->AttrData().GetAttr(type);
  if (IndependentAttrData* subSkill = GetSkillAttrData(subSkillID)) value += subSkill->AttrData().GetAttr(type);
  return value;
}

void IndependentAttrDataMgr::GetAttrImpactMgrs(uint32_t skillID, uint32_t subSkillID,
                                               OrderedList<const ActorAttrImpactMgr*>& list) const {
  // m_isUsed is not asked here, so an unused set still lists its empty manager.
  list.Add(&m_attrData.BaseImpactMgr());
  if (const IndependentAttrData* skill = GetSkillAttrData(skillID)) list.Add(&skill->BaseImpactMgr());
  if (const IndependentAttrData* subSkill = GetSkillAttrData(subSkillID)) list.Add(&subSkill->BaseImpactMgr());
}

void SkillAttrCmpt::Reset() {
  BuildAttr.ClearAttrImpact();
  GunAttr.ClearAttrImpact();
  GPAttr.ClearAttrImpact();
}

FP SkillAttrCmpt::GetImpactSkillAttr(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID) {
  const FP build = BuildAttr.GetAttrFinalVal(type, skillID, subSkillID);
  const FP perks = GPAttr.GetAttrFinalVal(type, skillID, subSkillID);
  return build + perks + GetBuffValue(type, skillID, subSkillID);
}

FP SkillAttrCmpt::GetShownSkillAttr(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID) {
  const FP own =
      BuildAttr.GetAttrFinalVal(type, skillID, subSkillID) + GPAttr.GetAttrFinalVal(type, skillID, subSkillID);
  return skillID == 0 ? own : own + m_actor.BuffMgr->ShownAttrValue(skillID, subSkillID, type);
}

FP SkillAttrCmpt::GetBuffValue(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID) const {
  return skillID == 0 ? FP::Zero : m_actor.BuffMgr->ProcessAdjustAttrValue(skillID, subSkillID, type);
}

void SkillAttrCmpt::GetSkillAttrImpactMgrList(uint32_t skillID, uint32_t subSkillID,
                                              OrderedList<const ActorAttrImpactMgr*>& list) const {
  for (const IndependentAttrDataMgr* set : {&BuildAttr, &GunAttr, &GPAttr}) {
    set->GetAttrImpactMgrs(skillID, subSkillID, list);
  }
}

}  // namespace BattleCore
