// Festivals, celebrations and co-branded events take each other's place, for the game can be told of 64
// activities:
//
//   HoldEvent(server, kCelebrated, 7);  // a celebration begins, for a week
//   HoldEvent(server, {}, 0);           // nothing is on any more
#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

constexpr uint32_t kSomeDays = 7;  // days that an event lasts when nobody says it

struct HeldEvent {
  std::vector<uint32_t> Activities;
};

// `over`: how many of its days have passed already.
inline void HoldEvent(GameServer& server, std::span<const uint32_t> activities, uint32_t days, uint32_t over = 0) {
  if (days == 0) activities = {};
  std::vector<uint32_t>& held = server.Of<HeldEvent>().Activities;
  for (uint32_t activity : held)  // what goes on stays open: players may be looking at it
    if (std::ranges::count(activities, activity) == 0) server.CloseActivity(activity);
  held.assign(activities.begin(), activities.end());
  for (uint32_t activity : held) server.OpenActivity(activity, days, over);
}

}  // namespace stand_in
