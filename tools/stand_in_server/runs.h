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

// Of activities that share what players do there: a number that grows whenever one of them opens.
inline uint32_t RunOfAny(const GameServer& server, std::span<const uint32_t> activities) {
  uint32_t runs = 0;
  for (uint32_t activity : activities) runs += server.RunOf(activity).Number;
  return runs;
}
inline bool IsAnyOpen(const GameServer& server, std::span<const uint32_t> activities) {
  return std::ranges::any_of(activities, [&](uint32_t activity) { return server.IsOpen(activity); });
}

template <class T>
class OfRun {
 public:
  using SendLeft = std::function<void(T& done)>;
  OfRun(GameServer& server, uint32_t activity) : m_server(server), m_activity(activity) {}
  // `sendLeft` sends by mail what he hasn't claimed, once a run is over. It is asked again and again: what it
  // sends is claimed.
  OfRun(GameServer& server, uint32_t activity, SendLeft sendLeft)
      : m_server(server), m_activity(activity), m_sendLeft(std::move(sendLeft)) {
    server.OnSecond([this] {
      if (!m_server.IsOpen(m_activity)) m_sendLeft(Mine());
    });
  }
  OfRun(const OfRun&) = delete;

  T& Mine() {
    auto& [run, done] = m_players[m_server.Asking()];
    const uint32_t now = m_server.RunOf(m_activity).Number;
    if (std::exchange(run, now) != now) {
      T before = std::exchange(done, T{});
      if (m_sendLeft) m_sendLeft(before);
    }
    return done;
  }
  // Within a run, such as at a new day.
  void BeginAnew() { m_players.clear(); }

 private:
  GameServer& m_server;
  uint32_t m_activity;
  SendLeft m_sendLeft;
  std::map<uint32_t, std::pair<uint32_t, T>> m_players;  // by account; of which run
};

}  // namespace stand_in
