// Works out an attribute of an actor with everything that adds to it, and finds the attribute that belongs to an
// element, a kind of damage or a buff state.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/config/buff.h"
#include "battle/config/skill.h"

namespace BattleCore {

struct ActorAttrHelper {
  // The value for this skill; 0: for no skill. Some skills ignore attributes: for them the answer is 0. The call
  // may draw random numbers (skill_attr_cmpt.h).
  static FP GetFinalAttr(ActorRef actor, ActorAttrDataType type, uint32_t skillID = 0, uint32_t subSkillID = 0);

  // For views, which must not change the battle: what a skill adds to an attribute of its caster, and the
  // attribute with that.
  static FP GetShownSkillAttr(ActorRef actor, ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);
  static FP GetShownAttr(ActorRef actor, ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);

  // The attributes for an element; 0 when there is none.
  static FP GetMagicRatio(const ActorAttrData& caster, SkillMagicType magicType);
  static FP GetTargeMagicResist(const ActorAttrData& target, SkillMagicType magicType);
  static FP GetTargetMagicTypeDeepenRatio(const ActorAttrData& target, SkillMagicType magicType);
  static FP GetDamageTypeRatio(const ActorAttrData& caster, SkillDamageType damageType);

  // How long a buff lasts: its time * (1 + what its caster adds - what its bearer resists) + `extra` seconds.
  static FP CalCasterAttrAdjustTime(ActorRef caster, const BuffConfig& buff);
  static FP CalSelfAttrAdjustTime(ActorRef target, const BuffConfig& buff, FP& extra);
};

}  // namespace BattleCore
