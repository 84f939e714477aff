/*
 * Answers questions about an actor from its state and buffs, and carries hits and heals to actors
 * as events. A heal is a hit with negative damage that the actor deals to itself, so both go
 * through SendSkillImpacted.
 */
#include "battle/actor/actor_entity_helper.h"

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/display/hit.h"
#include "battle/frame/nested_call.h"

namespace BattleCore {

bool ActorEntityHelper::CanBeSelectAsTarget(ActorRef actor) {
  // IsDied is also true for null, so it has to be asked before BuffMgr is reached.
  return !IsDied(actor) && actor->BuffMgr->CanBeSelect();
}

bool ActorEntityHelper::IsOutOfControl(const ActorEntity& actor) {
  for (BuffStateID state : {BuffStateID::BUFF_STATE_STUN, BuffStateID::BUFF_STATE_PARALYSIS,
                            BuffStateID::BUFF_STATE_FREEZE, BuffStateID::BUFF_STATE_CHAOS,
                            BuffStateID::BUFF_STATE_STRIKEFLY, BuffStateID::BUFF_STATE_HIGH_LEVEL_CONTROL}) {
    if (actor.CheckSetBuffStateId(state)) return true;
  }
  return false;
}

bool ActorEntityHelper::TryMoveState(ActorEntity& actor) {
  // Listeners run inside Send, so the state read on the next line already shows whether the change
  // went through.
  if (actor.CurrState() != ActorStateID::Move) actor.SendStateEvent(ActorStateEvent::Actor_Move);
  return actor.CurrState() == ActorStateID::Move;
}

void ActorEntityHelper::DirectAddHp(ActorEntity& actor, int32_t num) {
  if (actor.CheckSetBuffStateId(BuffStateID::BUFF_STATE_BAN_ADD_HP)) return;
  // With 100 of 120 hit points, a heal of 50 shrinks to 20 and is sent as damage -20; at a full
  // bar nothing is sent.
  num = std::min(num, actor.Data->MaxHp() - actor.Data->Hp());
  if (num < 1) return;
  DamageInfo damage;
  damage.damage = -num;
  SkillImpactData impact;
  impact.m_ImpactType = SkillImpactType::ADD_HP;
  SendSkillImpacted(actor, actor, damage, impact, {});
}

void ActorEntityHelper::SendSkillImpacted(ActorEntity& target, ActorRef caster, DamageInfo& damage,
                                          const SkillImpactData& impact, const SkillImpactSource& source) {
  const NestedCall call(target.Context());
  if (!call) return;
  damage.m_runtimeOption = {};
  // Listeners get the record by reference, so the caster hears of the damage as the target's
  // listeners left it.
  target.Event.SkillImpacted.Send(caster, damage, impact, source);
  if (caster) caster->Event.SkillImpact.Send(target, damage, impact, source);
}

}  // namespace BattleCore
