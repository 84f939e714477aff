// Values that buffs adjust whenever they are worked out. Each hook is an ordered list of adjusters: a call asks
// all of them in the order in which they were added, and returns the sum. They may draw random numbers, so never
// call a hook more or less often than the rules say. Views call BuffManger::ShownAttrValue instead.
//   owner.BuffMgr->ProcessCritRatio.Add<&BuffFuncX::Answer>(this);   // when the buff begins
//   owner.BuffMgr->ProcessCritRatio.Remove<&BuffFuncX::Answer>(this);
//   FP critRatio = attacker.BuffMgr->ProcessCritRatio(target);
#pragma once

#include "base/delegate.h"
#include "battle/actor/actor_ref.h"
#include "battle/attr/actor_attr_data.h"
#include "battle/num/big_number.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

struct DamageInfo;
struct HitInfo;

template <class Signature>
class HookList;

template <class R, class... A>
class HookList<R(A...)> {
 public:
  using Adjuster = Delegate<R(A...)>;

  template <auto Method, class O>
  void Add(O* owner) {
    Add(Adjuster::template Of<Method>(owner));
  }
  void Add(Adjuster adjuster) { m_adjusters.Add(std::move(adjuster)); }
  // Removes the first adjuster of this method and owner.
  template <auto Method, class O>
  void Remove(O* owner) {
    m_adjusters.Remove(Adjuster::template Of<Method>(owner));
  }

  R operator()(A... arguments) const {
    if constexpr (std::is_void_v<R>) {
      for (const Adjuster& adjuster : m_adjusters) adjuster(arguments...);
    } else {
      R sum{};
      for (const Adjuster& adjuster : m_adjusters) sum += adjuster(arguments...);
      return sum;
    }
  }

 private:
  OrderedList<Adjuster> m_adjusters;
};

// A share of damage, and the limit for what it gives.
struct RatioWithLimit {
  FP ratio, maxLimit;
  RatioWithLimit& operator+=(const RatioWithLimit& other) {
    ratio += other.ratio;
    maxLimit += other.maxLimit;
    return *this;
  }
};

struct BuffDotParams {
  FP param1, param2, param3;
  BuffDotParams& operator+=(const BuffDotParams& other) {
    param1 += other.param1;
    param2 += other.param2;
    param3 += other.param3;
    return *this;
  }
};

// The hooks of the attacker are called, unless a comment says otherwise. Those marked "unread" are never called.
struct BuffHooks {
  HookList<int32_t(ActorRef target)> ProcessAtkVal;  // unread
  HookList<FP(ActorRef target)> ProcessCritRatio;
  HookList<FP(ActorRef target, const HitInfo&, DamageInfo&)> ProcessSkillDamageRatio;
  HookList<FP(ActorRef target, const HitInfo&, DamageInfo&)> ProcessGemDamageRatio;  // unread
  HookList<FP(uint32_t skillID, uint32_t subSkillID, ActorAttrDataType)> ProcessAdjustAttrValue;
  HookList<FP(int32_t buffID, ActorRef target, DamageInfo&)> ProcessDotDamageRatio;
  HookList<RatioWithLimit(uint32_t skillID)> ProcessAdjustCritEtraDamageFunc;
  HookList<RatioWithLimit(uint32_t skillID)> ProcessAdjustEtraDamageFunc;  // unread
  HookList<FP(ActorRef target, uint32_t skillID, int32_t shootId, uint32_t subSkillID)> ProcessHitMoveImapact;
  HookList<RatioWithLimit(uint32_t skillID, int32_t shootId, ActorAttrDataType)>
      ProcessAdjustAttrValueFuncLimitValue;  // unread
  HookList<BigNumber(ActorRef target)> ProcessSecondKillDamage;
  HookList<FP(int32_t buffId, ActorAttrDataType)> ProcessBuffAttr;  // the hook of the buff's bearer
  HookList<BuffDotParams(int32_t buffId)> ProcessBuffDotParam;      // unread
  HookList<FP(uint32_t skillID)> ProcessSkillRange;
  HookList<FP(ActorRef self)> ProcessAtkSpeedImapact;
  HookList<void(int32_t hitCnt, int32_t damageIndex, DamageInfo&)> ProcessSingleHitCountExtraDamagFunc;
  HookList<FP()> ProcessMaxHPDamageRatioImapact;
  HookList<FP(FP critRate)> ProcessCritExtraDamageRatio;
};

}  // namespace BattleCore
