// The animation of a caster's body. The battle itself keeps its number, because the first phase of a skill lasts
// as long as its animation.
#include "battle/actor/actor_entity.h"
#include "battle/display/show.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_element_repeat_handle.h"

namespace BattleCore {
namespace {

constexpr int32_t kPrepareAnimation = 100;

bool MovesBody(const SkillElemAnimation& elemData) {
  return elemData.m_dispType == SkillDispType::SKILL_ACTIVE && elemData.m_animatorTime.m_durTime > FP::Zero;
}

int32_t AnimationIndex(const SkillElemAnimation& elemData) {
  return elemData.m_prepareAnim ? kPrepareAnimation : elemData.m_animatorId;
}

class SkillAnimationHandle final : public SkillTemplateHandle<SkillElemAnimation> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  // The animation of an active skill lasts for its full length, whatever its record says about its end.
  void OnInit() override {
    const SkillTriggleParam& start = m_elemData.m_triggleStart;
    m_triggleStart = {};
    m_triggleStart.m_eventType = SkillTriggleEvent::TimeEvent;
    if (m_elemData.m_dispType != SkillDispType::SKILL_ACTIVE) return;
    if (start.m_eventType == SkillTriggleEvent::TimeEvent) m_triggleStart.m_eventTime = start.m_eventTime;
    m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
    m_triggleStop.m_eventTime = m_triggleStart.m_eventTime + m_elemData.m_animatorTime.m_durTime;
    if (!m_elemData.m_isKeepLastAnimation && start.m_eventTime > FP::Zero) {
      CasterActor->VisualRuntime.SetSkillAnimIndex(0);
    }
  }

  void OnStart() override {
    if (!MovesBody(m_elemData)) return;
    m_animIndex = AnimationIndex(m_elemData);
    CasterActor->VisualRuntime.SetSkillAnimIndex(m_animIndex);
  }

  // Another animation may have replaced this one: then that is left alone.
  void OnStop() override {
    if (!MovesBody(m_elemData)) return;
    ActorVisualRuntime& visual = CasterActor.Remains()->VisualRuntime;
    if (visual.SkillAnimIndex() == m_animIndex) visual.SetSkillAnimIndex(0);
  }

  int32_t m_animIndex = 0;
};

class SkillRepeatAnimationHandle final : public SkillTemplateRepeatHandle<SkillElemAnimation> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  void OnShootTarget(const SkillTriggleShootData&, int32_t) override {
    SetIndex(m_elemData.m_animatorId);
    OnSelfTrigger();
  }
  void OnTranslateFinish() override {
    if (MovesBody(m_elemData)) SetIndex(AnimationIndex(m_elemData));
  }
  // Plays the same animation once more.
  void OnSelfTrigger() override {
    if (Caster()) Caster()->SendVisualEvent(EntityVisualEvent::ACTOR_SKILL_PLAY_ANIM, Queueing::Merge);
  }

 private:
  void SetIndex(int32_t index) const {
    if (Caster()) Caster()->VisualRuntime.SetSkillAnimIndex(index);
  }
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemAnimation& elemData) {
  return std::make_unique<SkillAnimationHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemAnimation& elemData) {
  return std::make_unique<SkillRepeatAnimationHandle>(elemData);
}

}  // namespace BattleCore
