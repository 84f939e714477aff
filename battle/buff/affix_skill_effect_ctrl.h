// The effects of the player's builds on an actor: sub-skills, buffs and attributes. It begins with all present
// builds. AffixDataMgr, which knows whom each build is for, adds and removes later ones.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/player/affix_effect_data.h"

namespace BattleCore {

class AffixSkillEffectCtrl : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  void RefreshAll();
  // Remove everything that came from builds, and add all that counts now.
  void RefreshSubSkill();
  void RefreshBuff();
  void RefreshAffixAttr();

  void AddSubSkillEffect(const AffixSubSkillEffectData& effect);
  void RmvSubSkillEffect(const AffixSubSkillEffectData& effect);
  void AddBuffEffect(const AffixBuffEffectData& effect);
  void RmvBuffEffect(const AffixBuffEffectData& effect);
  // Does nothing when the effect isn't meant for this actor.
  void AddAffixAttr(const AffixAttrEffectData& effect);
  void RmvAffixAttr(const AffixAttrEffectData& effect);

 protected:
  void Start() override { RefreshAll(); }

 private:
  template <class Effect>
  bool IsForActor(const Effect& effect) const;
  template <class F>
  void ForEachAttr(const AffixAttrEffectData& effect, F&& change) const;

  OrderedList<uint32_t> m_allMergeTargetSkillIds;
  OrderedList<int32_t> m_allAddBuffIds;  // an id for each time that a buff was added
};

}  // namespace BattleCore
