/*
 * Keeps the states of one actor as bits, indexed by state id. SetState first asks whether a
 * present state bars the new one, then ends those that the new one bars, and only then sets its
 * bit. A stun also has a flag and a parameter, and its start and end are told to the actor first
 * and to the view second.
 */
#include "battle/buff/buff_state_mgr.h"

#include <bit>

#include "battle/actor/actor_entity.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

bool BuffStateMgr::IsBuffState(BuffStateID state) const {
  const int32_t id = static_cast<int32_t>(state);
  if (id >= 1 && id < BuffConfigMgr::kStateCount) return m_allState[id];
  m_actor.Context().Report(ReportLevel::Fatal, "stateId out of range");
  return false;
}

// The table is read from the side of the barred state, so the order of the arguments matters. A
// state doesn't bar itself, whatever the table says.
bool BuffStateMgr::Bars(int32_t state, int32_t barred) const {
  return state != barred &&
         m_actor.Context().cfg->Buff.GetStateRelate(barred, state) == StateRelateType::StateReplaceAndMutex;
}

bool BuffStateMgr::CheckMutexState(BuffStateID state) const {
  const int32_t id = static_cast<int32_t>(state);
  if (id == 0) return false;
  // This is asked for each actor in each frame, and hardly any has more than two states: so it looks only at set
  // bits.
  constexpr std::bitset<BuffConfigMgr::kStateCount> kWord(~0ull);
  for (int32_t first = 0; first < BuffConfigMgr::kStateCount; first += 64) {
    // The mask is needed because to_ullong throws when higher bits are set. State 70 is found with
    // first = 64 at bit 6; others - 1 then clears that bit.
    for (uint64_t others = (m_allState >> first & kWord).to_ullong(); others; others &= others - 1) {
      if (Bars(first + std::countr_zero(others), id)) return true;
    }
  }
  return false;
}

// The id is used as an index unchecked, so it must lie in range. A state that is already present
// keeps its first parameter.
bool BuffStateMgr::SetState(int32_t state, FP param) {
  if (m_allState[state]) return true;
  if (CheckMutexState(static_cast<BuffStateID>(state))) return false;
  for (int32_t other = 1; other < BuffConfigMgr::kStateCount; ++other) {
    // Goes through ClrState, so that a stun ended in this way also sends its events.
    if (m_allState[other] && Bars(state, other)) ClrState(other);
  }
  m_allState.set(state);
  if (state == kStun) EnterStun(param);
  return true;
}

void BuffStateMgr::ClrState(int32_t state) {
  if (!m_allState[state]) return;
  m_allState.reset(state);
  if (state == kStun) LeaveStun();
}

FP BuffStateMgr::GetStateParamFromVisual(BuffStateID state) const {
  return m_isStunned && state == BuffStateID::BUFF_STATE_STUN ? m_stunParam : FP::Zero;
}

void BuffStateMgr::EnterStun(FP param) {
  if (m_isStunned) return;
  m_stunParam = param;
  m_isStunned = true;
  m_actor.SendStateEvent(ActorStateEvent::Actor_Enter_Stun);
  TellView();
}

void BuffStateMgr::LeaveStun() {
  // Destroy calls this without a stun too, and no end may be sent without a start.
  if (!m_isStunned) return;
  m_isStunned = false;
  m_actor.SendStateEvent(ActorStateEvent::Actor_Finish_Stun);
  TellView();
}

void BuffStateMgr::TellView() {
  m_actor.SendVisualRecord<EntityBuffStateChangeParam>(EntityVisualEvent::ACTOR_BUFF_STATE_CHANGE,
                                                       [](auto& record) { record.buffStateId = kStun; });
}

}  // namespace BattleCore
