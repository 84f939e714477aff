// Values that buffs adjust at the moment somebody works them out. Each hook is an ordered list of adjusters;
// asking it calls them all, in the order in which they came, and answers the sum. They may draw random numbers:
// never ask more or less often than the rule does. Who only shows a battle asks BuffManger::ShownAttrValue.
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
  // The first one that is equal.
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

// A share, and the most that may come of it.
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

// Asked of the attacker, unless it says otherwise. Hooks marked "unread" are kept, but nothing asks them yet.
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
  HookList<FP(int32_t buffId, ActorAttrDataType)> ProcessBuffAttr;  // of the bearer
  HookList<BuffDotParams(int32_t buffId)> ProcessBuffDotParam;      // unread
  HookList<FP(uint32_t skillID)> ProcessSkillRange;
  HookList<FP(ActorRef self)> ProcessAtkSpeedImapact;
  HookList<void(int32_t hitCnt, int32_t damageIndex, DamageInfo&)> ProcessSingleHitCountExtraDamagFunc;
  HookList<FP()> ProcessMaxHPDamageRatioImapact;
  HookList<FP(FP critRate)> ProcessCritExtraDamageRatio;
};

}  // namespace BattleCore
