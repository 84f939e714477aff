// What players do and pages of other features count, where no request alone says it (GameServer::After):
//
//   server.Of<Deeds>().AfterTour.push_back([=] { book->Count(kTakeFinds); });
#pragma once

#include <functional>
#include <set>
#include <vector>

#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattleRunCheckData;
}  // namespace net

namespace stand_in {

struct Deeds {
  template <class... What>
  using Heard = std::vector<std::function<void(What...)>>;

  Heard<int32_t> AfterPayment;                  // the price, of any goods
  Heard<uint32_t, uint32_t> AfterSpending;      // a currency, and how much
  Heard<const std::set<uint32_t>&> AfterItems;  // of which there are more or less in the bag
  Heard<int32_t> AfterGifts;                    // how many friends have got stamina
  Heard<int32_t> AfterForge;                    // the levels that a piece of gear has gained
  Heard<> AfterTour;                            // he has taken what a tour has found, also a quick tour
  Heard<uint32_t> AfterBeasts;                  // how many he has drawn
  Heard<> AfterDraw;                            // he has drawn from a box, maybe for an advert
  Heard<> AfterFarmLevel;                       // his farm has another level than he was told
  Heard<int32_t> AfterWaves;                    // how many he has read of in a stage that has ended and counts
  Heard<int32_t, bool> AfterChapter;            // the chapter, and whether it was won; he fought alone to the end
  Heard<const net::CSBattleRunCheckData&> AfterStage;  // won or lost
};

}  // namespace stand_in
