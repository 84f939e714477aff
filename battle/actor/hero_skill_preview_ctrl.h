// For the skill editor: plays the skill that the developer looks at, as soon as the caster is free.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_ref.h"

namespace BattleCore {

class HeroSkillPreviewCtrl : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // Ignored while another skill has waited for less than a quarter of a second. Without a target the nearest enemy
  // is taken.
  void DoSkill(uint32_t skillId, int32_t skillDispId, ActorRef target);
  int32_t CurrentSkillDispId() const { return m_currentSkillDispId; }
  ActorRef GetAttackableTarget() const;

 protected:
  void FixedUpdate(FP) override { CheckDoSkill(); }

 private:
  struct CommandSkill {
    uint32_t skillId = 0;  // 0: none waits
    FP triggerTime;
    ActorRef target;
  };

  void CheckDoSkill();
  bool IsSkillJumpType(uint32_t skillId) const;

  CommandSkill m_cmdSkill;
  int32_t m_currentSkillDispId = 0;
};

}  // namespace BattleCore
