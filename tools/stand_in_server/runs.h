// What players do in an activity. Whenever it opens again, all of them begin anew:
//
//   OfRun<PeakProgress> m_players{server, kPeakDraws};
//   ++m_players.Mine().Draws;  // those of who is asking, in the present run
//   server.EachRun(kPeakDraws, [=] { draws->Enter(); });
//
// What they have paid for or reached and not claimed comes by mail when it ends (Left).
#pragma once

#include <algorithm>
#include <map>
#include <utility>

#include "proto/result.h"
#include "tools/stand_in_server/bag.h"

namespace stand_in {

// How many days of its rewards there are: as many as it lasts, up to `most`. Before its first run all are told.
inline int32_t RewardedDays(const GameServer& server, uint32_t activity, int32_t most) {
  const uint32_t days = server.RunOf(activity).Days();
  return days == 0 ? most : static_cast<int32_t>(std::min(days, static_cast<uint32_t>(most)));
}

// For activities that share what players do there: a number that grows whenever one of them opens.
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
  // What comes by mail once a run is over, with its name (MailLeft). It is asked again and again, as
  // something may be paid late: what it has taken is claimed.
  struct Left {
    std::string Name;
    std::function<void(T& done, net::CSBootyAwardList& left)> Take;
    std::function<void()> Tell;  // sends the activity's data again
    uint32_t Function = 0;       // lets a player see the activity: until then the mail waits; 0: everybody does
  };
  OfRun(GameServer& server, uint32_t activity) : m_server(server), m_activities{activity} {}
  OfRun(GameServer& server, uint32_t activity, Left left)
      : OfRun(server, std::vector{activity}, std::move(left)) {}
  // For activities that share what players do there.
  OfRun(GameServer& server, std::vector<uint32_t> activities, Left left)
      : m_server(server), m_activities(std::move(activities)), m_left(std::move(left)) {
    server.OnSecond([this] { SendLeft(); });
  }
  OfRun(const OfRun&) = delete;

  // Who comes after the end of a run has done nothing in it, and what he is told belongs to none (0).
  T& Mine() {
    auto& runs = m_players[m_server.Asking()];
    const auto [mine, isNew] = runs.try_emplace(IsOpen() || runs.contains(Run()) ? Run() : 0);
    if (isNew) SendLeft();
    return mine->second;
  }
  // For a run that may be over.
  T& Mine(uint32_t run) { return m_players[m_server.Asking()][run]; }
  bool IsOpen() const { return IsAnyOpen(m_server, m_activities); }
  // Sends the mail at once, after something was paid late.
  void SendLeft() {
    if (!m_left.Take || (m_left.Function != 0 && !m_server.HasOpened(m_left.Function))) return;
    for (auto& [run, done] : m_players[m_server.Asking()]) {
      if (run == 0 || (run == Run() && IsOpen())) continue;
      net::CSBootyAwardList left;
      m_left.Take(done, left);
      if (MailLeft(m_server, m_left.Name, left)) m_left.Tell();
    }
  }

 private:
  uint32_t Run() const { return RunOfAny(m_server, m_activities); }

  GameServer& m_server;
  std::vector<uint32_t> m_activities;
  Left m_left{};
  std::map<uint32_t, std::map<uint32_t, T>> m_players;  // by account and run
};

}  // namespace stand_in
