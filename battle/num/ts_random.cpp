/*
 * Scales the draws of one generator to ranges. Each draw goes through the Next() without bounds,
 * which counts it; equal bounds return before that, so the count stays as it was.
 */
#include "battle/num/ts_random.h"

#include <algorithm>

namespace BattleCore {

int32_t TSRandom::Next() {
  ++m_drawCount;
  return static_cast<int32_t>(m_generator() >> 1);
}

int32_t TSRandom::Next(int32_t minValue, int32_t maxValue) {
  if (minValue == maxValue) return minValue;
  const auto [low, high] = std::minmax(minValue, maxValue);
  // Unsigned, since the distance between two int32_t bounds may not fit into an int32_t.
  const uint32_t range = static_cast<uint32_t>(high) - static_cast<uint32_t>(low);
  return static_cast<int32_t>(low + static_cast<uint32_t>(Next()) % range);
}

FP TSRandom::NextFP() { return FP(Next()) / MaxRandomInt; }

FP TSRandom::Next(FP min, FP max) {
  if (min == max) return min;
  const auto [low, high] = std::minmax(min, max);
  // With NextFP() at 1 this is high + Precision, the one step beyond.
  return NextFP() * (high - low + FP::Precision) + low;
}

TSVector2 TSRandom::RandomInsideCircle(FP radius) {
  const FP x = Next(-radius, radius);
  const FP y = Next(-radius, radius);
  return {x, y};
}

}  // namespace BattleCore
