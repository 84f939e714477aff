// What players do in an activity. Whenever it opens again, all of them begin anew:
//
//   OfRun<PeakProgress> m_players{server, kPeakDraws};
//   ++m_players.Mine().Draws;  // those of who is asking, in the present run
//   server.EachRun(kPeakDraws, [=] { draws->Enter(); });
#pragma once

#include <map>
#include <utility>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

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
