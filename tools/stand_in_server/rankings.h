// What players have reached, for the page "rankings": other pages write it down as it changes. That page also pays
// for places, when a day or an event is over: its list describes each ranking.
//
//   server.AskingPlayer().Of<Ranked>().Scores[RANKID_SPRING_NIEN] = m_damage.Mine();
#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "proto/rank.h"

namespace stand_in {
using RankId = net::CSRankIDCommonList;
using enum net::CSRankIDCommonList;

struct Ranked {
  std::map<RankId, uint64_t> Scores;
  std::map<RankId, uint64_t> Partners;  // with whom, in the rankings of teams
};

// What the page "leagues" knows: the place that the league of who is asking had with its boss when his last day
// ended. 0: he hasn't fought, or was told already.
struct PlacesOfLeagues {
  std::function<int32_t()> WithBoss;
};

// Of the best who hunts the beast of the new year: its window shows it, the page "looks" gives it.
constexpr uint32_t kHuntersTitle = 3;
struct Titles {
  std::function<void(uint32_t title)> Give;
  std::function<void(int32_t place)> GiveLooks;  // the frame and the bubble of those who are first in an event
};

}  // namespace stand_in
