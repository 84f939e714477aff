/*
 * Links the skills of the battle logic to the views that show them. When the actor plays a skill
 * or gets a repeat manager, the matching handler fills the delegates of the interface that comes
 * with the event. The delegates for creation put a view into m_elements under its handle, and the
 * later ones look it up there and pass the event on. Both handlers share this one map, and taking
 * a view out of it ends what the view still shows.
 */
#include "client/skillview/skill_caster_visual.h"

#include "battle/actor/actor_entity.h"
#include "battle/entity/visual_records.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/skill/skill_play_data.h"
#include "client/actor/actor_manager.h"
#include "client/skillview/skill_element_views.h"

using BattleCore::FP;
using BattleCore::HitWallTriggerData;
using BattleCore::SkillElemBrocast;
using BattleCore::SkillElemEffect;
using BattleCore::SkillElemHideObj;
using BattleCore::SkillElemSound;
using BattleCore::SkillShootTargetData;
using BattleCore::VisualParam;
using enum BattleCore::EntityVisualEvent;

void SkillCasterVisualCmpt::Awake() {
  Actor().On(ACTOR_SKILL_PLAY).Add<&SkillCasterVisualCmpt::OnSkillPlay>(this);
  Actor().On(ACTOR_SKILL_CREATE_REPEAT_MGR).Add<&SkillCasterVisualCmpt::OnCreateRepeatMgr>(this);
}

// A handle without a view is passed over silently, so events may come for elements that have none.
// The view is only lent: `call` must not erase its handle, or the view would be destroyed while it
// runs.
template <class F>
void SkillCasterVisualCmpt::With(uint32_t handle, F call) {
  const auto found = m_elements.find(handle);
  if (found != m_elements.end()) call(*found->second);
}

void SkillCasterVisualCmpt::OnSkillPlay(const VisualParam& param) {
  const auto& cast = param.Record<BattleCore::EntityVisualSkillPlayParam>();
  // The lambdas below run later, when the record may be gone, so they capture this copy and not
  // the reference.
  const uint32_t skillId = cast.m_skillId;
  BattleCore::SkillPlayVisualInterface& told = cast.m_entityPlayData->VisualInterface;
  using Handled = Delegate<void(uint32_t)>;
  told.OnCreateEffectHandle = Delegate<void(uint32_t, const SkillElemEffect&)>::Fn(
      this, [this, skillId](uint32_t handle, const auto& elem) {
        // A view that already has this handle is replaced and thereby destroyed. The `false` means
        // that the element runs from a start to a stop, so an effect without a lifetime stays
        // until it is ended.
        m_elements[handle] = MakeView(elem, Actor(), skillId, false);
      });
  told.OnCreateSoundHandle = Delegate<void(uint32_t, const SkillElemSound&)>::Fn(
      this, [this, skillId](uint32_t handle, const auto& elem) {
        m_elements[handle] = MakeView(elem, Actor(), skillId, false);
      });
  told.OnCreateLineEffectHandle = Delegate<void(uint32_t, const BattleCore::SkillElemLineEffect&)>::Fn(
      this, [this](uint32_t handle, const auto& elem) { m_elements[handle] = MakeView(elem, Actor()); });
  told.OnCreateHifrObjHandle = Delegate<void(uint32_t, const SkillElemHideObj&)>::Fn(
      this, [this](uint32_t handle, const auto& elem) { m_elements[handle] = MakeView(elem, Actor()); });
  told.OnCreateBrocastHandle = Delegate<void(uint32_t, const SkillElemBrocast&)>::Fn(
      this, [this](uint32_t handle, const auto& elem) { m_elements[handle] = MakeView(elem); });
  told.OnHandleStart =
      Handled::Fn(this, [this](uint32_t handle) { With(handle, [](auto& view) { view.Start(); }); });
  // The view stays in the map, so it can be started again. Views without a Stop of their own
  // ignore this call.
  told.OnHandleStop =
      Handled::Fn(this, [this](uint32_t handle) { With(handle, [](auto& view) { view.Stop(); }); });
  told.OnHandleDestroy = Handled::Fn(this, [this](uint32_t handle) { m_elements.erase(handle); });
}

void SkillCasterVisualCmpt::OnCreateRepeatMgr(const VisualParam& param) {
  BattleCore::SkillRepeatVisualInterface& told =
      *param.Record<BattleCore::EntityVisualSkillCreateRepeatMgrParam>().visualInter;
  using Handled = Delegate<void(uint32_t, uint32_t)>;
  told.OnCreateEffectHandle = Delegate<void(uint32_t, uint32_t, const SkillElemEffect&)>::Fn(
      this, [this](uint32_t handle, uint32_t skillId, const auto& elem) {
        // The `true` means that the view waits for events: an effect without a lifetime then gets
        // a fixed one, and a sound gets the view that can repeat and stop it.
        m_elements[handle] = MakeView(elem, Actor(), skillId, true);
      });
  told.OnCreateSoundHandle = Delegate<void(uint32_t, uint32_t, const SkillElemSound&)>::Fn(
      this, [this](uint32_t handle, uint32_t skillId, const auto& elem) {
        m_elements[handle] = MakeView(elem, Actor(), skillId, true);
      });
  told.OnCreateHideObjHandle = Delegate<void(uint32_t, uint32_t, const SkillElemHideObj&)>::Fn(
      this, [this](uint32_t handle, uint32_t, const auto& elem) { m_elements[handle] = MakeView(elem, Actor()); });
  told.OnCreateKnockOffHandle = Delegate<void(uint32_t, uint32_t, const BattleCore::SkillElemKnockOff&)>::Fn(
      this, [this](uint32_t handle, uint32_t, const auto& elem) { m_elements[handle] = MakeView(elem, Actor()); });
  told.OnCreateBrocastHandle = Delegate<void(uint32_t, uint32_t, const SkillElemBrocast&)>::Fn(
      this, [this](uint32_t handle, uint32_t, const auto& elem) { m_elements[handle] = MakeView(elem); });
  // Makes a delegate from a method of the base class, for events that bring no data of their own.
  // The call through the pointer is virtual, so &SkillElementView::OnSelfTrigger reaches the
  // override in EffectView. The skill id is dropped, because the handle alone finds the view.
  const auto happens = [this](void (SkillElementView::*event)()) {
    return Handled::Fn(this, [this, event](uint32_t handle, uint32_t) {
      With(handle, [event](SkillElementView& view) { (view.*event)(); });
    });
  };
  told.OnSelfTrigger = happens(&SkillElementView::OnSelfTrigger);
  told.OnTranslateStart = happens(&SkillElementView::OnTranslateStart);
  told.OnTranslateFinish = happens(&SkillElementView::OnTranslateFinish);
  told.OnBulletCreate = happens(&SkillElementView::OnBulletCreate);
  told.OnShootTarget = Delegate<void(uint32_t, uint32_t, const SkillShootTargetData&)>::Fn(
      this, [this](uint32_t handle, uint32_t, const SkillShootTargetData& shoot) {
        // The battle names an entity, but views need the actor that is displayed. If there is
        // none, the hit isn't passed on.
        const Handle<GameActor> target = ActorManager::Instance().GetActorByEntity(shoot.m_target);
        if (target) With(handle, [&](auto& view) { view.OnShootTarget(*target); });
      });
  told.OnHitScene = Delegate<void(uint32_t, uint32_t, const HitWallTriggerData&)>::Fn(
      this, [this](uint32_t handle, uint32_t, const HitWallTriggerData& hit) {
        With(handle, [&](auto& view) { view.OnHitScene(hit); });
      });
  told.OnSkillDurationChange =
      Delegate<void(uint32_t, uint32_t, FP)>::Fn(this, [this](uint32_t handle, uint32_t, FP seconds) {
        // Of the views, those for effects and for sounds of events react to this; the others keep
        // the empty default.
        With(handle, [&](auto& view) { view.OnDuration(seconds.AsFloat()); });
      });
}
