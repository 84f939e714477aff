// What an attribute of an actor comes to, with everything that adds to it, and which one belongs to which element,
// kind of damage or buff state.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/config/buff.h"
#include "battle/config/skill.h"

namespace BattleCore {

struct ActorAttrHelper {
  // For this skill, 0 when none is meant. Some skills don't care about attributes: everything is 0 for them.
  // Asking may draw random numbers (skill_attr_cmpt.h).
  static FP GetFinalAttr(ActorRef actor, ActorAttrDataType type, uint32_t skillID = 0, uint32_t subSkillID = 0);

  // For those who show the battle, and must not change it: what a skill adds to an attribute of its caster, and
  // the attribute with that.
  static FP GetShownSkillAttr(ActorRef actor, ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);
  static FP GetShownAttr(ActorRef actor, ActorAttrDataType type, uint32_t skillID, uint32_t subSkillID);

  // By element; 0 without one.
  static FP GetMagicRatio(const ActorAttrData& caster, SkillMagicType magicType);
  static FP GetTargeMagicResist(const ActorAttrData& target, SkillMagicType magicType);
  static FP GetTargetMagicTypeDeepenRatio(const ActorAttrData& target, SkillMagicType magicType);
  static FP GetDamageTypeRatio(const ActorAttrData& caster, SkillDamageType damageType);

  // A buff lasts 1 + what its caster adds - what its bearer resists of its time, and `extra` seconds more.
  static FP CalCasterAttrAdjustTime(ActorRef caster, const BuffConfig& buff);
  static FP CalSelfAttrAdjustTime(ActorRef target, const BuffConfig& buff, FP& extra);
};

}  // namespace BattleCore
