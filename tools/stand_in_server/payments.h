// Goods that cost money: pages put in what they sell, the page "payments" lets players order it.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/error.h"
#include "tools/stand_in_server/game_server.h"

namespace stand_in {

struct MoneyGoods {
  int32_t Price = 0;
  std::string Name{};
  uint8_t Type = 6;       // 1 diamonds, 5 gifts for a goal, 6 others
  uint32_t Diamonds = 0;  // of type 1; as many more the first time
  int32_t AtLeast = 0;    // it brings so many diamonds or more, as its page decides
  float Discount = 0;     // in tenths of the price
  std::function<void(net::CSBootyAwardList&)> Rewards{};
  std::function<void()> OnSold{};                 // what else its page does
  bool IsTold = false;                            // the page or the game itself shows these rewards
  std::vector<uint32_t> Activities{};             // it is sold while one of them is open; none: always
  std::function<void(uint32_t run)> OnSoldFor{};  // the run of these in which he ordered it (RunOfAny)
  std::function<bool(uint32_t run)> IsSoldOut{};  // in that run he who is asking can't have it once more
};

// By number.
struct ForMoney {
  std::map<uint32_t, MoneyGoods> All;
};
inline void Sell(GameServer& server, uint32_t id, MoneyGoods goods) {
  const bool isNew = server.Of<ForMoney>().All.try_emplace(id, std::move(goods)).second;
  Require(isNew, "two pages sell goods of the same number");
}

}  // namespace stand_in
