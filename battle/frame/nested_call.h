// Buffs that give each other, thorns that answer thorns, shots that set off shots: tables can hold rules that set
// each other off without end. The first call that lies too deep is left out, with a report, and so are all others
// until the outermost one is over. Without that, one bad row would end the whole process.
//   const NestedCall call(context);
//   if (!call) return;
#pragma once

#include "battle/frame/battle_context.h"

namespace BattleCore {

class NestedCall {
 public:
  explicit NestedCall(BattleContext& context) : m_calls(context.nestedCalls) {
    if (++m_calls.depth <= kDeepest || m_calls.isTooDeep) return;
    m_calls.isTooDeep = true;
    context.Report(ReportLevel::Error, "buffs, hits and skills set each other off without end");
  }
  ~NestedCall() {
    if (--m_calls.depth == 0) m_calls.isTooDeep = false;
  }
  NestedCall(const NestedCall&) = delete;
  NestedCall& operator=(const NestedCall&) = delete;

  explicit operator bool() const { return !m_calls.isTooDeep; }

 private:
  static constexpr int32_t kDeepest = 100;  // rules that mean it stay below 20

  BattleContext::NestedCalls& m_calls;
};

}  // namespace BattleCore
