// The states that an actor is in: stunned, frozen, invincible. States bar and end each other by the table of
// rules; a buff whose state was barred or ended stays, without its state.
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

  // False for what is no state, with a report.
  bool IsBuffState(BuffStateID state) const;
  // Whether another state keeps this one away.
  bool CheckMutexState(BuffStateID state) const;
  // Ends the states that this one bars. False, and nothing changed, when it is barred itself.
  bool SetState(int32_t state, FP param);
  void ClrState(int32_t state);
  // Only a stun has one, as long as it lasts.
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
