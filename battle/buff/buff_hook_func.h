// A behaviour that adjusts one value as long as its buff lasts (buff_hooks.h). It reads its parameters once and
// answers whenever the value is worked out:
//   struct BuffFuncX : BuffHookFunc<BuffFuncX, &BuffHooks::ProcessCritRatio> {
//     void ReadParams() override { m_rate = TenThousandths(0); }
//     FP Answer(ActorRef target) { return ...; }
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

}  // namespace BattleCore
