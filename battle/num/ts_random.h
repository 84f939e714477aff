// The random numbers of the battle. How many are drawn, and in which order, is part of the result: one draw more
// shifts everything after it. So draw once in a statement, never twice among the arguments of one call.
#pragma once

#include <random>

#include "battle/num/ts_vector.h"

namespace BattleCore {

class TSRandom {
 public:
  static constexpr int32_t MaxRandomInt = 0x7FFFFFFF;

  explicit TSRandom(int32_t seed) : m_generator(static_cast<uint32_t>(seed)) {}

  int32_t Next();  // 0 to MaxRandomInt
  // From the smaller bound up to, but without, the larger one. Equal bounds draw nothing.
  int32_t Next(int32_t minValue, int32_t maxValue);
  // From the smaller bound up to the larger one, and very rarely one step beyond. Equal bounds draw nothing.
  FP Next(FP min, FP max);
  FP NextFP();  // 0 to 1, both included
  FP Next01() { return Next(FP::Zero, FP::One); }
  // A place in the square around the centre, in spite of the name. A radius of 0 draws nothing.
  TSVector2 RandomInsideCircle(FP radius);

  // Draw count and seed are the whole state: two runs that agree in both go on alike.
  uint64_t DrawCount() const { return m_drawCount; }

 private:
  std::mt19937 m_generator;  // the same numbers everywhere, by the language's own definition
  uint64_t m_drawCount = 0;
};

}  // namespace BattleCore
