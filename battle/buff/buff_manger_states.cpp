// The states into which buffs put their bearer, and what those forbid.
#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

// Derives from the list of active buffs which states the bearer is in and what they forbid, and
// answers questions about both. UpdateBuffState collects states and parameters, then ChangeState
// passes differences to m_stateMgr and announces them, while AddRule merges the forbid rules of
// the states that m_stateMgr holds. The queries read these stored results, so a change of the buff
// list shows in them after the next UpdateBuffState. An id outside the range counts as not set.
bool BuffManger::IsBuffStateSet(BuffStateID state) const {
  const auto id = static_cast<size_t>(state);
  return id < kStateCount && m_buffState[id];
}

// UpdateBuffState leaves old parameters in place when a state ends, so the state has to be tested
// first.
FP BuffManger::GetStateParam(BuffStateID state) const {
  return IsBuffStateSet(state) ? m_buffStateParam[static_cast<size_t>(state)] : FP::Zero;
}

bool BuffManger::CanMove() const { return !m_forbidden.move && !m_actor.ConfigData.m_noMove; }
bool BuffManger::CanBePushMoved() const { return CanMove() && !m_actor.ConfigData.m_noPushMoved; }

// After a control an actor is free from new ones for some time. That is counted from the last change of buffs
// during the control, not from its end.
bool BuffManger::CheckAddControlBuff(const BuffConfig& buff) const {
  switch (buff.State.StateID) {
    case BuffStateID::BUFF_STATE_STUN:
    case BuffStateID::BUFF_STATE_PARALYSIS:
    case BuffStateID::BUFF_STATE_FREEZE:
    case BuffStateID::BUFF_STATE_CHAOS:
    case BuffStateID::BUFF_STATE_STRIKEFLY: break;
    default: return true;
  }
  if (m_beControlCD == FP::Zero || m_beControlLastTime == FP::Zero) return true;
  return Context().time - m_beControlLastTime >= m_beControlCD;
}

void BuffManger::UpdateBuffState() {
  // ChangeState compares against this copy, so it must be taken before the reset.
  m_oldBuffState = m_buffState;
  m_buffState.reset();
  m_allNegativeState.reset();
  for (const BufferItem* item : m_listBuff) {
    const auto id = static_cast<size_t>(item->State());
    if (id < 1 || id >= kStateCount) continue;
    m_buffState.set(id);
    // If several buffs share a state, the last one in the list sets the parameter.
    m_buffStateParam[id] = item->m_baseConfig->State.StateParam;
  }
  Forbidden forbidden;
  forbidden.collider = !m_actor.ConfigData.m_defaultNoCollider;
  for (int32_t state = 1; state < kStateCount; ++state) {
    ChangeState(state);
    if (m_stateMgr.IsBuffState(static_cast<BuffStateID>(state))) AddRule(state, forbidden);
  }
  const bool moveChanged = m_forbidden.move != forbidden.move;
  // Stored before the event goes out, so a listener that calls CanMove gets the new answer.
  // Listeners of ActorBuffStateChange, sent in the loop above, still get the old one.
  m_forbidden = forbidden;
  if (moveChanged) m_actor.Event.ActorCanMoveChanged.Send();
  if (m_forbidden.move) m_beControlLastTime = Context().time;
  m_hasNegativeTag = forbidden.negative;
}

void BuffManger::ChangeState(int32_t state) {
  if (m_buffState[state] == m_oldBuffState[state]) return;
  if (!m_buffState[state]) {
    m_stateMgr.ClrState(state);
    m_actor.Event.ActorBuffStateChange.Send(state, false);
  } else if (m_stateMgr.SetState(state, m_buffStateParam[state])) {
    m_actor.Event.ActorBuffStateChange.Send(state, true);
  }
}

void BuffManger::AddRule(int32_t state, Forbidden& forbidden) {
  const bool defaultCollider = !m_actor.ConfigData.m_defaultNoCollider;
  // Once everything is forbidden, later states aren't looked at, so they also don't count as negative.
  if (forbidden.move && forbidden.skill && forbidden.damage && forbidden.walkOnWater && forbidden.walkOnBox &&
      forbidden.find && !forbidden.operate && forbidden.collider != defaultCollider) {
    return;
  }
  const BuffStateForbidRule* rule = Context().cfg->Buff.GetBuffForbidRule(state);
  if (!rule) return;
  forbidden.move |= rule->MoveForbid != 0;
  forbidden.skill |= rule->SkillForbid != 0;
  forbidden.damage |= rule->DamageForbid != 0;
  forbidden.walkOnWater |= rule->WalkOnWater != 0;
  forbidden.walkOnBox |= rule->WalkOnBox != 0;
  forbidden.find |= rule->DontFind != 0;
  forbidden.operate |= rule->OperateForbid != 0;
  // Within a rule NoCollider beats ForceCollider; between rules the higher state number wins, as
  // states come in rising order.
  if (rule->NoCollider) {
    forbidden.collider = false;
  } else if (rule->ForceCollider) {
    forbidden.collider = true;
  }
  if (!rule->NegativeTag) return;
  forbidden.negative = true;
  m_allNegativeState.set(static_cast<size_t>(state));
}

}  // namespace BattleCore
