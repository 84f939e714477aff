// How often the player may still fight or sweep today, and what a further attempt
// costs. Each mode of the challenges answers with this type, however its messages
// count:
//   Attempts fights = WorldBossDataMgr::Instance().GetAttempts();
//   if (fights.Left() < 1) ...
#pragma once

#include <algorithm>

#include "base/ref.h"

namespace ResDef {
enum class FuncType : int32_t;
struct LadderPriceConfig;
}  // namespace ResDef

struct Attempts {
  int32_t Free = 0, Bought = 0, Used = 0, CanBuy = 0;
  uint32_t PriceId = 0;

  int32_t Left() const { return Free + Bought - Used; }
  int32_t LeftToBuy() const { return std::max(CanBuy - Bought, 0); }
  // The price of the next attempt. Null when none is sold.
  Ptr<const ResDef::LadderPriceConfig> NextPrice() const;
};

// The limits of a mode and what the player has used come in different messages, in any order: so the limits are
// looked up at each call. Without them only bought attempts count.
Attempts FightsOf(ResDef::FuncType mode, int32_t bought, int32_t used);
Attempts SweepsOf(ResDef::FuncType mode, int32_t bought, int32_t used);
