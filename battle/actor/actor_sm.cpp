/*
 * Moves an actor from state to state by a table. Events arrive through the actor's dispatcher; a
 * matching row makes OnStateEvent leave the old state, enter the new one and then tell the actor.
 * FixedUpdate sends the events that end an overlong cast or an appearance, so these take the same
 * path as requests from outside.
 */
#include "battle/actor/actor_sm.h"

#include "battle/actor/actor_entity.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

struct Transition {
  ActorStateID from;
  ActorStateEvent event;
  ActorStateID to;
};

// All other events change nothing: an actor that appears can't die, and a dead one can only be revived.
constexpr Transition kTransitions[] = {
    {ActorStateID::Idle, ActorStateEvent::Actor_Move, ActorStateID::Move},
    {ActorStateID::Idle, ActorStateEvent::Actor_Enter_Stun, ActorStateID::Stun},
    {ActorStateID::Idle, ActorStateEvent::Actor_Skill_Cast, ActorStateID::Skill},
    {ActorStateID::Idle, ActorStateEvent::Actor_Die, ActorStateID::Die},
    {ActorStateID::Idle, ActorStateEvent::Actor_EnterAppear, ActorStateID::Appear},
    {ActorStateID::Move, ActorStateEvent::Actor_Skill_Cast, ActorStateID::Skill},
    {ActorStateID::Move, ActorStateEvent::Actor_Enter_Stun, ActorStateID::Stun},
    {ActorStateID::Move, ActorStateEvent::Actor_Arrived, ActorStateID::Idle},
    {ActorStateID::Move, ActorStateEvent::Actor_StopMove, ActorStateID::Idle},
    {ActorStateID::Move, ActorStateEvent::Actor_Die, ActorStateID::Die},
    {ActorStateID::Skill, ActorStateEvent::Actor_Move, ActorStateID::Move},
    {ActorStateID::Skill, ActorStateEvent::Actor_Finish_Cast, ActorStateID::Idle},
    {ActorStateID::Skill, ActorStateEvent::Actor_Enter_Stun, ActorStateID::Stun},
    {ActorStateID::Skill, ActorStateEvent::Actor_Die, ActorStateID::Die},
    {ActorStateID::Skill, ActorStateEvent::Actor_EnterAppear, ActorStateID::Appear},
    {ActorStateID::Die, ActorStateEvent::Actor_Relive, ActorStateID::Idle},
    {ActorStateID::Stun, ActorStateEvent::Actor_Finish_Stun, ActorStateID::Idle},
    {ActorStateID::Stun, ActorStateEvent::Actor_Die, ActorStateID::Die},
    {ActorStateID::Appear, ActorStateEvent::Actor_Move, ActorStateID::Move},
    {ActorStateID::Appear, ActorStateEvent::Actor_LeaveAppear, ActorStateID::Idle},
    {ActorStateID::Appear, ActorStateEvent::Actor_Skill_Cast, ActorStateID::Skill},
};

constexpr FP kLongestCast = 20;  // seconds; else a cast that never ends would block the actor

}  // namespace

void ActorSM::Awake() { m_actor.Event.ActorStateEvent.Add<&ActorSM::OnStateEvent>(this); }

void ActorSM::OnStateEvent(ActorStateEvent event) {
  // No pair of state and event stands in the table twice, so the first match is the only one.
  for (const Transition& each : kTransitions) {
    if (each.from != m_state || each.event != event) continue;
    // Has to come before Leave: here the state is still Die and the time of removal is still set.
    if (event == ActorStateEvent::Actor_Relive) Context().actorMgr->OnActorRelive(m_actor);
    Leave();
    m_state = each.to;
    Enter();
    // Takes m_state, not each.to: if Enter led to a further event, m_state already holds the later
    // state.
    m_actor.SetCurrState(m_state);
    return;
  }
}

void ActorSM::Enter() {
  if (m_state == ActorStateID::Skill) m_castTime = FP::Zero;
  if (m_state == ActorStateID::Appear) m_appearTime = Context().time;
  if (m_state == ActorStateID::Die) Die();
}

void ActorSM::Die() {
  const FP corpseTime = m_actor.ConfigData.m_diedDestroyTime;
  // With a time of 10 and a corpse time of 1, the actor is due at 11. A corpse time of zero sets
  // no date, and the body stays.
  if (corpseTime > FP::Zero) m_actor.m_waitDestroyTime = Context().time + corpseTime;
  Context().actorMgr->OnActorDied(m_actor);
  m_actor.SendVisualEvent(EntityVisualEvent::ACTOR_DIE, Queueing::Flush);
}

void ActorSM::Leave() {
  if (m_state == ActorStateID::Skill && m_actor.Caster) m_actor.Caster->StopSkill();
  // Calls off the removal, or a revived actor would still vanish when its corpse time is over.
  // When the actor is being destroyed, the date is left as it is.
  if (m_state == ActorStateID::Die && !m_isDestroy) m_actor.m_waitDestroyTime = FP::Zero;
}

void ActorSM::FixedUpdate(FP) {
  if (m_state == ActorStateID::Skill) {
    m_castTime += Context().deltaTime;
    // Exactly 20 seconds are still allowed; only a longer cast is ended.
    if (m_castTime <= kLongestCast) return;
    Context().Report(ReportLevel::Warning, "skill state timeout ,maybe bug now....");
    OnStateEvent(ActorStateEvent::Actor_Finish_Cast);
  } else if (m_state == ActorStateID::Appear && Context().time - m_appearTime >= FP::EN1) {
    OnStateEvent(ActorStateEvent::Actor_LeaveAppear);
  }
}

void ActorSM::OnDestroy() {
  // Must be set before Leave, which reads it. Leave still runs, so that a skill in progress is
  // stopped.
  m_isDestroy = true;
  Leave();
  // No row starts from this state, so later events change nothing.
  m_state = ActorStateID::NullStateID;
}

}  // namespace BattleCore
