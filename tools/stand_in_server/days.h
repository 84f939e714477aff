// What players do in a day. At midnight all of them begin anew:
//
//   OfDay<int32_t> m_resets{server};
//   ++m_resets.Mine();  // those of who is asking, today
#pragma once

#include <map>
#include <utility>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

template <class T>
class OfDay {
 public:
  explicit OfDay(GameServer& server) : m_server(server) {}

  T& Mine() {
    auto& [day, done] = m_players[m_server.Asking()];
    const uint32_t today = m_server.Today();
    if (std::exchange(day, today) != today) done = {};
    return done;
  }

 private:
  GameServer& m_server;
  std::map<uint32_t, std::pair<uint32_t, T>> m_players;  // by account, with the day
};

}  // namespace stand_in
