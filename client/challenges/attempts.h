// How often the player may still do something today, and what more of it costs. Each mode of the challenges
// answers with one of these, whatever its notices count:
//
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
  // What the next one costs. None when nobody sells any.
  Ptr<const ResDef::LadderPriceConfig> NextPrice() const;
};

// The server tells the limits of a mode apart from what the player has used, in any order: so they are looked up
// each time. Without them only what was bought counts.
Attempts FightsOf(ResDef::FuncType mode, int32_t bought, int32_t used);
Attempts SweepsOf(ResDef::FuncType mode, int32_t bought, int32_t used);
