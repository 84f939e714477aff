// What adverts bring beside their usual rewards. The page "adverts" shows them, whose page has more to give says
// so:
//
//   server.Of<AdvertGifts>().Give[kTourAdvert] = [=](const auto&, auto& rewards) { tours->FillQuick(rewards); };
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace stand_in {

struct AdvertGifts {
  // By AdType. `saved` is what the player has said of it before.
  std::map<int32_t, std::function<void(const std::vector<int32_t>& saved, net::CSBootyAwardList&)>> Give;
};

}  // namespace stand_in
