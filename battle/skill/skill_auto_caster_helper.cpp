/*
 * Casts a list of skills without being asked: a loop timer, started by the constructor, calls
 * AutoPlaySkill until Destroy stops it. SetActive only stores a flag and a start time; the timer
 * runs on, and each tick checks both.
 */
#include "battle/skill/skill_auto_caster_helper.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

SkillAutoCasterHelper::SkillAutoCasterHelper(SkillCaster& skillCaster) : m_skillCaster(skillCaster) {
  m_skillCaster.Context().timerMgr->CreateLoopTimer(m_autoPlayTimer, "SkillAutoCasterHelper.AutoPlaySkill",
                                                    FP::EN1,
                                                    TimerAction::Of<&SkillAutoCasterHelper::AutoPlaySkill>(this));
}

void SkillAutoCasterHelper::AddSkill(uint32_t skillID) {
  // PlayAttachSkill can add an automatic skill again from within the loop of AutoPlaySkill. With
  // this check an id that is already listed leaves the list unchanged during that loop.
  if (skillID != 0 && !m_skillIDList.Contains(skillID)) m_skillIDList.Add(skillID);
}

void SkillAutoCasterHelper::SetActive(bool isActive, FP delayTime) {
  m_active = isActive;
  m_delayStartTime = m_skillCaster.Context().time + delayTime;
}

void SkillAutoCasterHelper::Destroy() {
  m_skillIDList.Clear();
  m_skillCaster.Context().timerMgr->DestroyTimer(m_autoPlayTimer);
}

void SkillAutoCasterHelper::AutoPlaySkill() {
  const BattleContext& context = m_skillCaster.Context();
  if (!m_active || !context.logic->CanAttack || m_delayStartTime > context.time) return;
  if (ActorEntityHelper::IsOutOfControl(m_skillCaster.OwnActor())) return;
  for (uint32_t skillID : m_skillIDList) {
    if (!m_skillCaster.IsSkillInCD(skillID)) m_skillCaster.PlaySkill(skillID);
  }
}

}  // namespace BattleCore
