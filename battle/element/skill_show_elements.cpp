// Elements that only the view carries out: effects, sounds, hidden models and texts.
#include "battle/display/show.h"
#include "battle/element/skill_repeat_visual_handle.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

// Points to a member of the view's interface, namely the delegate that is told about a new element
// of type Elem. This lets one class serve all the kinds of element below.
template <class Elem>
using CreateCallback = Delegate<void(uint32_t, const Elem&)> SkillPlayVisualInterface::*;

// Changes nothing in the battle itself: it passes on each step of the element's life to the view.
// The view gets the data once, at creation, and later only the handle's id, so it must remember
// which element the id belongs to.
template <class Elem>
class SkillVisualHandle final : public SkillTemplateHandle<Elem> {
 public:
  // The name is kept as a pointer and not copied, so it must outlive the handle. The callers pass
  // string literals.
  SkillVisualHandle(const Elem& elemData, const char* createName, CreateCallback<Elem> onCreate)
      : SkillTemplateHandle<Elem>(elemData), m_createName(createName), m_onCreate(onCreate) {}

 private:
  using Visual = SkillPlayVisualInterface;

  void OnInit() override { Tell(m_createName, m_onCreate, this->m_elemData); }
  void OnStart() override { Tell("OnHandleStart", &Visual::OnHandleStart); }
  void OnStop() override { Tell("OnHandleStop", &Visual::OnHandleStop); }
  void OnDestroy() override { Tell("OnHandleDestroy", &Visual::OnHandleDestroy); }

  // Calls one delegate of the view with the handle's id in front. A view that hasn't set the
  // delegate is passed over, and the text for reports is built only after that test.
  template <class Callback, class... A>
  void Tell(const char* name, Callback Visual::*callback, const A&... values) const {
    const Callback& call = this->m_playData->VisualInterface.*callback;
    if (!call) return;
    // The name completes the text for a failure inside the view: "OnHandleStart" gives
    // "[Exception]SkillPlayVisualInterface.OnHandleStart. skillId:{0}.", and the skill's id fills
    // the gap.
    GuardView(this->Context().reporter,
              std::string("[Exception]SkillPlayVisualInterface.") + name + ". skillId:{0}.", this->m_skillId,
              [&] { call(this->m_handleGID, values...); });
  }

  const char* m_createName;
  CreateCallback<Elem> m_onCreate;
};

// The element's type fixes the type of the callback, so a delegate for another kind of element
// doesn't compile.
template <class Elem>
SkillElementHandlePtr Make(const Elem& elemData, const char* createName, CreateCallback<Elem> onCreate) {
  return std::make_unique<SkillVisualHandle<Elem>>(elemData, createName, onCreate);
}

// As CreateCallback, but for skills that react to events: the delegates belong to the other
// interface and take two numbers before the data.
template <class Elem>
using RepeatCreateCallback = Delegate<void(uint32_t, uint32_t, const Elem&)> SkillRepeatVisualInterface::*;

// Adds only the message about creation; Tell() comes from the base class. It isn't final, as
// elements that follow the skill's duration build on it.
template <class Elem>
class SkillRepeatShownHandle : public SkillRepeatVisualHandle<Elem> {
 public:
  SkillRepeatShownHandle(const Elem& elemData, const char* createName, RepeatCreateCallback<Elem> onCreate)
      : SkillRepeatVisualHandle<Elem>(elemData), m_createName(createName), m_onCreate(onCreate) {}

 private:
  void OnInit() override { this->Tell(m_createName, m_onCreate, this->m_elemData); }

  const char* m_createName;
  RepeatCreateCallback<Elem> m_onCreate;
};

// Lasts as long as its skill.
template <class Elem>
class SkillRepeatLastingHandle final : public SkillRepeatShownHandle<Elem> {
 public:
  using SkillRepeatShownHandle<Elem>::SkillRepeatShownHandle;
  // Hands the new duration to the view, which has to adapt what it is already showing.
  void OnSkillDurationChange(FP duration) override {
    this->Tell("OnSkillDurationChange", &SkillRepeatVisualInterface::OnSkillDurationChange, duration);
  }
};

}  // namespace

// The overloads differ only in the element's type, which picks the matching delegate. A new kind
// of element needs its own overload with its own delegate.
SkillElementHandlePtr MakeHandle(const SkillElemEffect& elemData) {
  return Make(elemData, "OnCreateEffectHandle", &SkillPlayVisualInterface::OnCreateEffectHandle);
}
SkillElementHandlePtr MakeHandle(const SkillElemLineEffect& elemData) {
  return Make(elemData, "OnCreateLineEffectHandle", &SkillPlayVisualInterface::OnCreateLineEffectHandle);
}
SkillElementHandlePtr MakeHandle(const SkillElemSound& elemData) {
  return Make(elemData, "OnCreateSoundHandle", &SkillPlayVisualInterface::OnCreateSoundHandle);
}
SkillElementHandlePtr MakeHandle(const SkillElemHideObj& elemData) {
  return Make(elemData, "OnCreateHifrObjHandle", &SkillPlayVisualInterface::OnCreateHifrObjHandle);
}
SkillElementHandlePtr MakeHandle(const SkillElemBrocast& elemData) {
  return Make(elemData, "OnCreateBrocastHandle", &SkillPlayVisualInterface::OnCreateBrocastHandle);
}

// Effects and sounds can go on for the whole skill, so they use the class that also passes on
// changes of its duration.
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemEffect& elemData) {
  return std::make_unique<SkillRepeatLastingHandle<SkillElemEffect>>(
      elemData, "OnCreateEffectHandle", &SkillRepeatVisualInterface::OnCreateEffectHandle);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSound& elemData) {
  return std::make_unique<SkillRepeatLastingHandle<SkillElemSound>>(
      elemData, "OnCreateSoundHandle", &SkillRepeatVisualInterface::OnCreateSoundHandle);
}
// Hidden models, like the texts below, use the simpler class, so the view hears nothing from them
// when the skill's duration changes.
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemHideObj& elemData) {
  return std::make_unique<SkillRepeatShownHandle<SkillElemHideObj>>(
      elemData, "OnCreateHideObjHandle", &SkillRepeatVisualInterface::OnCreateHideObjHandle);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemBrocast& elemData) {
  return std::make_unique<SkillRepeatShownHandle<SkillElemBrocast>>(
      elemData, "SkillRepeatBrocastHandle", &SkillRepeatVisualInterface::OnCreateBrocastHandle);
}

}  // namespace BattleCore
