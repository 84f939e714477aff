// Festivals, celebrations and co-branded events take each other's place, for the game can be told of 64
// activities:
//
//   HoldEvent(server, kCelebrated, 7);  // a celebration begins, for a week
//   HoldEvent(server, kCelebrated, 0);  // nothing is on any more
#pragma once

#include <algorithm>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

constexpr uint32_t kSomeDays = 7;  // days that an event lasts when nobody says it

inline void HoldEvent(GameServer& server, std::span<const uint32_t> activities, uint32_t days) {
  const bool isOn = days != 0;
  constexpr uint32_t kOfEvents[] = {5,   107, 135, 136, 137, 138, 139, 140, 152, 153, 161,
                                    162, 163, 166, 183, 191, 192, 193, 194, 195, 200};
  for (uint32_t activity : kOfEvents) {
    const bool goesOn = isOn && std::find(activities.begin(), activities.end(), activity) != activities.end();
    if (!goesOn) server.CloseActivity(activity);
  }
  for (uint32_t activity : activities) {
    if (isOn) server.OpenActivity(activity, days);
  }
}

}  // namespace stand_in
