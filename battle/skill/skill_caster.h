// Stand-in: casts the skills of an actor.
#pragma once

#include <memory>

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_ref.h"
#include "battle/num/ts_vector.h"
#include "battle/skill/sub_skill_mgr.h"

namespace BattleCore {

struct SkillAutoCasterHelper {
  void AddSkill(uint32_t /*skillId*/) {}
  void SetActive(bool /*isActive*/, FP /*delayTime*/) {}
};

enum class SkillCDStatus : int32_t { Active = 0, CoolDown = 1, Playing = 2 };

struct SkillCDCtrl {
  SkillCDStatus m_status = SkillCDStatus::Active;
  FP m_totalStatusTime;
};

class SkillCaster : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  void StopSkill() {}
  void CreateSubSkillMgr() {}
  SubSkillMgr SubSkills;
  bool PlaySkill(uint32_t /*skillId*/, ActorRef /*target*/ = {}) { return false; }
  void PlaySkillToDestPosition(uint32_t /*skillId*/, TSVector /*destPosition*/) {}
  void OnKillTarget(uint32_t /*skillId*/, int32_t /*shootId*/, ActorRef /*target*/, int32_t /*magicType*/,
                    int32_t /*buffId*/) {}
  // Where the player aims.
  bool TryGetShootPoint(TSVector& /*aim*/) const { return false; }
  ActorRef GetLockActorEntity(uint32_t /*skillId*/) const { return {}; }
  // Null for a skill without cool-down.
  SkillCDCtrl* GetSkillCdCtrl(uint32_t /*skillId*/) { return nullptr; }
  void ReduceCDTime(uint32_t /*skillId*/, FP /*seconds*/) {}
  void ReduceCDPercentTime(uint32_t /*skillId*/, FP /*fraction*/) {}
  void ReduceAllCDTime(FP /*seconds*/) {}
  void ReduceAllCDPercentTime(FP /*fraction*/) {}
  uint32_t CurrSkillId() const { return 0; }
  bool AttachSkillHasTarget() const { return false; }
  void AddAutoCasterHelper() { m_skillAutoCasterHelper = std::make_unique<SkillAutoCasterHelper>(); }
  SkillAutoCasterHelper* AutoCaster() const { return m_skillAutoCasterHelper.get(); }  // null until added

 private:
  std::unique_ptr<SkillAutoCasterHelper> m_skillAutoCasterHelper;
};

}  // namespace BattleCore
