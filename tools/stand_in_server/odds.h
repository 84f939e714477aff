// Chance, and prizes by the odds that players read:
//
//   const Prize& won = kPrizes[DrawByOdds(kPrizes, &Prize::Rate)];
//   cell.ShowRate = RateText(won.Rate);
#pragma once

#include <cmath>
#include <functional>
#include <random>

#include "base/format.h"
#include "tools/stand_in_server/game_server.h"

namespace stand_in {

inline std::mt19937& Luck() {
  static std::mt19937 luck;
  return luck;
}
inline uint32_t Random(uint32_t below) { return static_cast<uint32_t>(Luck()() % below); }

// The place of the drawn prize. `rate` says how likely each is, in percent and hundredths of it; a prize without
// one is never drawn. They needn't add up to 100.
template <class All, class Rate>
size_t DrawByOdds(const All& all, Rate rate) {
  const auto weight = [&](const auto& each) {
    return static_cast<uint32_t>(std::lround(100 * std::invoke(rate, each)));
  };
  uint32_t total = 0;
  for (const auto& each : all) total += weight(each);
  Require(total > 0, "nothing can be drawn");
  uint32_t luck = Random(total);
  size_t place = 0;
  for (const auto& each : all) {
    if (luck < weight(each)) break;
    luck -= weight(each);
    ++place;
  }
  return place;
}

inline std::string RateText(float rate) { return Format("{0}%", rate); }

}  // namespace stand_in
