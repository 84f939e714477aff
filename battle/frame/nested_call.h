// Protects against rules in tables that trigger each other without end: buffs that give each other, thorns that
// answer thorns, shots that trigger shots. The first call that is nested too deeply is left out, with a report,
// and so are all others until the outermost call is over. Otherwise one bad row could end the process.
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
  static constexpr int32_t kDeepest = 100;  // rules that are meant to do this need fewer than 20

  BattleContext::NestedCalls& m_calls;
};

}  // namespace BattleCore
