// What players do in an activity. Whenever it opens again, all of them begin anew:
//
//   OfRun<PeakProgress> m_players{server, kPeakDraws};
//   ++m_players.Mine().Draws;  // those of who is asking, in the present run
//   server.EachRun(kPeakDraws, [=] { draws->Enter(); });
#pragma once

#include <algorithm>
#include <map>
#include <utility>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

// How many days of its rewards there are: as many as it lasts, up to `most`. Before its first run all are told.
inline int32_t RewardedDays(const GameServer& server, uint32_t activity, int32_t most) {
  const uint32_t days = server.RunOf(activity).Days();
  return days == 0 ? most : static_cast<int32_t>(std::min(days, static_cast<uint32_t>(most)));
}

template <class T>
class OfRun {
 public:
  OfRun(GameServer& server, uint32_t activity) : m_server(server), m_activity(activity) {}

  T& Mine() {
    auto& [run, done] = m_players[m_server.Asking()];
    const uint32_t now = m_server.RunOf(m_activity).Number;
    if (std::exchange(run, now) != now) done = T{};
    return done;
  }
  // Within a run, such as at a new day.
  void BeginAnew() { m_players.clear(); }

 private:
  GameServer& m_server;
  uint32_t m_activity;
  std::map<uint32_t, std::pair<uint32_t, T>> m_players;  // by account; of which run
};

}  // namespace stand_in
