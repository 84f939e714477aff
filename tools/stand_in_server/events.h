// Festivals, celebrations and co-branded events take each other's place, for the game can be told of 64
// activities:
//
//   HoldEvent(server, kCelebrated, 7);  // a celebration begins, for a week
//   HoldEvent(server, kCelebrated, 0);  // nothing is on any more
#pragma once

#include <algorithm>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

inline void HoldEvent(GameServer& server, std::span<const uint32_t> activities, uint32_t days) {
  constexpr uint32_t kSomeDays = 7;
  const bool isOn = days != 0;
  constexpr uint32_t kOfEvents[] = {107, 135, 136, 137, 138, 139, 140, 152, 153,
                                    161, 162, 183, 191, 192, 193, 194, 195, 200};
  // New plants, gifts and draws wait until it is over: more than it takes, for others open activities, too.
  constexpr uint32_t kMakeWay[] = {31, 32, 33, 34, 43, 66, 86, 88, 89, 167, 168};
  for (uint32_t activity : kOfEvents) {
    const bool goesOn = isOn && std::find(activities.begin(), activities.end(), activity) != activities.end();
    if (!goesOn) server.CloseActivity(activity);
  }
  for (uint32_t activity : kMakeWay) {
    isOn ? server.CloseActivity(activity) : server.OpenActivity(activity, kSomeDays);
  }
  for (uint32_t activity : activities) {
    if (isOn) server.OpenActivity(activity, days);
  }
}

}  // namespace stand_in
