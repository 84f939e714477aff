// What players have reached, for the page "rankings": other pages write it down as it changes.
//
//   server.AskingPlayer().Of<Ranked>().Scores[kRanking] = m_damage.Mine();
#pragma once

#include <cstdint>
#include <map>

namespace stand_in {

// By ranking (CSRankIDCommonList).
struct Ranked {
  std::map<int32_t, uint64_t> Scores;
  std::map<int32_t, uint64_t> Partners;  // with whom, in the rankings of teams
};

}  // namespace stand_in
