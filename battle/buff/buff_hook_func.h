// The bases of the two common kinds of behaviours. The first kind adjusts a value as long as its buff lasts
// (buff_hooks.h): it reads its parameters once, and answers whenever the value is worked out.
//   struct BuffFuncX : BuffHookFunc<BuffFuncX, &BuffHooks::ProcessCritRatio> {
//     void ReadParams() override { m_rate = TenThousandths(0); }
//     FP Answer(ActorRef target) { return ...; }
// The second kind listens to one event of the bearer (actor_event_dispatcher.h).
//   struct BuffFuncY : BuffListenFunc<BuffFuncY, &BearerNews::ActorHpChg> {
//     void ReadParams() override { m_buffId = Param(0); }
//     void Heard(FP hpPercent, bool isDecrease) { ... }
#pragma once

#include "battle/buff/buff_base_func.h"

namespace BattleCore {

template <class T, auto Hook>
class BuffHookFunc : public BuffBaseFunc {
 protected:
  virtual void ReadParams() = 0;

 private:
  void OnCreate() final {
    ReadParams();
    (m_buffMgr->*Hook).template Add<&T::Answer>(static_cast<T*>(this));
  }
  void OnDestroy() final { (m_buffMgr->*Hook).template Remove<&T::Answer>(static_cast<T*>(this)); }
};

using BearerNews = ActorEntityEventDispatcher;

template <class T, auto News>
class BuffListenFunc : public BuffBaseFunc {
 protected:
  virtual void ReadParams() = 0;

 private:
  void OnCreate() final {
    ReadParams();
    (m_owner->Event.*News).template Add<&T::Heard>(static_cast<T*>(this));
  }
  void OnDestroy() final { (m_owner.Remains()->Event.*News).template Remove<&T::Heard>(static_cast<T*>(this)); }
};

}  // namespace BattleCore
