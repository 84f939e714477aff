// The states of an actor: stunned, frozen, invincible. By the table of rules states end other ones or keep them
// away. The buff of such a state stays, but without the state.
#pragma once

#include <bitset>

#include "battle/config/buff_config_mgr.h"
#include "battle/num/fp.h"

namespace BattleCore {

class ActorEntity;

class BuffStateMgr {
 public:
  explicit BuffStateMgr(ActorEntity& actor) : m_actor(actor) {}
  void Destroy() { LeaveStun(); }

  // False, with a report, for an id that is no state.
  bool IsBuffState(BuffStateID state) const;
  // Whether a present state keeps this one away.
  bool CheckMutexState(BuffStateID state) const;
  // Sets a state, and ends those that it excludes. False, and nothing changed, when a present one excludes it.
  bool SetState(int32_t state, FP param);
  void ClrState(int32_t state);
  // The parameter of a state, for views: only a stun has one, as long as it lasts.
  FP GetStateParamFromVisual(BuffStateID state) const;

 private:
  static constexpr int32_t kStun = static_cast<int32_t>(BuffStateID::BUFF_STATE_STUN);

  bool Bars(int32_t state, int32_t barred) const;
  void EnterStun(FP param);
  void LeaveStun();
  void TellView();

  ActorEntity& m_actor;
  std::bitset<BuffConfigMgr::kStateCount> m_allState;
  bool m_isStunned = false;
  FP m_stunParam;
};

}  // namespace BattleCore
