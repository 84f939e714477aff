/*
 * Ties an element that waits for events to the repeat data of its skill, and holds the checks that
 * the kinds share. Init stores the manager, through which Context, Caster and CurrentCast find the
 * battle, the actor and the cast. CheckShootTriggleTime keeps the time of the last answered shot,
 * so calling it changes what the next call returns.
 */
#include "battle/element/skill_element_repeat_handle.h"

#include <limits>

#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/shot/skill_shoot_util.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

BattleContext& SkillElementRepeatHandle::Context() const { return m_repeatMgr->Context(); }
ActorRef SkillElementRepeatHandle::Caster() const { return m_repeatMgr->OwnActor(); }

SkillPlayData* SkillElementRepeatHandle::CurrentCast() const {
  return m_repeatMgr->OwnActor().Caster->GeSkillPlayDataBySkillId(m_skillId);
}

void SkillElementRepeatHandle::Init(SkillRepeatPlayData& playData, const SkillBaseConfg& skill) {
  m_ownPlayData = &playData;
  m_repeatMgr = &playData.RepeatMgr();
  m_handleGID = Context().AllocNextHandleGID();
  m_skillId = skill.SkillID;
  m_skill = &skill;
  OnInit();
}

void SkillElementRepeatHandle::Destroy() {
  // Set first, so that code run by OnDestroy already sees IsDestroyed().
  m_isDestroyed = true;
  OnDestroy();
}

bool SkillElementRepeatHandle::CheckShootTriggleTime(int32_t& triggleCount) {
  triggleCount = std::numeric_limits<int32_t>::max();
  if (m_trigger.m_eventType != SkillRepeatTriggleEvent::ShootEvent) return true;
  // A limit holds only together with an interval: interval 1 with maximum 0 gives one target, with
  // maximum 2 two, and interval 0 leaves the count unlimited.
  if (m_trigger.m_triigleInterval > FP::Zero) triggleCount = std::max(1, m_trigger.m_triigleMaxCnt);
  // With interval 1, shots at 0, 0.5 and 1 are answered, refused and answered. A refused shot
  // leaves the stored time alone, so it doesn't prolong the wait.
  if (m_shootTriggleTime + m_trigger.m_triigleInterval > Context().time) return false;
  m_shootTriggleTime = Context().time;
  return true;
}

std::string SkillElementRepeatHandle::CheckShootId(int32_t producedShootId, bool hitsScene) const {
  using Event = SkillRepeatTriggleEvent;
  const Event event = m_trigger.m_eventType;
  const bool isOwn =
      event == Event::ShootEvent || event == Event::KillTarget || (hitsScene && event == Event::HitSceneEvent);
  if (!isOwn || m_trigger.m_shootId != producedShootId) return {};
  return "无效的shootid, 触发的shootid和产生的shootid不能一样";
}

bool SkillElementRepeatHandle::CanTriggerTarget(const SkillShootTargetData& target) const {
  return SkillShootUtil::CanTriggerTarget(m_trigger, target);
}

}  // namespace BattleCore
