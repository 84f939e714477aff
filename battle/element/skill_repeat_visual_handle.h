// Elements that wait for events, and only tell the view. Its errors are reported, and the battle goes on.
#pragma once

#include "battle/entity/visual_factory.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {

// The base of elements that can tell the view.
template <class Elem>
class SkillRepeatTellingHandle : public SkillTemplateRepeatHandle<Elem> {
 public:
  using SkillTemplateRepeatHandle<Elem>::SkillTemplateRepeatHandle;

 protected:
  using Visual = SkillRepeatVisualInterface;

  // Takes the callback as a member pointer and looks it up in the manager at the time of the
  // event. The view gets the handle's id and the skill id before the event's own values. `name`
  // only serves the error text.
  template <class Callback, class... A>
  void Tell(const char* name, Callback Visual::*callback, const A&... values) const {
    const Callback& call = this->m_repeatMgr->VisualInter.*callback;
    // A callback that isn't set is skipped before the error text is built.
    if (!call) return;
    GuardView(this->Context().reporter,
              std::string("[Exception]SkillRepeatVisualInterface.") + name + ". skillId:{0}.", this->m_skillId,
              [&] { call(this->m_handleGID, this->m_skillId, values...); });
  }
};

// Tells the view about every event.
template <class Elem>
class SkillRepeatVisualHandle : public SkillRepeatTellingHandle<Elem> {
 public:
  using SkillRepeatTellingHandle<Elem>::SkillRepeatTellingHandle;
  using typename SkillRepeatTellingHandle<Elem>::Visual;

  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    this->ForEachTarget(shoot, triggleCount, [this](const SkillShootTargetData& target) {
      // The check is made per target, so one hit can lead to several calls or to none.
      if (this->CanTriggerTarget(target)) this->Tell("OnShootTarget", &Visual::OnShootTarget, target);
    });
  }
  void OnHitScene(const HitWallTriggerData& hit) override { this->Tell("OnHitScene", &Visual::OnHitScene, hit); }
  // Carries no place: the callback gets the two ids alone.
  void OnTranslateStart() override { this->Tell("OnTranslateStart", &Visual::OnTranslateStart); }
  void OnTranslateFinish() override { this->Tell("OnTranslateFinish", &Visual::OnTranslateFinish); }
  void OnSelfTrigger() override { this->Tell("OnSelfTrigger", &Visual::OnSelfTrigger); }
  // The view knows this event under another name than the handle does.
  void TriggerBulletCreate() override { this->Tell("OnBulletCreate", &Visual::OnBulletCreate); }
};

}  // namespace BattleCore
