// Attributes that count only for skills: from builds, gun skins and perks. Each set has a part for all skills of
// the actor, and a part for each single skill.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/attr/attr_impact.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

// Impacts on a record of zeros: a share counts only where the impacts are merged over real values.
class IndependentAttrData {
 public:
  const ActorAttrData& AttrData();
  const ActorAttrImpactMgr& BaseImpactMgr() const { return m_baseImpactMgr; }
  // For changes. The values are worked out anew at the next question.
  ActorAttrImpactMgr& Change() {
    m_attrDirty = true;
    return m_baseImpactMgr;
  }

 private:
  ActorAttrImpactMgr m_baseImpactMgr;
  ActorAttrData m_finalAttrData;
  bool m_attrDirty = false;
};

class IndependentAttrDataMgr {
 public:
  static constexpr int32_t kAllSkills = -1;

  // `attr` is what ActorAttrImpactMgr takes: a row, rows, or two types and a value. The skill is the last
  // argument; the skill 0 changes nothing.
  template <class Attr>
  void AddAttrImpact(const Attr& attr, int32_t skillID) {
    if (skillID != 0) SetOf(skillID).Change().AddAttrImpact(attr);
  }
  void AddAttrImpact(ActorAttrDataType dataType, ActorAttrAddType addType, FP value, int32_t skillID) {
    if (skillID != 0) SetOf(skillID).Change().AddAttrImpact(dataType, addType, value);
  }
  template <class Rows>
  void RemoveAttrImpact(const Rows& rows, int32_t skillID) {
    if (IndependentAttrData* set = Present(skillID)) {
      for (const auto& row : rows) set->Change().RmvAttrImpact(row);
    }
  }
  void RemoveAttrImpact(ActorAttrDataType dataType, ActorAttrAddType addType, FP value, int32_t skillID) {
    if (IndependentAttrData* set = Present(skillID)) set->Change().RmvAttrImpact(dataType, addType, value);
  }
  void ClearAttrImpact();

  const ActorAttrData& AttrData() { return m_attrData.AttrData(); }  // for all skills
  IndependentAttrData* GetSkillAttrData(uint32_t skillID) const;
  FP GetAttrFinalVal(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);
  // Lists the impacts for all skills, then those for the skill, then those for the sub-skill.
  void GetAttrImpactMgrs(uint32_t skillID, uint32_t subSkillID,
                         OrderedList<const ActorAttrImpactMgr*>& list) const;

 private:
  IndependentAttrData& SetOf(int32_t skillID);
  IndependentAttrData* Present(int32_t skillID) {
    return skillID < 0 ? &SetOf(skillID) : GetSkillAttrData(static_cast<uint32_t>(skillID));
  }

  bool m_isUsed = false;  // most sets are never used, and bullets ask three times in each frame
  IndependentAttrData m_attrData;
  FlatMap<uint32_t, IndependentAttrData*> m_dicSkillAttrData;
  std::vector<std::unique_ptr<IndependentAttrData>> m_listSkillAttrData;
};

class SkillAttrCmpt : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  IndependentAttrDataMgr BuildAttr;
  IndependentAttrDataMgr GunAttr;
  IndependentAttrDataMgr GPAttr;

  void Reset();
  // What builds, perks and buffs add to an attribute for this skill. The call may draw random numbers, so its
  // number is part of the battle's result: never call it more or less often than the rules say.
  FP GetImpactSkillAttr(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);
  // The same for views: draws no random numbers, and leaves out what depends on them.
  FP GetShownSkillAttr(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);
  FP GetBuffValue(ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID) const;
  // Lists all impacts for this skill, also those of guns, to merge them over an attacker's values.
  void GetSkillAttrImpactMgrList(uint32_t skillID, uint32_t subSkillID,
                                 OrderedList<const ActorAttrImpactMgr*>& list) const;

 protected:
  void OnDestroy() override { Reset(); }
};

}  // namespace BattleCore
