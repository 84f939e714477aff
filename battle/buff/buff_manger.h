// Stand-in: the buffs of an actor, the states they put it in and the values they adjust.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_ref.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/config/buff.h"

namespace BattleCore {

// Where a buff came from.
enum class BuffSource : int32_t { None = 0, FromGem = 1, FromRandomSkill = 2, FromGun = 3, FromTrial = 4 };

class BuffStateMgr {
 public:
  bool IsBuffState(BuffStateID) const { return false; }
};

class BuffManger : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  bool AddBuff(int32_t /*buffId*/, ActorRef /*caster*/, BuffSource, int32_t /*stackNum*/ = 0) { return false; }
  BuffStateMgr& StateMgr() { return m_stateMgr; }
  bool CanBeSelect() const { return true; }
  bool CanMove() const { return true; }
  FP ProcessAdjustAttrValue(uint32_t, uint32_t, ActorAttrDataType) const { return FP::Zero; }

 private:
  BuffStateMgr m_stateMgr;
};

}  // namespace BattleCore
