// What the player's builds do to one actor: sub-skills for his skills, buffs and attributes. It starts with all
// there are; those that are picked or lost later are told by the affix manager, which knows whom they are for.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/player/affix_effect_data.h"

namespace BattleCore {

class AffixSkillEffectCtrl : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  void RefreshAll();
  // Take back what came from builds, and apply all that fit.
  void RefreshSubSkill();
  void RefreshBuff();
  void RefreshAffixAttr();

  void AddSubSkillEffect(const AffixSubSkillEffectData& effect);
  void RmvSubSkillEffect(const AffixSubSkillEffectData& effect);
  void AddBuffEffect(const AffixBuffEffectData& effect);
  void RmvBuffEffect(const AffixBuffEffectData& effect);
  // Nothing happens when the effect isn't for this actor.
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
  OrderedList<int32_t> m_allAddBuffIds;  // as often as they were added
};

}  // namespace BattleCore
